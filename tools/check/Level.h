#pragma once
#include <string>

class Check;

int PrintLevel(Check& check, const std::string& level); // "1-1-1", or "1-1-1-3" for its third star

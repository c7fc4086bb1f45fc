#pragma once
#include <string>
#include <vector>

class Diary;

// What the economy promises the average player who never pays, over a month from an empty save. A line for each that it broke.
std::vector<std::string> BrokenPromises(const Diary& diary);

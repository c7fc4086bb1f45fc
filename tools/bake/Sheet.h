#pragma once
#include "Pages.h"

// Draws pictures with their names onto one PNG, to look at: those whose key holds one of the words (the last word is the PNG).
void DrawSheet(const std::vector<DrawnPicture>& pictures, std::vector<std::string> words);

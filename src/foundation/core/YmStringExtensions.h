#pragma once
#include <string>
#include <string_view>
#include <vector>

std::vector<int> SplitToIntList(std::string_view value, char separator = ','); // pieces that are no numbers are left out
std::string AddSpaces(const std::string& text);                                // "HelloWorld" gives "Hello World"
std::string FindStringInsideBrackets(const std::string& text);                 // "x[a][b]" gives "a][b"; empty without any

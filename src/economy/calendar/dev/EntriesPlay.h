#pragma once
#include <string>
#include <vector>

// Puts the rows of a file beside those of the popup table, or in their place, and gives their names. Throws when it can't be read.
// The file is written like the table. FILE.windows.json beside FILE.json may give them days of the month.
std::vector<std::string> LoadEntries(const std::string& file);

#pragma once
#include <string>
#include <vector>

class Diary;

// What the game promises a player of this skill who never pays, over a month from an empty save: something is at stake, and nobody
// gets stuck; the average one also what the economy does. A line for each that it broke.
std::vector<std::string> BrokenPromises(const Diary& diary, std::string_view player);

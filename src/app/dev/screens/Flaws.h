#pragma once
#include "app/dev/screens/Tour.h"

// What is wrong with the words and buttons of a screen as it stands now, a line each: Bg/title/Text leaves its box: "…".
std::vector<std::string> FlawsOf(Node& screen);

// The same for each screen of a tour, and why it didn't get through.
std::vector<std::string> FlawsOf(const Tour& tour, std::string_view language, glm::ivec2 size);

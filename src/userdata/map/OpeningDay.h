#pragma once
#include <string_view>

// Whether the day ("yyyyMMdd") of a kitchen, or with kitchen 0 of a world, has begun by a clock that can be trusted.
// That is saved, so it stays open whatever the clock says later.
bool OpenIfDayHasCome(std::string_view day, int world, int kitchen);

inline bool IsDay(std::string_view text) { return text.size() == std::string_view("yyyyMMdd").size(); }

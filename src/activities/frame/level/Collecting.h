#pragma once
#include "level/rules/Ym_FightActData.h"

#include <cstdint>

// What an event's record has gathered in the running level; an empty one when it has none there.
Ym_FightActData Collected(Ym_FightActType type);

// The boost under which some events' points count twice.
struct DoublePoints {
    static std::int64_t SecondsLeft();
    static bool Run() { return SecondsLeft() >= 1; }
};

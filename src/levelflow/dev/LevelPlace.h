#pragma once
#include "level/control/LevelStart.h"

// A kitchen or a level as developers write it: "1-2", "1-2-3", "1-2-3-2" for its second star. An event comes before it, as the
// beginning of its level type's name: "endless:1-2-3". One that has kitchens of its own names no world: "yacht:1-7".
struct LevelPlace {
    LevelType type = LevelType::MainLine;
    LevelId id; // level 0: the whole kitchen

    static std::optional<LevelPlace> Read(std::string_view text);

    bool OfEvent() const { return type != LevelType::MainLine; }
    bool IsFirstHour() const { return !OfEvent() && id.world == 1 && id.kitchen == 1; } // it is to be won
    bool IsForCollectors(const CF2_1& row) const; // a star beyond its level's key, for who comes back with all upgrades
    LevelStart Start(int level, int star) const;  // an event's level started so changes no run
    std::string TableFolder() const;
};

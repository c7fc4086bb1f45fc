#pragma once
#include "level/control/LevelActivities.h"
#include "level/control/Ym_FightLevelParams.h"
#include "level/rules/LevelId.h"

#include <cstdint>
#include <functional>

struct MapLevel;

// One start of a level.
struct LevelStart {
    LevelId id;
    Ym_FightLevelParams params;
    std::vector<int> items;             // boosters chosen for it
    const MapLevel* mapLevel = nullptr; // without one it pays coins, but no star
    const CF2_1* lvConfig = nullptr;    // its row; none: the table's
    bool modeTest = false;              // reserves no life
    std::optional<std::uint64_t> seed;  // drawn when there is none
    std::function<void()> startLoading; // the cover is up

    bool IsIntroduction() const { // the game's first two levels, not those of an event in their kitchen
        return params.type == LevelType::MainLine && id.world == 1 && id.kitchen == 1 && id.level <= 2 && id.star == 1;
    }
    bool CostsLife() const { return !modeTest && !IsIntroduction(); }
};

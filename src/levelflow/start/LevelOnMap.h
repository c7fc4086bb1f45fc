#pragma once
#include "level/control/LevelStart.h"
#include "userdata/map/MapLevel.h"

// The next try at a level of the map: for its next star, or for the third again while it is pink.
// Whether it is the blue one is fixed here, whatever its stars do later.
inline LevelStart LevelOnMap(const MapLevel& level, Ym_FightLevelParams params = {}) {
    constexpr int LastStar = 3;
    int star = params.type == LevelType::Pink ? LastStar : level.GetCurrentStarNum() + 1;
    params.isBlueLevel = level.IsBlueLevel();
    return {.id = {level.WorldId, level.kitchen, level.kitchen_level, star}, .params = std::move(params), .mapLevel = &level};
}

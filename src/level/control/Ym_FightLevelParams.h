#pragma once
#include "config/levels/LevelType.h"
#include "level/control/Ym_DynamicDifficultyData.h"
#include "level/rules/Ym_FightActData.h"

#include <optional>
#include <vector>

// What travels with one start of a level: from whoever starts it, through the level, to its result.
struct Ym_FightLevelParams {
    LevelType type = LevelType::MainLine;
    bool isFlagLevel = false; // activities collect in it
    bool isBlueLevel = false; // the next level to play
    std::vector<Ym_FightActData> m_ActDataList;
    std::optional<Ym_DynamicDifficultyData> DynamicDifficultyConfig;

    void Clear() {
        DynamicDifficultyConfig.reset();
        isFlagLevel = isBlueLevel = false;
    }
    void SetDynamicDifficulty(const Ym_DynamicDifficultyData& data) { DynamicDifficultyConfig = data; }
};

#pragma once
#include "config/kitchen/CF2_1.h"
#include "config/levels/LevelType.h"
#include "engine/pictures/Picture.h"

// The small pictures of a level's mode, goal and lose condition. No name: nothing is to be shown.
std::string_view GetModeIconName(Enum_CF2_1_m mode);
std::string_view GetTargetIconName(Enum_CF2_1_t target);
std::string_view GetConditionIconName(Enum_CF2_1_lc loseCondition);
std::string GetGoalIconAddress(std::string_view name); // the picture's key

Task<Ref<Picture>> LoadGoalIcon(std::string_view name); // none without a name, and when it can't be loaded

// What a level of this kind pays with. Coins of the world are also shown beside other goals.
bool ShowFightCoinIcon(LevelType type);
Task<Ref<Picture>> LoadFightCoinIcon(LevelType type);

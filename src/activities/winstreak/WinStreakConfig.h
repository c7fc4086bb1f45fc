#pragma once
#include "activities/frame/rewards/ActivityRewardRow.h"
#include "engine/scene/Fields.h"

#define WIN_STREAK_TYPES(X) X(叠蛋糕, 101) X(冰激凌挑战, 102) X(音乐节, 103) // cake, ice cream, festival; the names are in save keys
NAMED_ENUM(Enum_WinStreakConfig_ActivityType, WIN_STREAK_TYPES)
using StreakType = Enum_WinStreakConfig_ActivityType;

// A gift of a streak: a row of the table "WinStreakConfig".
struct WinStreakConfig : ActivityRewardRow {
    static constexpr auto WinStreakAwardObtainPrefix = "WinStreakAwardObtainPrefix_";

    StreakType ActivityType_enum{};
    int phase = 0; // from 1
    int level = 0; // wins in a row, from the start of its phase

    WinStreakConfig() : ActivityRewardRow(WinStreakAwardObtainPrefix) {}
    void Describe(Fields& f) {
        ActivityRewardRow::Describe(f), f("ActivityType", &ActivityType_enum), f("phase", &phase), f("level", &level);
    }

    int Box() const { return id % 1000; } // its picture on a GiftBar
};

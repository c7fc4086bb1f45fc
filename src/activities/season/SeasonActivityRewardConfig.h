#pragma once
#include "activities/frame/rewards/ActivityRewardRow.h"

// A gift box of a theme.
struct SeasonActivityRewardConfig : ActivityRewardRow {
    static constexpr const char* SeasonActivityRewardObtainPrefix = "SeasonActivityRewardObtainPrefix";

    int index = 0, phase = 0; // its place on the bar, from 1; nothing reads the phase
    int score = 0;            // at which it opens
    std::string activityName;

    SeasonActivityRewardConfig() : ActivityRewardRow(SeasonActivityRewardObtainPrefix) {}
    void Describe(Fields& f);
    bool isAwardAvailable() const;
    bool IsDue() const { return isAwardAvailable() && !IsAwardObtained(); }
};

#pragma once
#include "activities/frame/rewards/RewardRow.h"

// The gift that waits behind a level of the cruise.
struct YachtRewardConfig : RewardRow {
    static constexpr const char* YachtAwardObtainPrefix = "YachtAwardObtainPrefix_";

    int lv = 0;

    YachtRewardConfig() : RewardRow(YachtAwardObtainPrefix) {}
    void Describe(Fields& f);
    bool isAwardAvailable() const; // its level is won
};

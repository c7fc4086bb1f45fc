#pragma once
#include "activities/frame/rewards/ActivityRewardRow.h"

// The gift that waits behind a level of the cruise.
struct YachtRewardConfig : ActivityRewardRow {
    static constexpr const char* YachtAwardObtainPrefix = "YachtAwardObtainPrefix_";

    int lv = 0;

    YachtRewardConfig() : ActivityRewardRow(YachtAwardObtainPrefix) {}
    void Describe(Fields& f);
    bool isAwardAvailable() const; // its level is won
};

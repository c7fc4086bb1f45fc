#pragma once
#include "activities/frame/rewards/ActivityRewardRow.h"
#include "engine/scene/Fields.h"

// A step of the Candy Workshop.
struct CDFRewardConfig : ActivityRewardRow {
    static constexpr auto CDFAwardObtainPrefix = "CDFAwardObtainPrefix_";

    int level = 0; // its number, from 1
    int heart = 0; // candies that it needs beyond the steps before it

    CDFRewardConfig() : ActivityRewardRow(CDFAwardObtainPrefix) {}
    void Describe(Fields& f) { ActivityRewardRow::Describe(f), f("level", &level), f("heart", &heart); }

    bool GivesDoublePoints() const { return Gift().items.Count(Reward::Item::积分翻倍_秒) > 0; }
};

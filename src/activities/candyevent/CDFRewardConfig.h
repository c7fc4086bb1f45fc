#pragma once
#include "activities/frame/rewards/RewardRow.h"
#include "engine/scene/Fields.h"

// A step of the Candy Workshop.
struct CDFRewardConfig : RewardRow {
    int level = 0; // its number, from 1
    int heart = 0; // candies that it needs beyond the steps before it

    CDFRewardConfig() : RewardRow("CDFAwardObtainPrefix_") {}
    void Describe(Fields& f) { RewardRow::Describe(f), f("level", &level), f("heart", &heart); }

    bool GivesDoublePoints() const { return Gift().items.Count(Reward::Item::积分翻倍_秒) > 0; }
};

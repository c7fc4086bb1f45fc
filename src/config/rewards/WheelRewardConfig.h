#pragma once
#include "foundation/tables/Table.h"

#define WHEEL_PRIZES(X) X(钻石, 101) X(金币, 102) X(无限体力, 103) X(道具, 104) // diamonds, coins, minutes of unlimited lives, an item
NAMED_ENUM(Enum_WheelRewardConfig_RewardType, WHEEL_PRIZES)
#define WHEEL_FIELDS(X) X(黄色, 101) X(米色, 102) X(紫色, 103) // yellow, buff, purple
NAMED_ENUM(Enum_WheelRewardConfig_BgType, WHEEL_FIELDS)

// One of the Lucky Wheel's eight fields.
struct WheelRewardConfig {
    static constexpr int FirstId = 1001, Count = 8;

    int id = 0;
    Enum_WheelRewardConfig_RewardType RewardType_enum{};
    int value = 0;       // how much
    int prop = 0;        // the item; 0: any booster
    int probability = 0; // how often it comes in one cycle of draws
    Enum_WheelRewardConfig_BgType BgType_enum{};
    void Describe(Fields& f) {
        f("id", &id), f("RewardType", &RewardType_enum), f("value", &value), f("prop", &prop).To("items");
        f("probability", &probability), f("BgType", &BgType_enum);
    }
};

#pragma once
#include "config/kitchen/CF2_1.h"
#include "engine/core/Enum.h"

#define FIGHT_ACT_TYPES(X) \
    X(厨艺比拼, 1) /* cooking competition */ \
    X(糖果, 2)     /* candy event */
NAMED_ENUM(Ym_FightActType, FIGHT_ACT_TYPES)

#define ACT_COLLECT_TYPES(X) \
    X(盘子, 1) /* dishes */ \
    X(糖果, 2) /* candies */
NAMED_ENUM(YmEnum_ActCollectType, ACT_COLLECT_TYPES)

// What an activity collects in the running level.
struct Ym_FightActData {
    Ym_FightActType ActType = Ym_FightActType::厨艺比拼;
    YmEnum_ActCollectType CountType = YmEnum_ActCollectType::盘子;
    bool WinDouble = false; // a win counts twice
    int RealCount = 0;
};

// The figures of a level, for the bot's line and for tests.
struct Ym_FightTestData {
    int FoodOverCookedCount = 0, FoodTrashedCount = 0, CustomerAngryCount = 0;
    int TargetCount = 0;
    int ComboCount3 = 0, ComboCount4 = 0, ComboCount5 = 0;
    int CoinTotal = 0, Coin = 0, ComboCoin = 0;
    int CustomerCount = 0, FoodServeCount = 0;
    Enum_CF2_1_m FType{};
    Enum_CF2_1_t TType{};

    std::string_view LvType() const { return FType == Enum_CF2_1_m::顾客模式 ? "顾客" : FType == Enum_CF2_1_m::时间模式 ? "时间" : "未知"; }
    std::string_view TargetType() const {
        return TType == Enum_CF2_1_t::获得一定金币   ? "金币"
               : TType == Enum_CF2_1_t::上一定的菜品 ? "盘子"
               : TType == Enum_CF2_1_t::获得一定点赞 ? "顾客"
                                                     : "未知";
    }
};

#pragma once
#include "config/kitchen/CF2_1.h"
#include "engine/core/Enum.h"

enum class Ym_FightActType : int {}; // each event that collects has a number of its own

#define ACT_COLLECT_TYPES(X) \
    X(盘子, 1) /* each dish served */ \
    X(糖果, 2) /* each order done in the first quarter of its patience */
NAMED_ENUM(YmEnum_ActCollectType, ACT_COLLECT_TYPES)

// What an activity collects in the running level.
struct Ym_FightActData {
    Ym_FightActType ActType{};
    YmEnum_ActCollectType CountType = YmEnum_ActCollectType::盘子;
    bool WinDouble = false; // a win counts twice
    int RealCount = 0;
    std::string counter, orderIcon; // templates: in the top bar, and on each order's bubble if it has one
};

// What the running level has counted so far, whoever plays it.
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

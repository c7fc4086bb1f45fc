#pragma once
#include "economy/booking/Reward.h"

#define HUNT_CARDS(X) X(铜卡, 101) X(银卡, 102) X(金卡, 103) // copper, silver, gold; the names are part of saved keys
NAMED_ENUM(Enum_TreasureHuntTypeConfig_CardType, HUNT_CARDS)

// A kind of run, and the ticket that buys one.
struct HuntCard {
    using Type = Enum_TreasureHuntTypeConfig_CardType;

    Type type;
    Reward::Item ticket;
    std::string_view metal; // in templates and analytics
};

inline constexpr HuntCard HuntCards[] = {{HuntCard::Type::铜卡, Reward::Item::夺宝铜券, "copper"},
                                         {HuntCard::Type::银卡, Reward::Item::夺宝银券, "silver"},
                                         {HuntCard::Type::金卡, Reward::Item::夺宝金券, "gold"}};

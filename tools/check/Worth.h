/*
 * Prices a reward in one float, adding diamonds, coins and pass score at fixed rates to the listed
 * price of each item times its count.
 */
#pragma once
#include "economy/booking/Reward.h"

#include <map>

// What a reward is worth, in diamonds.
inline float Worth(const Reward& reward) {
    // The f suffix keeps the quotients fractional; 10 / 30 in integers would be 0.
    static const std::map<int, float> items = {
        {109101, 12},         {109102, 12},         {109103, 15},         {109104, 18},         {109121, 10},        {109122, 12},
        {109123, 6},          {109131, 50},         {109132, 80},         {109133, 80},         {109140, 10 / 30.f}, {109141, 3},
        {109111, 12 / 300.f}, {109112, 12 / 300.f}, {109113, 15 / 300.f}, {109114, 18 / 300.f}, {109201, 1 / 15.f},  {109203, 1 / 15.f},
        {109204, 1 / 15.f},   {109150, 8 / 900.f},  {109160, 15},         {109161, 40},         {109162, 60},
    };
    // 10 diamonds, 40 coins and 5 pass score give 10 + 2 + 1 = 13.
    float worth = float(reward.diamonds) + float(reward.coins) / 20 + float(reward.passScore) / 5;
    // An item missing from the table adds nothing.
    for (auto [item, count] : reward.items)
        if (auto each = items.find(int(item)); each != items.end()) worth += each->second * float(count);
    return worth;
}

#pragma once
#include "economy/booking/Reward.h"
#include "foundation/tables/Table.h"

#define BOTTLE_COLORS(X) X(RED, 101) X(ORANGE, 102) X(YELLOW, 103) X(GREEN, 104) X(CYAN, 105) X(BLUE, 106) X(PURPLE, 107)
NAMED_ENUM(BottleColor, BOTTLE_COLORS)

// A level of the Drink Mixer. The row without colours is the final gift box.
struct DrinkMixerConfig {
    int level = 0, phase = 0;
    std::string colors; // "红,橙,黄"
    int reward_coin = 0, reward_diamond = 0;
    std::string reward_props;
    void Describe(Fields& f);

    std::vector<int> BottleColors; // colors
    ItemList PropsDictionary;      // reward_props
    void Derive();

    Reward Gift() const { return {.diamonds = reward_diamond, .coins = reward_coin, .items = PropsDictionary}; }
};

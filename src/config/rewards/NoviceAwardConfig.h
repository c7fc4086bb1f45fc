#pragma once
#include "foundation/core/Lists.h"
#include "foundation/tables/Table.h"

// A milestone on a new player's road, and its reward.
struct NoviceAwardConfig {
    int id = 0;           // they come in this order
    std::string lv;       // "1-2-20": world, kitchen, level; "1-2-20-3" with three stars
    std::string globalLv; // the same as the map counts it: "35", "35-3"
    int coin = 0, diamond = 0;
    std::string props;
    void Describe(Fields& f) {
        f("id", &id), f("lv", &lv), f("globalLv", &globalLv), f("coin", &coin), f("diamond", &diamond), f("props", &props).To("items");
    }

    int worldID = 0, kitchenID = 0, levelId = 0, starNum = 1; // lv
    int globalLeveId = 0, globalStarNum = 1;                  // globalLv
    ItemList PropsDictionary;                                 // props
    void Derive();

    bool IsMultiAward() const { return !PropsDictionary.empty() + (diamond > 0) + (coin > 0) > 1; } // it comes in a box
};

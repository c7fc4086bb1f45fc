#pragma once
#include "foundation/tables/Table.h"

// What a new chef gets on a day. No table of these comes with the game.
struct NoviceChefAwardConfig {
    int dayIndex = 0;
    std::string props;
    int diamond = 0;
    int bill = 0;
    int suit = 0;
    void Describe(Fields& f) {
        f("dayIndex", &dayIndex);
        f("props", &props).To("items");
        f("diamond", &diamond);
        f("bill", &bill);
        f("suit", &suit);
    }
};

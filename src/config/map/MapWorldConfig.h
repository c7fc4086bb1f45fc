#pragma once
#include "foundation/tables/Table.h"

// A world of the map.
struct MapWorldConfig {
    int world_id = 0;
    int name = 0;               // text
    int coin = 0;               // of its own coin, when it is unlocked
    std::string remotePackName; // what has to be downloaded for it; empty: nothing
    std::string availableDate;  // yyyyMMdd; empty: at once
    void Describe(Fields& f) {
        f("world_id", &world_id), f("name", &name).To("text"), f("coin", &coin);
        f("remotePackName", &remotePackName), f("availableDate", &availableDate);
    }
};

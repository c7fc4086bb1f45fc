#pragma once
#include "config/game/CD0_GConfig.h"

// A kitchen of the map in which an event has levels of its own.
struct BorrowedKitchen {
    int world = 0, kitchen = 0;
    bool operator==(const BorrowedKitchen&) const = default;

    static std::vector<BorrowedKitchen> Listed(const CD0_GConfig_Helper::Rows& rows) { // of the game's parameters
        std::vector<BorrowedKitchen> kitchens;
        for (const CD0_GConfig* row : rows) kitchens.push_back({row->p1_vint, row->p2_vint});
        return kitchens;
    }
};

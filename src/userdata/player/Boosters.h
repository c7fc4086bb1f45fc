#pragma once
#include "config/game/ZraProConfig.h"
#include "config/rewards/DailyTaskConfig.h"
#include "foundation/tables/Enum_CD0_GConfig.h"

#include <span>

// What is known of an item that is used in a level or to continue one.
struct Booster {
    using Item = Enum_CD0_GConfig_data;
    using Task = Enum_DailyTaskConfig_TaskType;

    Item item;
    Item unlimited{}, timed{};          // its other forms, if it has them
    int kitchen = 0, level = 0;         // of world 1: open above this level; kitchen 0: never asked
    Enum_ZraProConfig_ResType resource; // as analytics count it
    std::string_view name;              // and call it
    int event = 0;                      // the statistics event of a use
    Task task{};                        // the daily task that a use counts for; 0: none

    static std::span<const Booster> All();
    static const Booster* Find(Item item); // by any of its forms

    bool IsBase() const { return unlimited != Item{}; } // one of the four chosen before a level
    bool IsOpen() const;                                // reached on the map
};

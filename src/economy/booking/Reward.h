#pragma once
#include "foundation/core/Lists.h"

// What a player is given: {.diamonds = 5, .coins = 500, .items = {{Reward::Item::糖果, 2}}}.
struct Reward {
    using Item = Enum_CD0_GConfig_data;
    static constexpr Item UnlimitedLives = Item::获得无限体力一分钟;

    int diamonds = 0, coins = 0;
    int passScore = 0;        // dropped while no pass runs
    ItemList items;           // minutes of UnlimitedLives, seconds of what IsTimed, pieces of all else
    std::vector<int> avatars; // and frames; one that is owned already turns into diamonds
    int lives = 0;            // up to the most; they get no cell
    int world = 0;            // of the coins; 0: the latest that was reached
    bool bought = false;      // with money

    static bool IsTimed(Item item); // unlimited and timed boosters, double points
    bool Empty() const;
    Reward& operator+=(const Reward& more); // counts of the same item add up
};

// What a player gives.
struct Price {
    int diamonds = 0, coins = 0;
    ItemList items; // from the stock
    int world = 0;  // of the coins; 0: the latest that was reached
};

// What the counters of the bar show.
struct Balances {
    int diamonds = 0, coins = 0, world = 0;
    int lives = 0, unlimitedSeconds = 0;

    static Balances Now(int world = 0); // 0: the latest that was reached
};

// What a booking did. Views show it, and write nothing.
struct Receipt {
    static constexpr int DiamondsForOwnedAvatar = 50;

    std::string reason;
    Reward given; // without what was skipped, with its world; `avatars` are the new ones
    std::vector<int> ownedAvatars;
    Price paid;
    Balances before;

    bool Empty() const { return given.Empty() && ownedAvatars.empty(); }
    Receipt& operator+=(const Receipt& later); // to show several as one
};

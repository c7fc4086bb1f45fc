#pragma once
#include "engine/core/Enum.h"
#include "engine/frame/Task.h"

#include <glm/vec3.hpp>

class Node;
class Picture;

// What the bar of balances shows, or a reward carries. Numbers can be joined.
#define CURRENCY_TYPES(X) X(NONE, 1) X(DIAMOND, 2) X(COIN, 4) X(THEW, 8) X(STAR, 16) X(ALL, 14)
NAMED_ENUM(CurrencyType, CURRENCY_TYPES)

// The bar with the player's balances, as dialogs and rewards use it. The economy registers it as Service<BalanceBar>;
// without it nothing is shown there.
class BalanceBar {
public:
    struct Look {
        CurrencyType types = CurrencyType::NONE;
        int alignment = 4; // nine places by number, 4 is the middle
        int order = -1;    // of its canvas
    };
    virtual ~BalanceBar() = default;
    virtual Look GetLook() const = 0;
    virtual void SetLook(const Look& look) = 0; // at once
    virtual void Show(CurrencyType types, bool immediately, int alignment) = 0;
    virtual void SetSortingOrder(int order) = 0;
    virtual Picture* GetWorldCoinIcon(int world) = 0;                          // 0: of the latest world that was reached
    virtual Picture* GetCurrentWorldCoinIcon() { return GetWorldCoinIcon(0); } // of the one on screen

    static void ShowNothing(); // no balance at all, where there is a bar
};

// Icons that fly from a reward to where it is kept. The economy registers them as Service<IconFlights>.
class IconFlights {
public:
    struct Flight {
        enum Kind { Coins, Diamonds, Thew, Item, TimedItem, InfiniteItem, DailyTaskScore } kind;
        Picture* icon = nullptr;
        glm::vec3 from{0}; // in the world
        int count = 1;
        float scale = 1;
    };
    virtual ~IconFlights() = default;
    virtual Task<> Fly(const Flight& flight) = 0;
};

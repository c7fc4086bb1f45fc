#pragma once
#include "economy/booking/Reward.h"
#include "engine/core/Subscription.h"
#include "ui/widgets/BalanceBar.h"

constexpr CurrencyType operator|(CurrencyType a, CurrencyType b) { return CurrencyType(int(a) | int(b)); }
constexpr bool Has(CurrencyType types, CurrencyType type) { return int(types) & int(type); }

// What is booked stays out of the bar until it has landed there. Each hold ends with whoever keeps it, and needs no bar.
//     m_OldNumbers = BarHolds::Freeze(*receipt); // in the frame of the booking; the flights release it as they land
class BarHolds {
public:
    static Subscription Freeze(const Receipt& receipt); // as before it; an owned avatar's diamonds wait for a flight of their own
    static Subscription Freeze(CurrencyType types);     // as they are now
    static Subscription Freeze(CurrencyType types, const Balances& shown);
    static void Release(CurrencyType types); // the oldest hold of each lets go, and the next one's number is seen
    static void CountUp(CurrencyType type, int count);
    static Balances Shown();

    static int CurrentWorld();                   // whose coins the bar counts: that on screen, if no page ...
    static Subscription CountCoinsOf(int world); // ... takes those of another one; 0: the latest

    static Subscription HoldTouch(); // taps on the bar open nothing
    static bool TouchEnable();
    static Subscription HidePlus(); // the same while a page stands; its plus signs go, as they would lead nowhere
    static bool HasPlus();

    static Listeners<>& OnChanged();
};

#pragma once
#include "foundation/core/YmSingleton.h"

// Asks the player to rate the game: after a win, at a few fixed points, and once at each.
class RateUsManager final : public SingleTon<RateUsManager> {
public:
    bool NeedShowRating() const;
    bool ShowRatiing(); // if it is due; doesn't wait for the player
    void SetRateDialogDisplayed(int kitchenId);
    void SetRated();
};

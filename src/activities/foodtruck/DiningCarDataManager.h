#pragma once
#include "economy/booking/Reward.h"
#include "foundation/core/YmSingleton.h"

#include <functional>

// The Dining Car's run of five levels, in the main save.
class DiningCarDataManager final : public YmSingleton<DiningCarDataManager> {
public:
    static constexpr int Levels = 5;
    static constexpr std::string_view DiningCarActivityGuideKey = "DiningCarActivityGuideKey"; // true until its rules have shown

    std::function<void()> OnDataChangedCallback; // of the open scene

    int GetCurrentUserLevel() const; // won in this run
    void IncreaseCurrentUserLevel();
    void ResetUserLevel();
    void ResetData(); // a fresh run, with card and rules
    void OnDiningCarActivityDataChanged() const;

    bool CanGetRewardData() const { return GetCurrentUserLevel() == Levels; }
    Reward GetRewardData() const; // another one while a hunt runs

    bool NeedResetDiningCarProgress() const; // a level is running, or was when the game ended
    void SetDiningCarProgressResetFlag(bool flag);
    bool DiningCarPopupDisplayed() const;
    void SetDiningCarPopupDisplayed(bool displayed);
};

inline DiningCarDataManager& DiningCar() { return DiningCarDataManager::Instance(); }

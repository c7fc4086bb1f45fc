#pragma once
#include "economy/booking/Reward.h"
#include "economy/services/TreasureHunts.h"
#include "foundation/core/YmSingleton.h"
#include "userdata/saves/SavedGroup.h"

// The Dining Car's run of five levels.
class DiningCarDataManager final : public YmSingleton<DiningCarDataManager> {
public:
    static constexpr int Levels = 5;
    static constexpr const char* DiningCarActivityGuideKey = "DiningCarActivityGuideKey"; // true until its rules have shown

    struct : SavedGroup {
        Saved<int> won{this, "KEY_DINING_CAR_USER_LEVEL"}, lastLevel{this, "DINING_CAR_LAST_LEVEL"}; // the second is that of older saves
        Saved<bool> introduced{this, "KEY_DINING_CAR_POPUP_DISPLAYED"}, inLevel{this, "KEY_DININGCAR_PROGRESS_RESET_FLAG_KEY"};
        Saved<bool> rulesDue{this, DiningCarActivityGuideKey, true};
    } m_Run;

    int GetCurrentUserLevel() const { return std::clamp<int>(m_Run.won, 0, Levels); } // won in this run
    bool CanGetRewardData() const { return GetCurrentUserLevel() == Levels; }
    static Reward GetRewardData() {
        using Item = Reward::Item;
        const bool hunt = TreasureHunts::Runs();
        return {.diamonds = hunt ? 5 : 10,
                .passScore = 80,
                .items = {{Reward::UnlimitedLives, 30}, {hunt ? Item::夺宝金券 : Item::立即烹饪, 1}, {Item::小蛋糕, 1}}};
    }
};
inline DiningCarDataManager& DiningCar() { return DiningCarDataManager::Instance(); }

#pragma once
#include "activities/yacht/YachtRewardConfig.h"
#include "engine/frame/Task.h"
#include "foundation/core/YmSingleton.h"
#include "userdata/saves/SavedGroup.h"

#include <span>

// The cruise: twenty levels on one deck, in four stages with a gift behind each. Deck and level are statistics.
class YachtDataManager final : public YmSingleton<YachtDataManager> {
public:
    static constexpr int World = 900, StageLength = 5, Levels = 20;

    struct : SavedGroup {                                                                              // a new cruise keeps all of it
        Saved<bool> introduced{this, "KEY_POPUP_DISPLAYED"}, opening{this, "KEY_SHOW_INIT_ANI", true}; // the boat has never sailed yet
        Saved<bool> inLevel{this, "KEY_YACHT_PROGRESS_RESET_FLAG_KEY"};
        Saved<int> boat{this, "LAST_LEVEL"}; // where it was left; 0: nowhere
    } m_Save;

    // ---- the level
    int GetCurrentUserLevel() const; // the one to play
    void IncreaseCurrentUserLevel(int count);
    void ResetPhaseLevel();   // back to the first of its stage
    int GetShipLevel() const; // the stage, from 1; 0 behind the last
    static int StageStart(int level) { return level > Levels ? level : level - (level - 1) % StageLength; }

    // ---- the deck
    bool HasKitchen() const;
    Task<int> GetCurrentUserKitchenId();            // the next one whose tables load, if the stored one has none
    void ResetKitchenData(bool increaseKKitchenId); // a new cruise
    void GMIncreaseKitchenData();
    bool CheckKitchen(int kitchenId) const;

    // ---- the gifts
    std::span<const YachtRewardConfig> RewardConfigs() const;
    const YachtRewardConfig* GetNotObtainedRewardConfig() const; // the first that is due
    const YachtRewardConfig* GetNextReward() const;
    const YachtRewardConfig* GetRewardCfg(int level) const;
    bool IsAllRewardObtained() const;

    bool NeedShowInitBoatAnimation() const { return GetCurrentUserLevel() == 1 && m_Save.opening; }
    void ResetAllData();
};

inline YachtDataManager& Yacht() { return YachtDataManager::Instance(); }

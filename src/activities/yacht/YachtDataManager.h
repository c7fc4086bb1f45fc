#pragma once
#include "activities/yacht/YachtRewardConfig.h"
#include "engine/frame/Task.h"
#include "foundation/core/YmSingleton.h"

#include <functional>
#include <span>

// The cruise: twenty levels on one deck, in four stages with a gift behind each. Deck and level are statistics, the rest is in the main
// save.
class YachtDataManager final : public YmSingleton<YachtDataManager> {
public:
    static constexpr int World = 900, StageLength = 5, Levels = 20;

    std::function<void()> OnDataChangedCallback; // of the open scene

    // ---- the level
    int GetCurrentUserLevel() const; // the one to play
    void IncreaseCurrentUserLevel(int count);
    void ResetPhaseLevel();   // back to the first of its stage
    int GetShipLevel() const; // the stage, from 1; 0 behind the last
    static int StageStart(int level) { return level > Levels ? level : level - (level - 1) % StageLength; }
    bool NeedResetYachtProgress() const; // a level is running, or was when the game ended
    void SetYachtProgressResetFlag(bool flag);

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

    // ---- what the player has seen
    bool NeedShowInitBoatAnimation() const;
    void SetInitBoatAnimationFinished();
    bool YachtPopupDisplayed() const;
    void SetYachtPopupDisplayed(bool displayed);
    int BoatLevel() const; // where the boat was left; 0: nowhere
    void SetBoatLevel(int level);

    void ResetAllData();
    void OnYachtActivityDataChanged() const;
};

inline YachtDataManager& Yacht() { return YachtDataManager::Instance(); }

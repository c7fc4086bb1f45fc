#pragma once
#include "activities/candyworkshop/CDFRewardConfig.h"
#include "foundation/core/YmSingleton.h"

class PopupDataConfig;

// The Candy Workshop: quick service in flag levels earns candies, which fill a track of steps. It lies in the main save.
class CDFDataManager final : public YmSingleton<CDFDataManager> {
public:
    using Step = CDFRewardConfig;
    static constexpr const char* KEY_CDF_GUIDE = "KEY_CDF_GUIDE"; // the rules are still to be shown; no reset touches it

    static PopupDataConfig* Row();
    bool IsActAvailable(); // only once the player has seen this run's popup
    bool IsCDFPopupDisplayed();
    void SetCDFPopupDisplayed(bool displayed);
    void Finish();
    void ResetData();
    static void Report(const char* action, int stage);

    // ---- candies
    void IncreaseCandy(int count);
    int GetUserCurrentCandy();
    int GetActivityCollectCount(); // which the icon hasn't shown yet
    void IncreaseActivityCollectCount(int count);
    void ClearActivityCollectCount();
    int GetLastAnimatedCandyCount(); // where the bar stands
    void UpdateLastAnimatedCandyCount(int count);

    // ---- steps
    std::vector<const Step*> RewardConfigs(); // by id
    const Step* GetCurrentTargetRewardConfig();
    int GetTotalCandyBeforeCfg(const Step& step);
    bool isAwardAvailable(const Step& step) { return GetUserCurrentCandy() >= GetTotalCandyBeforeCfg(step) + step.heart; }
    bool IsAllAwardObtained() { return !GetCurrentTargetRewardConfig(); }
    bool ExsitNotObtainedAward();
    std::optional<Receipt> ProcessRewards(const Step& step); // none: it isn't reached, or was paid
};

inline CDFDataManager& Candy() { return CDFDataManager::Instance(); }

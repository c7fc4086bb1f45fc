#pragma once
#include "activities/candyworkshop/CDFRewardConfig.h"
#include "foundation/core/YmSingleton.h"
#include "userdata/saves/SavedGroup.h"

class PopupDataConfig;

// The Candy Workshop: quick service in flag levels earns candies, which fill a track of steps. It lies in the main save.
class CDFDataManager final : public YmSingleton<CDFDataManager> {
public:
    using Step = CDFRewardConfig;
    static constexpr const char* KEY_CDF_GUIDE = "KEY_CDF_GUIDE"; // the rules are still to be shown; no reset touches it

    static PopupDataConfig* Row();
    bool IsActAvailable() const; // only once the player has seen this run's popup
    bool IsCDFPopupDisplayed() const { return m_Run.popupSeen; }
    void SetCDFPopupDisplayed(bool displayed) { m_Run.popupSeen = displayed; }
    void Finish();
    void ResetData();
    static void Report(const char* action, int stage);

    // ---- candies
    void IncreaseCandy(int count);
    int GetUserCurrentCandy() const { return m_Run.candies; }
    int GetActivityCollectCount() const { return m_Run.justCollected; } // which the icon hasn't shown yet
    void ClearActivityCollectCount() { m_Run.justCollected = 0; }
    int GetLastAnimatedCandyCount() const { return m_Run.shownOnBar; }
    void UpdateLastAnimatedCandyCount(int count) { m_Run.shownOnBar = count; }

    // ---- steps
    static std::vector<const Step*> RewardConfigs(); // by id
    const Step* GetCurrentTargetRewardConfig() const;
    static int GetTotalCandyBeforeCfg(const Step& step);
    bool isAwardAvailable(const Step& step) const { return GetUserCurrentCandy() >= GetTotalCandyBeforeCfg(step) + step.heart; }
    bool IsAllAwardObtained() const { return !GetCurrentTargetRewardConfig(); }
    bool ExsitNotObtainedAward() const;
    std::optional<Receipt> ProcessRewards(const Step& step); // none: it isn't reached, or was paid

private:
    struct : SavedGroup {
        Saved<int> candies{this, "KEY_USER_CANDY_COUNT"}, justCollected{this, "KEY_CDF_COLLECT_COUNT"};
        Saved<int> shownOnBar{this, "KEY_CDF_LAST_ANIMATED_COUNT"};
        Saved<bool> popupSeen{this, "KEY_CDF_Popup_Displayed"};
    } m_Run;
};

inline CDFDataManager& Candy() { return CDFDataManager::Instance(); }

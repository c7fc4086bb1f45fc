#pragma once
#include "economy/booking/Reward.h"
#include "engine/frame/DateTime.h"
#include "foundation/core/YmSingleton.h"

class PopupDataConfig;

// A gift for so many wins in one day.
struct EndlessChallengeRewardData {
    int levelCount = 0;
    Reward reward;

    bool isAwardAvailable() const;
    bool IsAwardObtained() const;
    void SetAwardObtained(bool obtained) const;
};

// The wins of the Endless Challenge, those of today with their gifts, and whether it runs. All lies in the main save.
class EndlessChallengeDataManager final : public YmSingleton<EndlessChallengeDataManager> {
public:
    static constexpr std::string_view RowName = "EndlessChallenge";
    static constexpr std::string_view EndlessChallengeActivityGuideKey =
        "EndlessChallengeActivityGuideKey"; // true until its rules have shown
    static constexpr int SegmentLevels = 10;

    bool IsActAvailable() const;
    void Wipe(PopupDataConfig& row); // a world is incomplete again: nothing is kept
    bool RemoteResourceDownloadSuccess() const { return Row(); }
    void ResetAllData();

    // ---- wins
    int GetCurrentPassLevelCount() const;
    void IncreaseCurrentPassLevelCount(int lvCount);
    bool NeedReloadAnimation() const; // a segment is done, and its scene hasn't shown the next yet
    void SetNeedReloadAnimation(bool needAnimation);

    // ---- today
    std::vector<EndlessChallengeRewardData> GetRewardDatas() const;
    int GetCurrentDailyPassLevelCount() const;
    std::int64_t GetDailyLeftCountDownTime() const; // seconds
    void CatchUpWithTheDay();                       // begins a new one, if its stamp is older
    void ResetDailyRewardData();                    // gifts that were left on the bar go too, as its rules say

    // ---- its popups
    bool EndlessChallengePopupDisplayed() const;
    void SetEndlessChallengePopupDisplayed(bool displayed);
    bool IsFinishedPopupDisplayed() const;
    void SetFinishedPopupDisplayed(bool displayed);
    bool OwesFinishedPopup() const; // its row is finished, and nobody has said so
    void MarkEnded();

private:
    static PopupDataConfig* Row();
    void ResetPassLevelCount();
    void ResetDailyPassLevelCount();
    bool IsNewDay() const;
    void UpdateDailyRewardResetTime();
};

inline EndlessChallengeDataManager& EndlessChallenge() { return EndlessChallengeDataManager::Instance(); }

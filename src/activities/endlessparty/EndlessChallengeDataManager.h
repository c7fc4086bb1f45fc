#pragma once
#include "economy/booking/Reward.h"
#include "foundation/core/YmSingleton.h"
#include "userdata/saves/SavedGroup.h"

class PopupDataConfig;

// A gift for so many wins in one day.
struct EndlessChallengeRewardData {
    int levelCount = 0;
    Reward reward;

    bool isAwardAvailable() const;
};

// The wins of the Endless Challenge, those of today with their gifts, and whether it runs.
class EndlessChallengeDataManager final : public YmSingleton<EndlessChallengeDataManager> {
public:
    static constexpr std::string_view RowName = "EndlessChallenge";
    static constexpr int SegmentLevels = 10;

    struct : SavedGroup {
        Saved<int> wins{this, "KEY_ENDLESS_CHALLENGE_PASS_LEVEL_COUNT"};
        Saved<int> winsToday{this, "KEY_ENDLESS_CHALLENGE_DAILY_PASS_LEVEL_COUNT"};
        Saved<std::string> today{this, "KEY_ENDLESS_CHALLENGE_DAILY_REWARD_REST_TIME"};
        SavedEach<bool> opened{this, "EndlessChallengeRewardDataObtainPrefix_"};     // today, by a gift's wins
        Saved<bool> newSegment{this, "KEY_ENDLESS_CHALLENGE_NEED_RELOAD_ANIMATION"}; // which the scene hasn't shown yet
        Saved<bool> introduced{this, "KEY_ENDLESS_CHALLENGE_POPUP_DISPLAYED"};
        Saved<bool> endShown{this, "KEY_ENDLESS_CHALLENGE_FINISHED_DISPLAYED"};
    } m_Run;

    bool IsActAvailable() const;
    void Wipe(PopupDataConfig& row); // a world is incomplete again: nothing is kept
    bool OwesFinishedPopup() const;  // its row is finished, and nobody has said so
    void MarkEnded();

    int GetCurrentPassLevelCount() const { return m_Run.wins; }
    void IncreaseCurrentPassLevelCount(int lvCount);

    // ---- today
    static std::vector<EndlessChallengeRewardData> GetRewardDatas();
    int GetCurrentDailyPassLevelCount() const { return m_Run.winsToday; }
    static std::int64_t GetDailyLeftCountDownTime(); // seconds
    void BeginDay();                                 // the gifts of the last one were paid before

private:
    static PopupDataConfig* Row();
};
inline EndlessChallengeDataManager& EndlessChallenge() { return EndlessChallengeDataManager::Instance(); }

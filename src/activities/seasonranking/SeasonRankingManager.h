#pragma once
#include "activities/leaderboard/CompetitionManager.h"
#include "activities/season/SeasonRanking.h"
#include "foundation/core/YmSingleton.h"

// The ranking of the Season, by the coins won in its levels. It has no row of its own, and follows that of the opened theme.
class SeasonRankingManager final : public CompetitionManager, public SeasonRanking, public YmSingleton<SeasonRankingManager> {
public:
    SeasonRankingManager();

    std::string Name() override { return GetOpenedRankingName(); }
    bool KnowsTime() override { return !m_LastPage.expired() || CompetitionManager::KnowsTime(); }
    int GetCurrentRankId() override { return Opened() ? Kind.board : 0; }
    bool Opened() override { return !GetOpenedRankingName().empty(); }
    void ResetData() override;

    std::string GetOpenedRankingName() override;
    void Start(const std::string& season) override;
    void IncreaseUserCoins(int coinCount) override;
    int GetUserCoin() override { return GetUserScore(); }
    int GetCurrentUserRanking() override;
    bool IsActivityInValid() override { return CompetitionManager::IsActivityInValid(); }

    bool NeedShowGRankingPopup() override;
    void SetShowRankingPopup(bool needShow) override;
    Task<> ShowPage(std::string season) override;
    std::optional<Receipt> PayPlace() override;

private:
    std::weak_ptr<void> m_LastPage; // lives while the place is being paid, after the season's end

    void SetOpenedRankingName(const std::string& activityName);
};

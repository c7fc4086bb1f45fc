#pragma once
#include "activities/leaderboard/CompetitionManager.h"
#include "activities/season/SeasonRanking.h"
#include "foundation/core/YmSingleton.h"

// The ranking of the Season, by the coins won in its levels. It has no row of its own, and follows that of the opened theme.
class SeasonRankingManager final : public CompetitionManager, public SeasonRanking, public YmSingleton<SeasonRankingManager> {
public:
    SeasonRankingManager();

    std::string Name() const override { return GetOpenedRankingName(); }
    bool KnowsTime() const override { return !m_LastPage.expired() || CompetitionManager::KnowsTime(); }
    int GetCurrentRankId() const override { return Opened() ? Kind.board : 0; }
    bool Opened() const override { return !GetOpenedRankingName().empty(); }

    std::string GetOpenedRankingName() const override { return m_OpenedName; }
    void Start(const std::string& season) override;
    void IncreaseUserCoins(int coinCount) override;
    void ResetData() override { CompetitionManager::ResetData(); }
    int GetUserCoin() const override { return GetUserScore(); }
    int GetCurrentUserRanking() const override { return CompetitionManager::GetCurrentUserRanking(); }

    bool NeedShowGRankingPopup() const override { return m_OpensByItself; }
    void SetShowRankingPopup(bool needShow) override { m_OpensByItself = needShow; }
    Task<> ShowPage(std::string season) override;
    std::optional<Receipt> PayPlace() override;

private:
    std::weak_ptr<void> m_LastPage; // lives while the place is being paid, after the season's end
    Saved<std::string> m_OpenedName{&m_Record, "KEY_OPENED_RANKING_NAME"};
    Saved<bool> m_OpensByItself{&m_Record, "KEY_AUTO_POP_ACTIVITY_POPUP", true};
};

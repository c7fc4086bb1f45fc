#include "activities/Daily.h"
#include "activities/leaderboard/board/YmLocRank.h"
#include "activities/seasonranking/SeasonRankingManager.h"

namespace {

// The fair runs from 10 to 24 May.
struct RankedSeason : Daily {
    RankedSeason() {
        Popups().m_Admits = [](const PopupDataConfig& row) { return row.resourceName == "Season_SavoraFair"; };
        ItIs("05-15 10:00");
        EXPECT_TRUE(RowOf("Season_SavoraFair").IsAvailable());
        Ranking().Start("Season_SavoraFair");
    }
    static SeasonRankingManager& Ranking() { return SeasonRankingManager::Instance(); }
};

TEST_F(RankedSeason, CoinsCountToTheEndOfItsLastDay) {
    ItIs("05-24 23:59");
    Ranking().IncreaseUserCoins(40);
    ItIs("05-25 00:01");
    Ranking().IncreaseUserCoins(40);
    EXPECT_EQ(Ranking().GetUserCoin(), 40);
}

TEST_F(RankedSeason, ALostBoardBeginsAnew) {
    YmLocRank::Instance().CloseRank(5001);
    Ranking().IncreaseUserCoins(40);
    EXPECT_EQ(std::pair(Ranking().GetOpenedRankingName(), Ranking().GetUserCoin()), std::pair(std::string("Season_SavoraFair"), 40));
}

} // namespace

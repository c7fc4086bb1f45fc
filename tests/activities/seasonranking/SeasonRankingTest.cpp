/*
 * Checks when a season's ranking pays the prize for the player's place, and when the claim to it
 * lapses. The fixture begins a season, starts its ranking and gathers stars and coins through the
 * two shared managers, so each test starts out in an unpaid first place. The tests then move the
 * clock, let Settle or Join run frame by frame while pressing what appears, and compare the
 * diamonds before and after.
 */
#include "activities/Daily.h"
#include "activities/leaderboard/board/YmLocRank.h"
#include "activities/season/SeasonActivityDataManager.h"
#include "activities/seasonranking/SeasonRankingManager.h"
#include "ui/dialogs/YmUIDialogManager.h"

namespace {

// The player leads the beach's ranking, whose last day is 24 June. The fair is announced on 10 July.
struct SeasonsRanking : Daily {
    SeasonsRanking() {
        Popups().m_Admits = [](const PopupDataConfig& row) { return SeasonTheme::Named(row.resourceName); };
        Popups().TurnRounds();
        Save().GetDataBase()->WriteBool(Ranking().GuideKey(), false);
        ItIs("06-20 10:00");
        EXPECT_TRUE(RowOf("Season_BlueOcean").IsAvailable() && Season().Begin(RowOf("Season_BlueOcean")));
        Season().IncreaseCurrentUserStar(3);
        Ranking().Start("Season_BlueOcean");
        Ranking().IncreaseUserCoins(25000);
    }
    static SeasonRankingManager& Ranking() { return SeasonRankingManager::Instance(); }
    static SeasonActivityDataManager& Season() { return SeasonActivityDataManager::Instance(); }
    // Plays the visit for at most 20 seconds, one second at a time, and returns the diamonds it
    // brought. The reward's button has precedence: the page's close button is tried only in a
    // second without a reward and once the ranking is no longer open. Afterwards the stars must be
    // back at 0.
    static int PaidBy(Task<> visit) {
        const int before = Balances::Now().diamonds;
        for (int second = 0; second < 20 && !visit.Done(); ++second) {
            Frame::For(1);
            if (!Press("ym_reward_view(Clone)/btn") && !Ranking().Opened()) Press("Bg/btn_close");
        }
        EXPECT_TRUE(visit.Done());
        EXPECT_EQ(std::pair(Ranking().Opened(), Season().GetCurrentUserStar()), std::pair(false, 0));
        return Balances::Now().diamonds - before;
    }
};

TEST_F(SeasonsRanking, ItsPlaceWaitsForThirtyDays) {
    // Thirty days after 24 June is 24 July, so this is the last hour that still pays; the next
    // test stands an hour past midnight.
    ItIs("07-23 23:00");
    EXPECT_EQ(PaidBy(Season().Settle()), 20);
}

TEST_F(SeasonsRanking, ThenItLapses) {
    ItIs("07-24 01:00");
    EXPECT_EQ(PaidBy(Season().Settle()), 0);
}

TEST_F(SeasonsRanking, ItIsPaidBeforeTheNextSeasonThoughTheServerIsSilent) {
    Away(1);
    YmBaseSDKManager::Instance().SetEnableNetWorkTime(true);
    Time::Pass(31); // players without a network go on
    ItIs("07-15 10:00");
    ASSERT_TRUE(RowOf("Season_SavoraFair").IsAvailable());
    EXPECT_EQ(PaidBy(Season().Join(RowOf("Season_SavoraFair"))), 20);
}

TEST_F(SeasonsRanking, AndThoughItsPageIsLeftAtOnce) {
    ItIs("07-15 10:00");
    ASSERT_TRUE(RowOf("Season_SavoraFair").IsAvailable());
    const int before = Balances::Now().diamonds;
    Task<> visit = Season().Join(RowOf("Season_SavoraFair"));
    for (int window = 0; window < 2; ++window) { // the page, then the gift
        for (int frame = 0; frame < 300 && !YmUIDialogManager::IsAnyDialogShow(); ++frame) Frame::Step();
        // The ranking is still open behind the first window and closed behind the second. Closing
        // both unread must neither lose the 20 diamonds nor pay them twice.
        EXPECT_EQ(Ranking().Opened(), window == 0);
        YmUIDialogManager::OnCloseAllDialog();
        Frame::Step();
    }
    Frame::For(1);
    EXPECT_EQ(Balances::Now().diamonds, before + 20);
    EXPECT_TRUE(Season().Holds(RowOf("Season_SavoraFair")));
}

TEST_F(SeasonsRanking, ALostBoardBeginsAnewAndTheSeasonKeepsItsProgress) {
    YmLocRank::Instance().Clear();
    // The 25000 coins went with the board, so 40 is the whole count, while the 3 stars stay.
    Ranking().IncreaseUserCoins(40);
    EXPECT_EQ(std::tuple(Ranking().GetUserCoin(), Season().GetCurrentUserStar(), Season().IsOver()), std::tuple(40, 3, false));
}

TEST_F(SeasonsRanking, OneThatIsJoinedBeforeTheClockIsSettledBeginsThen) {
    LocalPhone::Instance().Script("time", "never");
    YmBaseSDKManager::Instance().SetEnableNetWorkTime(true);
    Season().ResetData();
    RowOf("Season_BlueOcean").ClearCountDownStartTime();
    ASSERT_TRUE(RowOf("Season_BlueOcean").IsAvailable() && Season().Begin(RowOf("Season_BlueOcean")));
    Ranking().Start("Season_BlueOcean");
    // Start has run without a server time; these 40 seconds outlast the wait for one, and coins
    // gathered afterwards must count.
    Frame::For(40);
    Ranking().IncreaseUserCoins(40);
    EXPECT_EQ(Ranking().GetUserCoin(), 40);
}

} // namespace

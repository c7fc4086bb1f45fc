/*
 * Checks the tennis event's balls, its win multiplier and the life of its run. Level results go in
 * through LevelActivities, as OnWin and OnLose, and the effect is read back from the manager's
 * score and level. The later tests move the clock past the end of a run, to see what is kept until
 * it is settled and what is reset.
 */
#include "activities/Daily.h"
#include "activities/tennismatch/TennisMatchManager.h"
#include "level/control/LevelActivities.h"
#include "level/control/LevelStart.h"
#include "userdata/saves/KilledSaves.h"

namespace {

struct TennisMatch : Daily, KilledSaves {
    TennisMatch() {
        Popups().m_Admits = [](const PopupDataConfig& row) { return row.resourceName == "TennisMatch"; };
        Popups().TurnRounds();
        ItIs("05-07 10:00"); // its second day
        RowOf("TennisMatch").IsAvailable();
    }
    static TennisMatchManager& Tennis() { return TennisMatchManager::Instance(); }
    static LevelActivities& Events() { return *Service<LevelActivities>::Get(); }
    // Returns the balls in the first reward cell, or 0 if the win yields no cell, as it does
    // before the player joins or on a level that isn't blue.
    static int Win(bool blue = true) {
        auto cells = Events().OnWin({.params = {.isBlueLevel = blue}});
        return cells.empty() ? 0 : cells[0].count;
    }
};

TEST_F(TennisMatch, BlueLevelsInARowMultiplyOnceThePlayerHasJoined) {
    EXPECT_EQ(Win(), 0);
    Tennis().SetUserStartTennisMatch(true);
    EXPECT_EQ(Win(false), 0);
    // The multiplier climbs from 1 to 100 in five wins and stays there; these six wins make 236
    // balls.
    for (int balls : {1, 5, 10, 20, 100, 100}) EXPECT_EQ(Win(), balls);
    // Losing a level that isn't blue leaves the multiplier alone; losing a blue one puts it back
    // to 1.
    Events().OnLose({});
    EXPECT_EQ(Tennis().GetUserLevel(), 100);
    Events().OnLose({.params = {.isBlueLevel = true}});
    EXPECT_EQ(Win(), 1);
    // Taking 500 from 237 balls stops at 0, and the multiplier 5 that the last win earned stays.
    Tennis().IncreaseUserScore(-500);
    EXPECT_EQ(std::tuple(Tennis().GetUserScore(), Tennis().GetUserLevel()), std::tuple(0, 5));

    EXPECT_TRUE(Tennis().ClaimLives());
    EXPECT_FALSE(Tennis().ClaimLives());
    EXPECT_EQ(Balances::Now().unlimitedSeconds, 1800);
}

TEST_F(TennisMatch, AKilledWinLeavesBallsAndMultiplierInStep) {
    Tennis().SetUserStartTennisMatch(true);
    Win();
    const auto kills = Kills([] { Win(); });
    ASSERT_FALSE(kills.empty());
    for (const Folder& killed : kills) {
        StartWith(killed);
        // The first win left 1 ball and multiplier 5. The second adds 5 balls and raises it to 10,
        // so a save with 1 ball must still say 5, and one with 6 must say 10.
        EXPECT_EQ(Tennis().GetUserLevel(), Tennis().GetUserScore() == 1 ? 5 : 10);
    }
}

TEST_F(TennisMatch, ItPopsUpWhileItRunsAndWaitsForWhatItOwes) {
    PopupDataConfig& row = RowOf("TennisMatch");
    row.needAutoPopup = true;
    auto state = [&] { return std::tuple(Names(Popups().BuildQueue()), row.Entry().KeepsIcon(row), Tennis().IsUserStartTennisMatch()); };
    EXPECT_EQ(state(), std::tuple("TennisMatch", false, false));
    Tennis().SetUserStartTennisMatch(true);
    Tennis().IncreaseUserScore(15);
    ItIs("05-07 09:00");
    EXPECT_EQ(state(), std::tuple("TennisMatch", false, true));
    ItIs("05-13 10:00");
    // The unsettled run keeps its icon but holds back the popup. Settle ends it, and the same
    // moment offers the event again, not yet joined.
    EXPECT_EQ(state(), std::tuple("", true, true));
    Tennis().Settle();
    EXPECT_EQ(state(), std::tuple("TennisMatch", false, false));
}

TEST_F(TennisMatch, ItsBoardEndsWithItsLastDay) {
    Tennis().SetUserStartTennisMatch(true);
    Win();
    ItIs("05-07 23:59");
    EXPECT_EQ(Tennis().GetCurrentRankState(), YmLocRankState::正常);
    ItIs("05-08 00:00");
    EXPECT_EQ(Tennis().GetCurrentRankState(), YmLocRankState::超时结束);
    ItIs("05-13 08:00");
    EXPECT_FALSE(Tennis().Plays());
    EXPECT_EQ(std::tuple(Tennis().Opened(), Tennis().GetUserLevel(), Tennis().GetActivityCollectCount()), std::tuple(false, 1, 0));
}

} // namespace

/*
 * Plays a one-hour race for wins on the blue level by calling the level activities directly and
 * moving a set clock. The fixture admits a single popup row, so no other activity mixes into the
 * figures. Win measures what one victory adds, and LeadAt joins at a given time and takes a large
 * lead, which the reward cases then carry past the end of the hour.
 */
#include "activities/Daily.h"
#include "activities/lightningsprint/LightningSprintManager.h"
#include "level/control/LevelActivities.h"
#include "level/control/LevelStart.h"
#include "userdata/saves/KilledSaves.h"

namespace {

// 4 May is a Monday.
struct LightningSprint : Daily, KilledSaves {
    // The filter is set before the rounds turn, so that turn already works with the one admitted
    // row.
    LightningSprint() {
        Popups().m_Admits = [](const PopupDataConfig& row) { return row.resourceName == "LightningSprint"; };
        Popups().TurnRounds();
    }
    static LightningSprintManager& Sprint() { return LightningSprintManager::Instance(); }
    static LevelActivities& Level() { return *Service<LevelActivities>::Get(); }
    static LevelStart Blue(LevelType type = LevelType::MainLine) { return {.params = {.type = type, .isBlueLevel = true}}; }
    static int Win(const LevelStart& start = Blue()) {
        const int before = Sprint().GetUserScore();
        Level().OnWin(start);
        return Sprint().GetUserScore() - before;
    }
    void LeadAt(const char* time) {
        ItIs(time);
        ASSERT_TRUE(Sprint().Join());
        Sprint().IncreaseUserLightning(200);
    }
};

TEST_F(LightningSprint, OnlyTheMapsBlueLevelScoresButGivingUpAnyIsAFailure) {
    ItIs("05-04 10:00");
    // Neither this loss before joining nor the lost endless level further down spoils the first
    // scoring win, which still gives 10.
    Level().OnLose(Blue());
    ASSERT_TRUE(Sprint().Join());
    EXPECT_EQ(Win({}), 0);
    EXPECT_EQ(Win(Blue(LevelType::EndlessChallenge)), 0);
    Level().OnLose(Blue(LevelType::EndlessChallenge));
    EXPECT_EQ(Win(), 10);
    // Giving up counts even on an endless level: the next win gives 5. After three lost levels it
    // gives 1, and that win restores the full 10.
    Level().OnClearAllActData(Blue(LevelType::EndlessChallenge));
    EXPECT_EQ(Win(), 5);
    for (int i = 0; i < 3; ++i) Level().OnLose({.params = {.type = LevelType::Pink}});
    EXPECT_EQ(Win(), 1);
    EXPECT_EQ(Win(), 10);
}

TEST_F(LightningSprint, TheHourIsWholeAlsoPastMidnight) {
    LeadAt("05-04 23:40");
    ItIs("05-05 00:30");
    EXPECT_EQ(Win(), 10);
    // Joined at 23:40, the race is 50 minutes old at 00:30 and has 600 seconds left; at 00:41 it
    // is a minute over.
    EXPECT_EQ(RowOf("LightningSprint").GetLeftCountDownTime(), 600);
    ItIs("05-05 00:41");
    EXPECT_EQ(Win(), 0);
    EXPECT_TRUE(Sprint().IsOver());
}

TEST_F(LightningSprint, ARewardWaitsUntilMondayAndCostsNoRace) {
    LeadAt("05-04 10:00");
    ItIs("05-09 10:00");
    EXPECT_TRUE(Sprint().IsOver());
    EXPECT_EQ(Sprint().Settle()->given.diamonds, 15);
    LeadAt("05-09 10:01");

    // The second lead was never settled. With the new week it is gone: the race is on offer again,
    // but neither open nor paying.
    ItIs("05-11 10:00");
    EXPECT_TRUE(Sprint().IsActAvailable());
    EXPECT_FALSE(Sprint().Opened() || Sprint().Settle());
}

TEST_F(LightningSprint, ASilentServerCostsNoWinAndNoReward) {
    auto silence = [](bool silent) {
        if (silent) Away(1);
        YmBaseSDKManager::Instance().SetEnableNetWorkTime(silent);
        ASSERT_NE(YmTimeSystem::IsNetworkTimeValid(), silent);
        Popups().TurnRounds(); // as when the clock settles
    };
    LeadAt("05-04 10:00");
    silence(true);
    ItIs("05-04 10:30");
    EXPECT_EQ(Win(), 10);
    // Without network time the device clock still ends the race after 90 minutes, yet a win within
    // the hour has counted in full.
    ItIs("05-04 11:30");
    EXPECT_EQ(Win(), 0);
    silence(false);
    EXPECT_TRUE(Sprint().IsOver());

    silence(true);
    // A jump of two weeks while the time is unconfirmed only hides the row. Back at 12:00 with
    // valid time, the reward must still be there.
    ItIs("05-18 10:00");
    EXPECT_FALSE(RowOf("LightningSprint").IsAvailable());
    ItIs("05-04 12:00");
    silence(false);
    EXPECT_TRUE(Sprint().ExsitNotObtainedAward());
}

TEST_F(LightningSprint, TheLivesComeOnceWhereverJoiningIsKilled) {
    ItIs("05-04 10:00");
    ASSERT_TRUE(Sprint().IsActAvailable());
    const auto kills = Kills([] { Sprint().Join(); });
    // Every third saved state is tried. Joining again after the restart must end at 3600 seconds
    // of unlimited lives, not at twice that and not at none.
    for (size_t i = 0; i < kills.size(); i += 3) {
        StartWith(kills[i]);
        Sprint().Join();
        EXPECT_EQ(std::pair(Balances::Now().unlimitedSeconds, Sprint().GetCurrentRankState()), std::pair(3600, YmLocRankState::正常)) << i;
    }
}

} // namespace

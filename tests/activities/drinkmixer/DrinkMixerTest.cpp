#include "activities/Daily.h"
#include "activities/drinkmixer/DrinkMixerManager.h"
#include "level/control/LevelStart.h"
#include "userdata/player/MainSave.h"
#include "userdata/saves/KilledSaves.h"

namespace {

struct DrinkMixer : Daily, KilledSaves {
    DrinkMixer() {
        Popups().m_Admits = [](const PopupDataConfig& row) { return row.resourceName == "DrinkMixer"; };
        Popups().TurnRounds();
        ItIs("05-08 10:00");
        EXPECT_TRUE(Mixer().IsActAvailable());
        Mixer().SetMainPopupDisplayed(true);
    }
    static DrinkMixerManager& Mixer() { return DrinkMixerManager::Instance(); }
    static void Store(const char* round) { // of level 1
        MainSave().WriteInt("KEY_DM_STEP", 1);
        MainSave().WriteString("KEY_DM_STEP_RECORD1", round);
        MainSave().WriteString("KEY_DM_COLOR_TARGET", "106,103,101");
    }
    static std::string Rounds() {
        std::string all;
        for (const MixerRound& round : Mixer().GetUserRoundRecord()) all += (all.empty() ? "" : " ") + round.Record();
        return all;
    }
};

TEST_F(DrinkMixer, OnlyAFullRoundIsJudged) {
    for (auto [round, after, level] : {std::tuple{"301,303,306", "201,103,206 0,103,0", 1},
                                       {"303,301,306", "203,201,206 0,0,0", 1},
                                       {"306,0,301", "306,0,301", 1},
                                       {"306,103,301", "0,0,0", 2}}) {
        Store(round);
        Mixer().Check();
        EXPECT_EQ(std::pair(Rounds(), Mixer().GetCurrentUserLevel()), std::pair(std::string(after), level)) << round;
    }
    EXPECT_EQ(Balances::Now().coins, 60);
}

TEST_F(DrinkMixer, ARoundThatMakesNoSenseBeginsAgain) {
    Mixer().IncreaseUserScore(4);
    for (const char* round : {"", "301,0", "301,301,0", "302,0,0", "101,0,0", "201,0,0", "999,0,-3"}) {
        Store(round);
        Mixer().BeginLevel();
        EXPECT_EQ(Rounds(), "0,0,0") << round;
    }
    EXPECT_FALSE(Mixer().Place(102)) << "it isn't on this table";
    EXPECT_EQ(Mixer().GetCurrentUserScore(), 4);
}

TEST_F(DrinkMixer, AFailureLeavesOneBottleForTheNextWin) {
    const LevelStart blue{.params = {.isBlueLevel = true}}, other;
    LevelActivities& level = *Service<LevelActivities>::Get();
    level.OnLose(other);
    EXPECT_TRUE(level.OnWin(other).empty());
    EXPECT_EQ(Mixer().GetCurrentLevelScore(true), 5);
    level.OnLose(blue);
    EXPECT_EQ(level.OnWin(blue).at(0).count, 1);
    EXPECT_EQ(level.OnWin(blue).at(0).count, 3);
    level.OnClearAllActData(other);
    EXPECT_EQ(level.ConfirmChecks(blue).at(0).items.at(0).Count, 1);
    EXPECT_EQ(Mixer().GetCurrentUserScore(), 4);
}

TEST_F(DrinkMixer, TheLastLevelIsPaidOnceWhereverItIsKilled) {
    MainSave().WriteInt("KEY_DM_LEVEL", DrinkMixerManager::LastLevel);
    Mixer().IncreaseUserScore(9);
    Mixer().BeginLevel();
    for (int color : Mixer().GetCurrentColorTarget()) Mixer().Place(color);
    const int diamonds = Balances::Now().diamonds;
    auto kills = Kills([] { EXPECT_EQ(Mixer().Check()->leftovers, 4); });
    ASSERT_GT(kills.size(), 5u);
    for (const Folder& killed : kills) {
        StartWith(killed);
        Mixer().Check();
        EXPECT_EQ(std::tuple(Balances::Now().diamonds - diamonds, Balances::Now().unlimitedSeconds, Mixer().IsActivityFinished()),
                  std::tuple(22, 900, true));
    }
}

} // namespace

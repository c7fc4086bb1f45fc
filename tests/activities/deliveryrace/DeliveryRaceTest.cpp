#include "activities/Daily.h"
#include "activities/deliveryrace/MiniLeaderBoardManager.h"
#include "economy/services/TreasureHunts.h"
#include "level/control/LevelActivities.h"
#include "level/control/LevelStart.h"
#include "ui/dialogs/GlobalEventInterrupter.h"
#include "userdata/saves/KilledSaves.h"

namespace {

// 6 May is a Wednesday.
struct DeliveryRace : Daily, KilledSaves {
    DeliveryRace() {
        Popups().m_Admits = [](const PopupDataConfig& row) { return row.resourceName == "MiniLeaderBoard"; };
        Popups().TurnRounds();
        ItIs("05-06 10:00");
        EXPECT_TRUE(Race().IsActAvailable());
    }
    static MiniLeaderBoardManager& Race() { return MiniLeaderBoardManager::Instance(); }
    static void WinStage() {
        Race().StartLocalRank();
        Race().AddScore(Race().GetCurrentRankTargetScore());
    }
};

TEST_F(DeliveryRace, BlueAndEndlessLevelsCountWhileItsDaysLast) {
    ItIs("05-08 23:00");
    Race().StartLocalRank();
    LevelActivities& level = *Service<LevelActivities>::Get();
    level.OnWin({});
    level.OnWin({.params = {.isBlueLevel = true}});
    level.OnWin({.params = {.type = LevelType::EndlessChallenge, .isBlueLevel = true}});
    ItIs("05-09 00:10");
    level.OnWin({.params = {.isBlueLevel = true}});
    EXPECT_EQ(Race().GetUserScore(), 2);
    EXPECT_TRUE(Race().GetCurrentRankData().at(0).IsPlayer);
}

TEST_F(DeliveryRace, AWonStageHoldsTheNextWeekBackWhichBeginsAtTheFirst) {
    WinStage();
    Race().ClaimStage();
    WinStage();
    ItIs("05-13 10:00");
    EXPECT_FALSE(Race().IsActAvailable());
    EXPECT_EQ(Race().ClaimStage()->given.diamonds, 10);
    EXPECT_TRUE(Race().IsActAvailable());
    EXPECT_EQ(Race().GetCurrentPhase(), 1);
}

TEST_F(DeliveryRace, AnOlderGenerationsStageGoesWithTheNextTurn) {
    WinStage();
    Race().ClaimStage();
    MainSave().WriteInt("KEY_MINI_LEADER_BOARD_RESET_FLAG", 0);
    EXPECT_EQ(std::pair(Race().Opened(), Race().GetCurrentPhase()), std::pair(false, 2)) << "asking changes nothing";
    Popups().TurnRounds();
    EXPECT_EQ(Race().GetCurrentPhase(), 1);
}

TEST_F(DeliveryRace, ThePhonesClockTakesNoStageWhileTheServerIsSilent) {
    WinStage();
    Race().ClaimStage();
    Away(1);
    YmBaseSDKManager::Instance().SetEnableNetWorkTime(true);
    ItIs("05-13 10:00");
    EXPECT_FALSE(RowOf("MiniLeaderBoard").IsAvailable());
    EXPECT_EQ(Race().GetCurrentPhase(), 2);
}

TEST_F(DeliveryRace, ItsPageClosesWithThePeriodAndInvitesNobody) {
    PopupDataConfig& row = RowOf("MiniLeaderBoard");
    const struct {
        const char *wednesday, *friday, *above; // the button that closes what lies on the page
        int wins, diamonds;
    } cases[] = {{"05-06 10:00", "05-08 23:59", "tips(Clone)/Bg/btn_close", 1, 0},
                 {"05-13 10:00", "05-15 23:59", nullptr, 1, 0},
                 {"05-20 10:00", "05-22 23:59", "ym_reward_view(Clone)/btn", 5, 5}};
    for (auto& [wednesday, friday, above, wins, diamonds] : cases) {
        SCOPED_TRACE(friday);
        for (auto time : {wednesday, friday}) ItIs(time), Race().IsActAvailable();
        const int before = Balances::Now().diamonds;
        Race().StartLocalRank();
        Race().AddScore(wins);
        const Task<> page = row.Entry().Open(row, false);
        Frame::For(50);
        EXPECT_FALSE(page.Done());
        Frame::For(15);
        EXPECT_EQ(bool(Seen("Bg/content/1")), above != nullptr) << "it waits for what lies on it";
        if (above) EXPECT_TRUE(Press(above));
        Frame::For(5);
        EXPECT_TRUE(page.Done());
        EXPECT_FALSE(Seen("Bg/btn_close") || GlobalEventInterrupter::Instance()->IsEventInterrupted());
        EXPECT_EQ(Balances::Now().diamonds - before, diamonds);
    }
}

TEST_F(DeliveryRace, AHuntPutsItsTicketIntoTheBox) {
    struct : TreasureHunts {
        bool IsTreasureHuntActivityAvailable() override { return true; }
    } hunt;
    Service<TreasureHunts>::Set(&hunt);
    const Reward gift = Race().GetCurrentPhaseRewardData();
    Service<TreasureHunts>::Set(nullptr);
    EXPECT_EQ(std::pair(gift.diamonds, int(gift.items.front().first)), std::pair(0, 109160));
}

TEST_F(DeliveryRace, AFlightToTheDayBeforeItsStartResetsNothing) {
    WinStage();
    ItIs("05-05 10:00");
    EXPECT_TRUE(Race().Opened() && Race().IsWon());
}

TEST_F(DeliveryRace, AStageIsPaidOnceWhereverItIsKilled) {
    WinStage();
    const int diamonds = Balances::Now().diamonds;
    for (const Folder& killed : Kills([] { Race().ClaimStage(); })) {
        StartWith(killed);
        Race().ClaimStage();
        EXPECT_EQ(std::pair(Balances::Now().diamonds - diamonds, Race().GetCurrentPhase()), std::pair(5, 2));
    }
}

TEST_F(DeliveryRace, ByItselfItShowsOnlyAnInvitationOrAResult) {
    PopupDataConfig& row = RowOf("MiniLeaderBoard");
    EXPECT_TRUE(row.Entry().PopsUp(row));
    Race().StartLocalRank();
    EXPECT_FALSE(row.Entry().PopsUp(row));
    Race().AddScore(5);
    EXPECT_TRUE(row.Entry().PopsUp(row));
}

} // namespace

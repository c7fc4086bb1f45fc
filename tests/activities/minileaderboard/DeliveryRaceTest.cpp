/*
 * Takes a race of several stages from its start on a Wednesday into the following week. The
 * fixture sets the clock to that start and makes the activity available; WinStage then begins the
 * current stage and adds exactly its target score, after which ClaimStage pays and moves the phase
 * on. The cases check which levels count, what an unclaimed stage does at the week's end, and that
 * a kill neither loses nor doubles a payment.
 */
#include "activities/Daily.h"
#include "activities/minileaderboard/MiniLeaderBoardManager.h"
#include "economy/services/TreasureHunts.h"
#include "level/control/LevelActivities.h"
#include "level/control/LevelStart.h"
#include "userdata/saves/KilledSaves.h"

namespace {

// 6 May is a Wednesday.
struct DeliveryRace : Daily, KilledSaves {
    DeliveryRace() {
        Popups().m_Admits = [](const PopupDataConfig& row) { return row.resourceName == "MiniLeaderBoard"; };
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
    // The plain win adds nothing, the blue one and the blue endless one add a point each, and the
    // win ten minutes after midnight comes too late: 2 in all.
    EXPECT_EQ(Race().GetUserScore(), 2);
    EXPECT_TRUE(Race().GetCurrentRankData().at(0).IsPlayer);
}

TEST_F(DeliveryRace, AWonStageHoldsTheNextWeekBackWhichBeginsAtTheFirst) {
    WinStage();
    Race().ClaimStage();
    // The second stage is won but left unclaimed, so it blocks the new week until ClaimStage pays
    // its 10 diamonds. Only then does the race start over at phase 1.
    WinStage();
    ItIs("05-13 10:00");
    EXPECT_FALSE(Race().IsActAvailable());
    EXPECT_EQ(Race().ClaimStage()->given.diamonds, 10);
    EXPECT_TRUE(Race().IsActAvailable());
    EXPECT_EQ(Race().Phase(), 1);
}

TEST_F(DeliveryRace, AHuntPutsItsTicketIntoTheBox) {
    struct : TreasureHunts {
        bool IsTreasureHuntActivityAvailable() override { return true; }
    } hunt;
    Service<TreasureHunts>::Set(&hunt);
    const Reward gift = Race().GetCurrentPhaseRewardData();
    // The hunt is a local object, so the service is cleared before it goes out of scope. The gift
    // was read while the hunt was still set.
    Service<TreasureHunts>::Set(nullptr);
    EXPECT_EQ(std::pair(gift.diamonds, int(gift.items.front().first)), std::pair(0, 109160));
}

TEST_F(DeliveryRace, ADayBeforeItsStartResetsIt) {
    WinStage();
    Race().ClaimStage();
    // The clock goes back to the day before the start. The phase had moved to 2 with the claim, so
    // 1 proves the reset.
    ItIs("05-05 10:00");
    EXPECT_FALSE(Race().Opened());
    EXPECT_EQ(Race().Phase(), 1);
}

TEST_F(DeliveryRace, AStageIsPaidOnceWhereverItIsKilled) {
    WinStage();
    // The balance is taken before the claim, so each restart must end at exactly 5 more, whether
    // the kill came before the payment or after it.
    const int diamonds = Balances::Now().diamonds;
    for (const Folder& killed : Kills([] { Race().ClaimStage(); })) {
        StartWith(killed);
        Race().ClaimStage();
        EXPECT_EQ(std::pair(Balances::Now().diamonds - diamonds, Race().Phase()), std::pair(5, 2));
    }
}

TEST_F(DeliveryRace, ByItselfItShowsOnlyAnInvitationOrAResult) {
    PopupDataConfig& row = RowOf("MiniLeaderBoard");
    EXPECT_TRUE(row.Entry().PopsUp(row));
    Race().StartLocalRank();
    EXPECT_FALSE(row.Entry().PopsUp(row));
    // These 5 points finish the stage, so a result is due and the popup may come by itself again.
    Race().AddScore(5);
    EXPECT_TRUE(row.Entry().PopsUp(row));
}

} // namespace

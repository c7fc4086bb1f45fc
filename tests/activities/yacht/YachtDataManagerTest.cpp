/*
 * Checks the yacht cruise: the level and its stages, the turn of the decks, and the gifts along
 * the way. The manager and the level statistics are shared singletons, and the deck in use is a
 * number in those statistics, so tests set it there and read it back.
 */
#include "activities/yacht/YachtDataManager.h"

#include "ExpectError.h"
#include "map/OnTheMap.h"
#include "userdata/analytics/SGameLevelStats.h"

namespace {

class YachtTest : public OnTheMap {
protected:
    static constexpr auto Deck = SGameLevelStats::Stat::当前游艇活动餐厅_A;
    YachtDataManager& cruise = YachtDataManager::Instance();
    SGameLevelStats& stats = SGameLevelStats::Instance();

    // Moves by the difference, which may be negative, so a test can reach a level from wherever
    // the last case left the ship.
    void SailTo(int level) { cruise.IncreaseCurrentUserLevel(level - cruise.GetCurrentUserLevel()); }
};

TEST_F(YachtTest, ALossGoesBackToTheFirstLevelOfItsStage) {
    const struct {
        // Stages are five levels long, so a loss on 10 goes back to 6. Past level 20 there is no
        // stage, and a loss changes nothing.
        int level, stage, back;
    } cases[] = {{1, 1, 1}, {5, 1, 1}, {6, 2, 6}, {10, 2, 6}, {15, 3, 11}, {20, 4, 16}, {21, 0, 21}, {25, 0, 25}};
    for (auto [level, stage, back] : cases) {
        SailTo(level);
        EXPECT_EQ(cruise.GetShipLevel(), stage) << level;
        cruise.ResetPhaseLevel();
        EXPECT_EQ(cruise.GetCurrentUserLevel(), back) << level;
    }
}

TEST_F(YachtTest, TheDecksTakeTurns) {
    const struct {
        int stored;
        bool next;
        int deck;
    } cases[] = {{0, false, 1}, {0, true, 1}, {1, true, 2}, {2, false, 2}, {2, true, 1}, {7, true, 1}};
    for (auto [stored, next, deck] : cases) {
        stats.Set(Deck, stored);
        cruise.ResetKitchenData(next);
        EXPECT_EQ(stats.Get(Deck), deck) << stored;
    }
}

TEST_F(YachtTest, ADeckWithoutTablesGivesWayToTheFirst) {
    ExpectError("游艇活动关卡未加载到配置");
    ExpectError("KitchenFight_900_");
    stats.Set(Deck, 3);
    // Deck 3 has no tables: both errors are expected, and deck 1 is returned and also stored.
    EXPECT_EQ(Await(cruise.GetCurrentUserKitchenId()), 1);
    EXPECT_EQ(stats.Get(Deck), 1);
}

TEST_F(YachtTest, AGiftIsDueFromItsWinUntilItIsClaimedAndAgainOnTheNextCruise) {
    SailTo(5);
    EXPECT_FALSE(cruise.GetNotObtainedRewardConfig());
    EXPECT_EQ(cruise.GetNextReward()->lv, 5);
    // Standing on level 5 isn't enough; its gift falls due once that level is won and the ship is
    // on 6.
    SailTo(6);
    ASSERT_EQ(cruise.GetNotObtainedRewardConfig(), cruise.GetRewardCfg(5));
    cruise.GetRewardCfg(5)->SetAwardObtained();
    EXPECT_FALSE(cruise.GetNotObtainedRewardConfig());
    cruise.ResetKitchenData(true);
    SailTo(6);
    EXPECT_TRUE(cruise.GetNotObtainedRewardConfig());
}

} // namespace

#include "ExpectError.h"
#include "platform/clock/YmTimeSystem.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "userdata/map/SmallWorlds.h"

namespace {

using MapProgressTest = SmallWorlds;

TEST_F(MapProgressTest, WinsMoveStarsKeysAndTheNextLevel) {
    struct Win {
        int level, grade;
        std::string latest;
        int keys, flying;
        std::string blue;
    };
    const Win wins[] = {
        {1, 1, "1_1_2_1", 1, 1, "1_1_2"}, {1, 2, "1_1_2_1", 1, 0, "1_1_2"}, // an earlier level moves nothing
        {2, 1, "1_1_3_1", 2, 2, "1_1_3"}, {3, 1, "1_1_3_1", 2, 0, "1_1_3"}, // the stage ends here, and this key takes two stars
        {3, 2, "1_1_3_2", 3, 3, "1_1_4"},
    };
    for (const Win& win : wins) {
        SCOPED_TRACE(fmt::format("level {} grade {}", win.level, win.grade));
        Store().UpdateCurrentKeyAnimationLevelRecord(0);
        Level(1, win.level).UnlockToStarGrade(win.grade);
        World().AdjustCurrentKeyCount();
        EXPECT_EQ(Level(1, win.level).GetCurrentStarNum(), win.grade);
        EXPECT_EQ(Map().GetLatestLevelString(), win.latest);
        EXPECT_EQ(World().GetCurrentKeyCount(), win.keys);
        EXPECT_EQ(Store().GetCurrentKeyAnimationLevelRecord(), win.flying);
        EXPECT_EQ(Name(World().FindBlueLevel()), win.blue);
    }
    World().GetNextLockedStage()->Unlock();
    EXPECT_EQ(Map().GetLatestLevelString(), "1_1_4_0");
    EXPECT_EQ(Service<PlayerMap>::Get()->GetLatestGlobalLevel(), std::pair(4, 0));
    EXPECT_EQ(World().GetCurrentStarCount(), 5);
}

TEST_F(MapProgressTest, JumpsGoForwardsAndBack) {
    ASSERT_TRUE(Jump({2, 1, 5, 0}));
    EXPECT_TRUE(World(1).IsWorldComplete() && World(1).IsAllStageAwardObtained());
    EXPECT_EQ(Name(World(1).FindBlueLevel()), "none");
    EXPECT_EQ(World(2).GetCurrentKeyCount(), 4);
    EXPECT_EQ(World(2).GetAwardUnobtainedStage()->id, 2);
    EXPECT_EQ(Map().GetLatestGloablLevel(), 125);
    EXPECT_EQ(Store().GetCurrentKeyAnimationLevelRecord(), 0);

    ASSERT_TRUE(Jump({1, 1, 2, 1}));
    EXPECT_EQ(Map().GetLatestLevelString(), "1_1_3_1");
    EXPECT_EQ(World().GetCurrentStarCount(), 2);
    EXPECT_EQ(World().GetNextLockedStage()->id, 2);
    EXPECT_EQ(World().GetNextLockedKitchen()->kitchen, 2);
    EXPECT_FALSE(World(2).IsWorldUnlocked() || World(2).GetCurrentStarCount());

    const std::string before = Store().GetDataBase()->GetBytes();
    EXPECT_FALSE(Jump({1, 2, 7, 0}));
    EXPECT_FALSE(Await(Map().JumpToLevle("1_2", {})));
    Await(Map().GetMapWorldInfo(1));
    EXPECT_EQ(Store().GetDataBase()->GetBytes(), before);
}

TEST_F(MapProgressTest, ThePinkLevelStaysUntilItIsPlayed) {
    Jump({1, 1, 2, 0}, true);
    EXPECT_TRUE(World().GetPinkLevels().empty());
    Jump({1, 1, 3, 0}, true);
    MapLevel* pink = World().GetPinkLevels().at(0);
    for (int play = 0; play < 4; ++play) {
        EXPECT_TRUE(World().IsPinkLevel(pink));
        MapLevel* played = std::exchange(pink, Map().RandomPinkLevel(1, 1));
        EXPECT_FALSE(World().IsPinkLevel(played));
    }
}

TEST_F(MapProgressTest, FlagsStandWhileTheirEventRuns) {
    struct Running : MapEvents {
        bool Runs(Kind kind) override { return kind == Kind::FlagLevel; }
    } events;
    Jump({1, 2, 3, 0});
    EXPECT_FALSE(Map().IsFlagLevel(1, 2, 3));
    Service<MapEvents>::Set(&events);
    for (int level = 1; level <= 4; ++level) EXPECT_EQ(Map().IsFlagLevel(1, 2, level), level <= 3) << level;
    EXPECT_FALSE(Map().IsFlagLevel(1, 1, 1));
    Service<MapEvents>::Set(nullptr);
}

TEST_F(MapProgressTest, OpeningDaysNeedATrustedClockOnce) {
    MapKitchen& kitchen = *World().GetKitchenCfg(2);
    World(2).availableDate = kitchen.availableDate = "20260505";
    YmBaseSDKManager::Instance().SetEnableNetWorkTime(false);
    EXPECT_FALSE(World(2).IsOpened() || kitchen.IsKitchenOpened());
    EXPECT_EQ(Map().GetLastOpenedWorldID(), 1);
    Away(YmTimeSystem::SecondsPerDay);
    EXPECT_TRUE(World(2).IsOpened() && kitchen.IsKitchenOpened());
    World(2).availableDate = "20991231";
    EXPECT_TRUE(World(2).IsOpened());
    EXPECT_FALSE(Map().IsKitchenOpened(1, 3));
}

TEST_F(MapProgressTest, ALatestLevelWithoutSenseIsTakenFromTheStars) {
    Jump({1, 2, 5, 0});
    for (const char* nonsense : {"soup", "1_2_99_0", "7_1_1_0", ""}) {
        ExpectError("makes no sense");
        Store().GetDataBase()->WriteString("key_latest_level", nonsense);
        Await(Map().GetMapWorldInfo(1));
        EXPECT_EQ(Map().GetLatestLevelString(), "1_2_5_0");
        EXPECT_EQ(World().GetCurrentKeyCount(), 10);
    }
}

TEST_F(MapProgressTest, ALostFlagHidesNoLevelAndAStarBelowZeroIsNone) {
    Jump({1, 2, 5, 0});
    for (int stage : {0, World().GetKitchenCfg(2)->GetStageIdOfLevel(5)}) Store().Lock(1, 2, stage);
    Store().GetDataBase()->WriteInt("star_1_2_5", -7);
    Await(Map().GetMapWorldInfo(1));
    ASSERT_TRUE(World().GetLatestUnlockedStage());
    EXPECT_TRUE(World().GetLatestUnlockedStage()->Covers(5));
    EXPECT_EQ(World().GetLevelCfg(2, 5)->GetCurrentStarNum(), 0);

    Jump({2, 1, 5, 0});
    Store().Lock(1, 2, 0);
    Await(Map().GetMapWorldInfo(1));
    EXPECT_TRUE(World(1).IsWorldComplete()) << "or the way to the second world is gone";
}

TEST_F(MapProgressTest, ACopyIsReadAsideAndOnlyASoundOneReplacesTheFile) {
    Jump({1, 2, 1, 0});
    const std::string image = Store().GetDataBase()->GetBytes();
    Jump({1, 1, 2, 0});
    EXPECT_EQ(GUserMapData::ReadFromMemory(image)->GetLatestLevel(), "1_2_1_0");
    ExpectError("");
    EXPECT_FALSE(GUserMapData::WriteFileFromMemory("no save file"));
    EXPECT_EQ(Store().GetLatestLevel(), "1_1_2_0");
    EXPECT_TRUE(GUserMapData::WriteFileFromMemory(image));
    EXPECT_EQ(Store().GetLatestLevel(), "1_2_1_0");
}

} // namespace

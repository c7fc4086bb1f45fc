#include "activities/Daily.h"
#include "activities/dailytask/DailyTaskDataManager.h"
#include "config/game/AddressableAssetManager.h"
#include "economy/ads/YmRewardAdsManager.h"
#include "level/control/LevelActivities.h"
#include "level/control/LevelReport.h"
#include "userdata/map/GUserMapData.h"
#include "userdata/saves/KilledSaves.h"

namespace {

using Type = Enum_DailyTaskConfig_TaskType;

struct DailyTasks : Daily, KilledSaves {
    static constexpr int Wins = 1001, Dishes = 1004, EarnCoins = 1009, SpendCoins = 1010, EarnDiamonds = 1011;

    static DailyTaskDataManager& Tasks() { return DailyTaskDataManager::Instance(); }
    static DailyTaskConfig& Config(int id) {
        return *std::ranges::find(AddressableAssetManager::Instance().GetAssets<DailyTaskConfig>("DailyTaskConfig")->data, id,
                                  &DailyTaskConfig::id);
    }
    static void Today(int a, int b, int c, int d) { Tasks().SetTasks({&Config(a), &Config(b), &Config(c), &Config(d)}); }
    static void Count(int type, int count) { Service<LevelActivities>::Get()->CountTask(type, count); }
    static void Finish(int slot) { Count(int(Tasks().GetTaskRecordAtIndex(slot)->ReferenceDailyTaskConfig->TaskType_enum), 9999); }
    static std::vector<int> Counts() {
        Tasks().SaveAndClose(); // as the file has them
        Popups().TurnRounds();
        std::vector<int> counts;
        for (auto& task : Tasks().RecordData().Records) counts.push_back(task.NumberOfCompletions);
        return counts;
    }
};

TEST_F(DailyTasks, BalancesCountBothWaysAndStopAtTheTarget) {
    Config(Wins).TaskType_enum = Type::花费钻石数量;
    Today(EarnCoins, SpendCoins, EarnDiamonds, Wins);
    Booking::Give("test", {.diamonds = 30, .coins = 700});
    Booking::Pay("test", {.diamonds = 3, .coins = 200});
    Booking::Give("test", {.items = {{Reward::Item::糖果, 1}}});
    EXPECT_EQ(Counts(), (std::vector{700, 200, 5, 3}));
}

TEST_F(DailyTasks, VideosAndBoostersCountThoughNoRowAsks) {
    Config(Wins).TaskType_enum = Type::观看激励广告数量;
    Config(Dishes).TaskType_enum = Type::使用自动上菜次数;
    Config(EarnCoins).TaskType_enum = Type::使用立即烹饪次数;
    Today(Wins, Dishes, EarnCoins, SpendCoins);
    GUserMapData::Instance().SetLevelStarNum(1, 1, 8, 1); // videos are open
    YmRewardAdsManager::AddSkipRewardAdsChanceCount(1);
    Subscription video = YmRewardAdsManager::Instance().ShowRewardAds(VideoPlace::OtherTask, {}, [](auto&) {});
    using enum Reward::Item;
    for (auto booster : {自动上菜, 立即烹饪, 立即烹饪, 立即烹饪无限}) ReportItemUse(int(booster));
    EXPECT_EQ(Counts(), (std::vector{1, 1, 2, 0}));
}

TEST_F(DailyTasks, OfTwoOfATypeTheFirstUnfinishedOneCounts) {
    Config(Dishes).TaskType_enum = Type::完成任意关卡次数;
    Today(Wins, Dishes, EarnCoins, SpendCoins);
    Count(101, 7), Count(101, 2);
    EXPECT_EQ(Counts(), (std::vector{5, 2, 0, 0}));
}

TEST_F(DailyTasks, ASlotPaysTwiceADayAndEachTaskOnce) {
    Today(Wins, Dishes, EarnCoins, SpendCoins);
    EXPECT_FALSE(Tasks().ClaimTask(0));
    for (int claim = 0; claim < 3; ++claim) {
        Finish(0);
        EXPECT_EQ(bool(Tasks().ClaimTask(0)), claim < 2);
        EXPECT_TRUE(Tasks().GetTaskNotaHinted());
    }
    EXPECT_TRUE(Tasks().GetTaskRecordAtIndex(0)->RewardObtained);
    EXPECT_EQ(Balances::Now().coins, 100);
    EXPECT_EQ(Tasks().GetCurrentUserScore(), 20);
    EXPECT_EQ(Counts()[2], 100); // their coins count as earned
}

TEST_F(DailyTasks, AClaimIsPaidOnceWhereverItIsKilled) {
    Today(Wins, Dishes, EarnCoins, SpendCoins);
    Finish(0);
    auto kills = Kills([] { Tasks().ClaimTask(0); });
    ASSERT_GT(kills.size(), 10u);
    for (const Folder& killed : kills) {
        StartWith(killed);
        Tasks().ClaimTask(0);
        EXPECT_EQ(std::tuple(Balances::Now().coins, Tasks().GetCurrentUserScore(), Counts()), std::tuple(50, 10, std::vector{0, 0, 50, 0}));
    }
}

TEST_F(DailyTasks, ANewDayWaitsForWhatIsOwed) {
    struct Case {
        const char* now;
        int score, wins;
        bool renewed;
    };
    for (auto [now, score, wins, renewed] : {Case{"05-06 23:59", 0, 1, false},
                                             {"05-07 00:00", 10, 1, true},
                                             {"05-05 12:00", 0, 1, false},
                                             {"05-07 00:00", 20, 1, false},
                                             {"05-07 00:00", 0, 5, false}}) {
        ItIs("05-06 10:00");
        Tasks().ClearData();
        Today(Wins, Dishes, EarnCoins, SpendCoins);
        Count(101, wins);
        Tasks().IncreaseUserScore(score);
        ItIs(now);
        EXPECT_EQ(Tasks().GetTaskRecordAtIndex(0)->NumberOfCompletions, renewed ? 0 : wins) << now;
        EXPECT_EQ(Tasks().GetCurrentUserScore(), score);
    }
    EXPECT_TRUE(Tasks().ClaimTask(0)); // the last case's: the new day follows at once, without a tip
    EXPECT_EQ(Tasks().GetCurrentTaskCompleteCount(), 0);
    EXPECT_FALSE(Tasks().GetTaskNotaHinted());
}

TEST_F(DailyTasks, AWeekThatBeganOnMondayEndsOnTheNext) {
    Today(Wins, Dishes, EarnCoins, SpendCoins);
    Count(101, 1);
    Tasks().IncreaseUserScore(10);
    ItIs("05-13 09:00");
    EXPECT_TRUE(RowOf("DailyTask").IsAvailable() && Tasks().IsWeekOver());
    Count(101, 1);
    for (auto& task : Tasks().RecordData().Records) EXPECT_EQ(task.NumberOfCompletions, 0);

    RowOf("DailyTask").Entry().OnMapReturn(MapMoment::Settlement, &RowOf("DailyTask")).Forget();
    EXPECT_EQ(Tasks().GetCurrentUserScore(), 0);
    EXPECT_EQ(RowOf("DailyTask").GetCountDownStartTime(), At("05-11 00:00"));
}

TEST_F(DailyTasks, TheWeeksEndPaysWhatNoTipHasPaid) {
    Today(Wins, Dishes, EarnCoins, SpendCoins);
    Finish(0);
    ItIs("05-11 09:00");
    RowOf("DailyTask").Entry().OnMapReturn(MapMoment::Settlement, &RowOf("DailyTask")).Forget();
    EXPECT_EQ(std::tuple(Balances::Now().coins, Tasks().GetCurrentUserScore(), Tasks().IsWeekOver()), std::tuple(50, 0, false));
}

TEST_F(DailyTasks, TheBoxesStandAtEqualDistances) {
    for (auto [score, percent] : {std::pair{0, 0.f}, {20, 6 + 94 / 7.f}, {35, 6 + 94 / 7.f * 1.5f}, {300, 100}, {310, 100}}) {
        Tasks().IncreaseUserScore(score - Tasks().GetCurrentUserScore());
        EXPECT_NEAR(Tasks().PercentOfWeek(), percent, 0.01f) << score;
    }
}

TEST_F(DailyTasks, WhoHasAllKeysIsAskedForNothingThatTakesTheMap) {
    for (bool areLeft : {true, false}) {
        GUserMapData::Instance().SetWorldCurrentKeyCount(2, areLeft ? 0 : 120);
        std::set<Type> drawn;
        for (int week = 0; week < 30; ++week) {
            Tasks().ClearData();
            for (auto& task : Tasks().RecordData().Records) drawn.insert(task.ReferenceDailyTaskConfig->TaskType_enum);
        }
        for (Type type : {Type::获得钥匙数量, Type::首次挑战胜利关卡数, Type::获得点赞数量, Type::赚取金币数量, Type::在厨房进行升级次数})
            EXPECT_EQ(drawn.contains(type), areLeft) << int(type);
    }
}

TEST_F(DailyTasks, ASavedListThatMakesNoSenseIsDrawnAnew) {
    Today(Wins, Dishes, EarnCoins, SpendCoins);
    Tasks().IncreaseUserScore(30);
    for (const char* list : {"1001,x,1003,1004", "1001,1002", "1001,1001,1003,1004", "1001,1002,1003,2001", "1001,1002,1003,1004,1005"}) {
        Tasks().GetDataBase()->WriteString("每日任务记录列表", list);
        EXPECT_EQ(Counts().size(), 4u) << list;
        EXPECT_NE(Tasks().GetDataBase()->ReadString("每日任务记录列表"), list);
        EXPECT_EQ(Tasks().GetCurrentUserScore(), 30);
    }
}

} // namespace

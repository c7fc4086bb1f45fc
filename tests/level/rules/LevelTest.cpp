/*
 * Plays levels with hand-timed taps, a bot or a fixed round of taps, and compares the goal, the
 * figures, the daily tasks or a diary of the level's state. The bot acts while frames run, and the
 * fixture's result ends the waiting loops. These have an upper limit, so that a level which never
 * ends fails its test instead of hanging it. The last test plays the rows of a kitchen for one
 * star, with several tries for each.
 */
#include "level/dev/LevelBot.h"
#include "level/LevelGame.h"
#include "userdata/map/GUserMapData.h"
#include "userdata/player/GUserFightData.h"

// Whole levels from their first customer to their result.

namespace {

TEST_F(LevelGame, TheFirstOrderIsCookedAndServed) {
    Open(1, 1);
    ASSERT_EQ(Level().CustomerListInFight.size(), 1u);
    Frame::For(1);
    EXPECT_EQ(Foods(3010), std::vector{4010}) << "a coffee stands ready";
    EXPECT_TRUE(Tap(3010));
    Frame::For(0.7f);
    // The coffee brings 8 and the pancake below 12, which makes 20. Both belong to one order, so a
    // single customer is counted at the end.
    EXPECT_EQ(Level().m_CurrentTargetValue, 8);

    EXPECT_TRUE(Tap(3040)) << "a ladle of batter";
    Frame::For(4.1f);
    EXPECT_TRUE(Tap(3020)) << "the golden pancake goes onto a plate";
    EXPECT_EQ(Foods(3030), (std::vector{4050, 0}));
    Frame::Steps(3);
    EXPECT_TRUE(Tap(3030));
    Frame::For(1);
    EXPECT_EQ(Level().m_CurrentTargetValue, 20);
    EXPECT_EQ(Level().Figures.CustomerCount, 1);
}

TEST_F(LevelGame, NobodyCooksAndTheDayIsLost) {
    Open(1, 1);
    for (int i = 0; i < 600 && !result; ++i) Frame::For(1);
    EXPECT_EQ(result, Ym_FightResultState::Fail);
    EXPECT_EQ(Level().Figures.CustomerAngryCount, 5);
}

struct Tasks final : LevelActivities {
    std::map<int, int> done; // count by type
    // Takes the place of the activities service as long as it lives and clears it afterwards, so
    // it has to outlive the levels that report to it.
    Tasks() { Service<LevelActivities>::Set(this); }
    ~Tasks() override { Service<LevelActivities>::Set(nullptr); }
    void CountTask(int type, int count) override { done[type] += count; }
};

TEST_F(LevelGame, OnlyWonDaysCountForTheDailyTasks) {
    Tasks tasks;
    auto play = [&](const char* player) {
        // The bot lives only for this call, so each level gets a new one that is gone before the
        // next Open.
        LevelBot bot(*BotSkill::Find(player));
        for (int i = 0; i < 600 && !result; ++i) Frame::For(1);
        return result;
    };
    // A goal of 1000 is out of reach for the bot, so the day is lost and nothing at all may be
    // counted.
    Open(1, 1, 1, {}, [](CF2_1& row) { row.t1_Real = 1000; });
    EXPECT_EQ(play("average"), Ym_FightResultState::Fail);
    EXPECT_EQ(tasks.done, (std::map<int, int>()));
    const int won = 101, wonAtOnce = 102, customers = 103, dishes = 104;
    Open(1, 2);
    EXPECT_EQ(play("average"), Ym_FightResultState::Win);
    // Refers into the level just played, so it is compared before the next one opens.
    const Ym_FightTestData& day = Level().Figures;
    // How many combos come about depends on the bot's timing, so they are left out of the
    // comparison.
    for (int combos : {116, 117}) tasks.done.erase(combos);
    EXPECT_EQ(tasks.done, (std::map<int, int>{{won, 1}, {wonAtOnce, 1}, {customers, day.CustomerCount}, {dishes, day.FoodServeCount}}));
    Open(1, 2);
    EXPECT_EQ(play("average"), Ym_FightResultState::Win);
    EXPECT_EQ(tasks.done[won], 2);
    // Winning the same level again counts as a win, but not as one at the first try.
    EXPECT_EQ(tasks.done[wonAtOnce], 1);
}

// A cook who taps one device after the other, four times a second, and is called away once.
struct Shift {
    int frameRate = 60;
    int breakAfter = -1; // quarter seconds
};
// Works for 240 quarters, one minute, and writes the state down every 20 quarters, which is every
// 5 s. The rate should be divisible by four, because the rest of the division would be lost: 144
// gives 36 frames a quarter, 20 gives 5. Quarter 7 taps the second device, 7 % 6 = 1, on slot 1 if
// it has one, since 7 / 6 = 1.
std::string Work(Ym_FightManager& controller, const Shift& shift) {
    static constexpr int round[] = {3040, 3010, 3020, 3070, 3030, 3080};
    std::string diary;
    for (int quarter = 0; quarter < 240; ++quarter) {
        if (quarter == shift.breakAfter) {
            // The hold lasts as long as this object, so the level goes on when the block ends.
            Subscription away = controller.Hold(Ym_FightManager::Why::Pause);
            Frame::For(60);
        }
        Frame::Steps(shift.frameRate / 4);
        Ym_Device& device = *controller.FightData()->GetDeviceById(round[quarter % 6]);
        device.OnTouchDown(*device.m_ToolList[quarter / 6 % device.m_ToolList.size()]);
        if (quarter % 20 == 0) diary += controller.FightData()->Describe() + "\n";
    }
    return diary;
}

TEST_F(LevelGame, FrameRatesAndBreaksChangeNothing) {
    std::string expected;
    for (Shift shift : {Shift{60}, {20}, {144}, {60, 3}, {60, 50}, {60, 107}, {60, 200}}) {
        SCOPED_TRACE(fmt::format("{} frames a second, called away after {}", shift.frameRate, shift.breakAfter));
        Time::UseSteps(1.f / float(shift.frameRate));
        Open(1, 4);
        std::string diary = Work(controller, shift);
        // The first shift, without a break, sets the diary that all others have to match. Anything
        // counted in frames instead of time, or running on during a hold, would show up as a
        // difference.
        if (expected.empty()) expected = diary;
        EXPECT_EQ(diary, expected);
    }
}

// ---------------------------------------------------------------- a good player wins everything, if not at once

constexpr int MostTries = 5; // each loss eases the next one

struct Row {
    int kitchen, star;
};
class GoodPlayer : public LevelGame, public testing::WithParamInterface<Row> {};

TEST_P(GoodPlayer, WinsEveryLevel) {
    auto [kitchen, star] = GetParam();
    GUserMapData::Instance().SetLatestLevel(1, kitchen, 1, 0);
    Service<MapProgress>::Set(&GUserMapData::Instance()); // the latest kitchen is eased
    LevelBot player(*BotSkill::Find("good"));
    const auto& rows = Tables(kitchen).m_CF2_1_Level->data;
    auto takeAdvice = [kitchen](const CF2_1& row) {
        for (auto& advice : row.UpgradeOrderList) GUserFightData::Instance().SetUpgradeStar(1, kitchen, advice.Id, advice.Star + 1);
    };
    if (star > 1) // further stars are for who comes back with all upgrades
        for (const CF6& upgrade : Tables(kitchen).m_CF6_Upgrade->data) GUserFightData::Instance().SetUpgradeStar(1, kitchen, upgrade.id, 3);
    // Advice is taken before rows of other stars are skipped, so in table order the upgrades
    // advised by all earlier rows pile up too.
    for (const CF2_1& row : rows) {
        if (star == 1) takeAdvice(row);
        if (row.s != star) continue;
        // Without the reset the last level's win would end the loop below before the first try.
        result.reset();
        for (int tries = 0; tries < MostTries && result != Ym_FightResultState::Win; ++tries) {
            Open(kitchen, row.lv, star);
            // A try that has no result after 200 s is given up and counts like a lost one.
            for (int i = 0; i < 200 && !result; ++i) Frame::For(1);
        }
        EXPECT_EQ(result, Ym_FightResultState::Win) << "level " << row.lv << "\n" << Level().Describe();
    }
}
INSTANTIATE_TEST_SUITE_P(FirstKitchen, GoodPlayer, testing::Values(Row{1, 1}));
// GoogleTest accepts only letters, digits and underscores in these names and needs each to be
// unique, hence for example Kitchen2Star3.
INSTANTIATE_TEST_SUITE_P(LongKitchens, GoodPlayer,
                         testing::Values(Row{1, 1}, Row{1, 2}, Row{1, 3}, Row{2, 1}, Row{2, 2}, Row{2, 3}, Row{3, 1}, Row{3, 3}),
                         [](auto& info) { return fmt::format("Kitchen{}Star{}", info.param.kitchen, info.param.star); });

} // namespace

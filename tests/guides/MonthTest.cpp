// The game as a whole, played for days by the bot. A dead end, an error in the log and books that don't balance throw.
#include "guides/dev/player/Month.h"

#include "economy/popups/PopupManager.h"
#include "engine/frame/Time.h"
#include "guides/Days.h"
#include "guides/dev/player/BotHabit.h"
#include "guides/dev/player/Promises.h"
#include "userdata/map/MapDataManager.h"
#include "userdata/player/GUserData.h"
#include "userdata/start/BootMoment.h"

#include <gtest/gtest.h>

namespace {

using MonthTest = Days;

TEST_F(MonthTest, ANewPlayerGetsOnAndComesBackToTheSameSave) {
    const Month::Plan plan{.manner = {.levels = 3}, .seed = 7};
    EXPECT_EQ(Month(plan).PlayDay().level, "1-1-7");

    Month again(plan);
    const Diary::Day& day = again.PlayDay();
    EXPECT_EQ(day.date.Text("yyyy-MM-dd"), "2026-05-05");
    EXPECT_EQ(day.levels, 6);
    EXPECT_EQ(again.GetBooks().Bookings("daily gift"), 1);
}

TEST_F(MonthTest, TheBooksFindADiamondThatNobodyBooked) {
    Month month({.manner = {.levels = 1}});
    month.m_AfterFrame = [given = false]() mutable {
        if (!std::exchange(given, true)) GUserData::Instance().AddConfigValueIntP1(GUserData::Key::S_钻石, 1);
    };
    try {
        month.PlayDay();
        ADD_FAILURE() << "they balanced";
    } catch (const std::exception& error) {
        EXPECT_NE(std::string(error.what()).find("50 of diamonds, the save holds 51"), std::string::npos) << error.what();
    }
}

// A Friday late in the third kitchen, with all that is on.
TEST_F(MonthTest, ASpendersBusyDay) {
    auto jump = Go([]() -> Task<> {
        co_await BootMoment::PassAll();
        co_await MapDataManager::Instance().JumpToLevle("1_3_32_0", {});
    });
    while (!jump.Done()) Frame::Step();

    Month month(
        {.manner = {.skill = BotSkill::Find("good"), .levels = 3, .sceneLevels = 1, .spender = true}, .firstDay = DateTime(2027, 3, 12)});
    const Diary::Day& day = month.PlayDay();
    EXPECT_EQ(day.levels, 6);
    EXPECT_GE(day.joined.size(), 12u) << day.Line();
    EXPECT_GE(month.GetBooks().Bookings("purchase"), 1);
}

TEST(PromisesTest, TellWhatADiaryBreaks) {
    Diary diary;
    diary.m_Days.resize(5);
    for (Diary::Day& day : diary.m_Days) day.level = "2-1-1", day.kitchen = 3, day.diamondsGained = 40;
    diary.m_Kitchens[{1, 3}] = {.earned = 400, .upgrades = 300};
    diary.m_LongestQueue = 2;
    EXPECT_EQ(BrokenPromises(diary), std::vector<std::string>());

    for (Diary::Day& day : diary.m_Days) day.level = "1-4-1", day.diamondsGained = 61, day.outOfLives = true;
    diary.m_Days[0].shortOfCoins = 1;
    diary.m_Kitchens[{1, 3}].upgrades = 301;
    diary.m_LongestQueue = 3;
    EXPECT_EQ(BrokenPromises(diary).size(), 6u);
}

// ---------------------------------------------------------------- ./test --long

constexpr int DaysOfAMonth = 30;

void Play(Month& month, int days) {
    for (int day = 0; day < days; ++day) month.PlayDay();
}

using Player = std::tuple<std::string, int, bool>; // skill, seed, spends

class EachPlayer : public MonthTest, public testing::WithParamInterface<Player> {};

// Each seed has its own month: the fourth crosses the end of summer time, the fifth New Year.
TEST_P(EachPlayer, GetsThroughAMonth) {
    const DateTime mondays[] = {{2026, 5, 4}, {2027, 3, 1}, {2028, 2, 7}, {2026, 10, 12}, {2027, 12, 13}};
    const auto& [skill, seed, spends] = GetParam();
    Month month({.manner = {.skill = BotSkill::Find(skill), .spender = spends}, .seed = seed, .firstDay = mondays[seed - 1]});
    Play(month, DaysOfAMonth);
    if (skill != "average" || spends) return;
    for (const std::string& broken : BrokenPromises(month.GetDiary())) ADD_FAILURE() << broken;
    EXPECT_TRUE(MapDataManager::Instance().IsAllWorldComplete()) << "all levels, without paying";
    EXPECT_EQ(month.GetBooks().Bookings("purchase") + month.GetBooks().Bookings("level continued"), 0);
}

std::string NameOf(const testing::TestParamInfo<Player>& player) {
    const auto& [skill, seed, spends] = player.param;
    return fmt::format("{}_{}_{}", skill, spends ? "spender" : "free", seed);
}
INSTANTIATE_TEST_SUITE_P(Long, EachPlayer,
                         testing::Combine(testing::Values("new", "average", "good"), testing::Range(1, 6), testing::Bool()), NameOf);

using LongMonthTest = MonthTest;

// Two months, for both seasons.
TEST_F(LongMonthTest, AtTwiceThePaceTheGoodPlayerMeetsEverythingAndReachesEveryTop) {
    Month month({.manner = {.skill = BotSkill::Find("good"), .levels = 16, .sceneLevels = 4}, .firstDay = DateTime(2027, 3, 1)});
    Play(month, 2 * DaysOfAMonth);
    const auto& events = month.GetDiary().m_Events;
    for (PopupDataConfig& row : PopupManager::Instance().PopupDataConfigs())
        if (row.priority > 0 && row.IsProductInAvailableChannel())
            EXPECT_TRUE(events.contains(row.resourceName)) << row.resourceName << " never came up";
    for (const BotHabit& habit : BotHabit::All())
        if (auto event = events.find(habit.row); habit.steps && event != events.end())
            EXPECT_GT(event->second.Count(&Diary::Round::finished), 0) << habit.row << " was never finished";
}

} // namespace

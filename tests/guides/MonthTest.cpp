// The game as a whole, played for days by the bot. A dead end, an error in the log and books that don't balance throw.
#include "guides/dev/player/Month.h"

#include "app/boot/SMainStart.h"
#include "economy/booking/Booking.h"
#include "economy/calendar/PopupManager.h"
#include "engine/frame/Time.h"
#include "guides/Days.h"
#include "guides/dev/player/BotHabit.h"
#include "guides/dev/player/Promises.h"
#include "level/control/Ym_FightManager.h"
#include "levelflow/start/Ym_Popup_Level.h"
#include "map/world/GameMapScene.h"
#include "map/world/MapLevelItem.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "userdata/map/MapDataManager.h"
#include "userdata/player/GUserData.h"
#include "userdata/start/BootMoment.h"

#include <gtest/gtest.h>
#include <malloc.h>

namespace {

using MonthTest = Days;

// The first Month leaves its save behind, and a second one made from the same plan must go on from
// there rather than begin anew.
TEST_F(MonthTest, ANewPlayerGetsOnAndComesBackToTheSameSave) {
    const Month::Plan plan{.manner = {.levels = 3}, .seed = 7};
    EXPECT_EQ(Month(plan).PlayDay().level, "1-1-7");

    Month again(plan);
    const Diary::Day& day = again.PlayDay();
    EXPECT_EQ(day.date.Text("yyyy-MM-dd"), "2026-05-05");
    // A plan with levels = 3 comes to six levels in a day, which also fits the first day's end at
    // 1-1-7.
    EXPECT_EQ(day.levels, 6);
    EXPECT_EQ(again.GetBooks().Bookings("daily gift"), 1);
}

TEST_F(MonthTest, TheBooksFindWhatNobodyBooked) {
    using Item = Reward::Item;
    // Each case pairs a part of the message that Check must throw with a change that goes past the
    // bookings. Lives set to 4 while the books expect 5 must read "5 of lives, the save holds 4".
    const std::pair<const char*, void (*)(GUserData&)> cases[] = {
        {"50 of diamonds, the save holds 51", [](GUserData& save) { save.AddConfigValueIntP1(GUserData::Key::S_钻石, 1); }},
        {"5 of lives, the save holds 4", [](GUserData& save) { save.SetCurrentThewValue(4); }},
        {"0 of 109123, the save holds 1", [](GUserData& save) { save.AddItemCount(Item::糖果, 1); }},
        {"60 of 109140, the save holds 70", [](GUserData& save) { save.AddIthewTime(10, false); }},
        {"0 of 109150", [](GUserData& save) { save.AddItemBuf(Item::积分翻倍_秒, 10); }},
        {"0 of 109201, the save holds 10", [](GUserData& save) { save.AddItemBuf(Item::超级炊具限时, 10); }},
    };
    StartOnCopyOf(Files::DataFolder());
    Frame::For(1);
    for (auto [found, cheat] : cases) {
        // An hour lets the timed goods of the case before run out. Without it the unlimited lives
        // would add up, and the fourth case couldn't count on 60.
        Time::Pass(3600);
        // New books for each case, because the save keeps the earlier cheats and they must not be
        // found a second time.
        Books books;
        books.Open();
        books.Listen();
        Booking::Give("test", {.items = {{Reward::UnlimitedLives, 2}}});
        // The gift of 2 is two minutes: 120 seconds less these 60 leaves 60, and the fourth cheat
        // adds 10, hence "60 of 109140, the save holds 70".
        Time::Pass(60);
        // The books must balance before the cheat, or the error below could have another cause.
        EXPECT_NO_THROW(books.Check());
        cheat(GUserData::Instance());
        try {
            books.Check();
            // Reached only when Check didn't throw.
            ADD_FAILURE() << "they balanced: " << found;
        } catch (const std::exception& error) { EXPECT_NE(std::string(error.what()).find(found), std::string::npos) << error.what(); }
    }
}

// Popups that open by themselves are closed, and their time isn't counted.
void ExpectCookingAfterThreeTapsAndTenSeconds() {
    // A restart makes the count begin at the opening of the game, with whatever the test has
    // played before.
    Restart::Quit();
    Restart::Start({});
    SMainStart::Open().Forget();
    Finger finger;
    int taps = 0;
    float seconds = 0;
    // The 60 seconds only bound the wait for a fight that never starts; the limit under test is
    // the 10 below.
    for (; Ym_FightManager::Instance().FightState() != Ym_FightState::Start && seconds < 60; Frame::Step()) {
        // Ym_Popup_Level lies on the way to the fight, so it is neither closed nor left out of the
        // time.
        const bool popup = YmUIDialogManager::IsAnyDialogShow() && !YmUIDialogManager::GetDialog<Ym_Popup_Level>();
        seconds += popup ? 0 : Time::Delta();
        if (finger.Busy()) continue;
        finger.Look();
        const GameMapScene* map = GameMapScene::Instance();
        const MapLevel* next = map && map->CurrentWorldConfig() ? map->CurrentWorldConfig()->FindBlueLevel() : nullptr;
        const Node* level = next ? map->GetMapLevelItemByLv(next->level)->GetNode()->Find("touchNode") : nullptr;
        // The way is looked up anew because its nodes appear one after another. taps picks the one
        // whose turn it is, and the null at index 3 keeps way[taps] in range while the fight loads
        // after the third tap.
        const Node* way[] = {finger.Find("btn_play/btn_play"), level, finger.Find("BtnGroup/btn_play"), nullptr};
        if (popup) finger.PressBack();
        else taps += finger.Tap(way[taps]);
    }
    EXPECT_EQ(taps, 3);
    EXPECT_LT(seconds, 10);
}

TEST_F(MonthTest, CookingIsThreeTapsAway) {
    Month({.manner = {.levels = 3}, .seed = 7}).PlayDay();
    ExpectCookingAfterThreeTapsAndTenSeconds();
}

// A Friday late in the third kitchen, with all that is on.
TEST_F(MonthTest, ASpendersBusyDay) {
    // The jump needs frames to get through the boot moments, so they are stepped here until it is
    // done. Month is made only afterwards and thus starts from the new place.
    auto jump = Go([]() -> Task<> {
        co_await BootMoment::PassAll();
        co_await MapDataManager::Instance().JumpToLevle("1_3_32_0", {});
    });
    while (!jump.Done()) Frame::Step();

    Month month(
        {.manner = {.skill = BotSkill::Find("good"), .levels = 3, .sceneLevels = 1, .spender = true}, .firstDay = DateTime(2027, 3, 12)});
    const Diary::Day& day = month.PlayDay();
    EXPECT_EQ(day.levels, 6);
    // On failure the day's own line is printed, to show which events were joined.
    EXPECT_GE(day.joined.size(), 12u) << day.Line();
    EXPECT_GE(month.GetBooks().Bookings("purchase"), 1);
}

// Needs no game: the diary is filled in by hand, first within the promises, then just beyond them.
TEST(PromisesTest, TellWhatADiaryBreaks) {
    Diary diary;
    diary.m_Days.resize(5);
    for (Diary::Day& day : diary.m_Days)
        day.level = "2-1-1", day.kitchen = 3, day.diamondsGained = 40, day.levels = 16, day.wins = 14, day.nearly = 1;
    diary.m_Kitchens[{1, 3}] = {.earned = 400, .upgrades = 380};
    diary.m_LongestQueue = 2;
    EXPECT_EQ(BrokenPromises(diary, "average"), std::vector<std::string>());
    EXPECT_EQ(BrokenPromises(diary, "new"), std::vector<std::string>());

    // Eight things go wrong here and below, one for each expected line: level, diamonds, lives,
    // wins, a lack of coins, too many coins, upgrades and the queue. Upgrades of 380 against 400
    // earned were still accepted; 381 are not.
    for (Diary::Day& day : diary.m_Days) day.level = "1-4-1", day.diamondsGained = 61, day.outOfLives = true, day.wins = 16;
    diary.m_Days[0].shortOfCoins = 1;
    diary.m_Days[0].coins = 25001;
    diary.m_Kitchens[{1, 3}].upgrades = 381;
    diary.m_LongestQueue = 3;
    EXPECT_EQ(BrokenPromises(diary, "average").size(), 8u);

    // Only level and wins change. The other bad values stay in the diary, which shows that the
    // slow player isn't held to them.
    for (Diary::Day& day : diary.m_Days) day.level = "2-1-1", day.wins = 9;
    EXPECT_EQ(BrokenPromises(diary, "slow"), std::vector<std::string>());
    // Three copies of the first day make eight days at one level, where five were still accepted.
    diary.m_Days.resize(8, diary.m_Days[0]);
    EXPECT_EQ(BrokenPromises(diary, "slow"), std::vector<std::string>{"it has been at 2-1-1 for a week"});
}

// ---------------------------------------------------------------- ./test --long

constexpr int DaysOfAMonth = 30;

void Play(Month& month, int days) {
    for (int day = 0; day < days; ++day) month.PlayDay();
}

// False both for an event that never came up and for one of which no round was finished.
bool WasFinished(const Diary& diary, const BotHabit& habit) {
    auto event = diary.m_Events.find(habit.row);
    return event != diary.m_Events.end() && event->second.Count(&Diary::Round::finished) > 0;
}

// A kind must follow the common prefix directly, so "tickets" isn't satisfied by a purchase of
// "savoraticket". One product of each kind is enough, while every paid habit must also have a
// finished round.
void ExpectOffersTaken(const Diary& diary) {
    for (auto* kind : {"diamonds", "bundle", "savoraticket", "piggybank", "starterpack", "newrestaurantspecial", "weekend", "endlessparty",
                       "tickets", "special", "holidayoffer", "holidaydiamodpack"}) {
        auto isOfKind = [&](const std::string& product) { return product.starts_with(std::string("com.pomelune.") + kind); };
        EXPECT_TRUE(std::ranges::any_of(diary.m_Products, isOfKind)) << kind << " was never bought";
    }
    for (const BotHabit& habit : BotHabit::All())
        if (habit.paid) EXPECT_TRUE(WasFinished(diary, habit)) << habit.row << " was never finished";
}

using Player = std::tuple<std::string, int, bool>; // skill, seed, spends

class EachPlayer : public MonthTest, public testing::WithParamInterface<Player> {};

// Each seed has its own month: the fourth crosses the end of summer time, the fifth New Year.
TEST_P(EachPlayer, GetsThroughAMonth) {
    // Seeds count from 1, hence seed - 1. Thirty days from 2026-10-12 end on 11-10, and from
    // 2027-12-13 on 2028-01-11.
    const DateTime mondays[] = {{2026, 5, 4}, {2027, 3, 1}, {2028, 2, 7}, {2026, 10, 12}, {2027, 12, 13}};
    const auto& [skill, seed, spends] = GetParam();
    Month month({.manner = {.skill = BotSkill::Find(skill), .spender = spends}, .seed = seed, .firstDay = mondays[seed - 1]});
    Play(month, DaysOfAMonth);
    if (skill == "good" && spends) ExpectOffersTaken(month.GetDiary());
    // The promises are checked only for players who don't pay.
    if (spends) return;
    for (const std::string& broken : BrokenPromises(month.GetDiary(), skill)) ADD_FAILURE() << broken;
    if (skill != "average") return;
    // This asks the running game, not the diary, so it must come after the month has been played.
    EXPECT_TRUE(MapDataManager::Instance().IsAllWorldComplete()) << "all levels, without paying";
    EXPECT_EQ(month.GetBooks().Bookings("purchase") + month.GetBooks().Bookings("level continued"), 0);
}

// GoogleTest accepts only letters, digits and underscores here, and each name must be unique:
// "slow_free_1", "slow_spender_1".
std::string NameOf(const testing::TestParamInfo<Player>& player) {
    const auto& [skill, seed, spends] = player.param;
    return fmt::format("{}_{}_{}", skill, spends ? "spender" : "free", seed);
}
// Four skills, five seeds (Range leaves out the 6) and both kinds of purse make 40 months.
INSTANTIATE_TEST_SUITE_P(Long, EachPlayer,
                         testing::Combine(testing::Values("slow", "new", "average", "good"), testing::Range(1, 6), testing::Bool()),
                         NameOf);

using LongMonthTest = MonthTest;

// Of goods or of a video.
bool IsOffer(const PopupDataConfig& row) { return std::set{102, 103, 104, 106}.contains(int(row.PopupType_enum)); }

// Two months, for both seasons.
TEST_F(LongMonthTest, AtTwiceThePaceTheGoodPlayerMeetsEverythingAndReachesEveryTop) {
    // Sixty days from 1 March reach 29 April.
    Month month({.manner = {.skill = BotSkill::Find("good"), .levels = 16, .sceneLevels = 4}, .firstDay = DateTime(2027, 3, 1)});
    Play(month, 2 * DaysOfAMonth);
    // Each available popup with a priority of at least 1 must have come up. Without a habit it
    // must be an offer, with an unpaid habit it must have been finished, and for a paid one coming
    // up is enough here.
    for (PopupDataConfig& row : PopupManager::Instance().PopupDataConfigs()) {
        if (row.priority < 1 || !row.IsProductInAvailableChannel()) continue;
        SCOPED_TRACE(row.resourceName);
        EXPECT_TRUE(month.GetDiary().m_Events.contains(row.resourceName)) << "it never came up";
        auto habit = std::ranges::find(BotHabit::All(), row.resourceName, &BotHabit::row);
        if (habit == BotHabit::All().end()) EXPECT_TRUE(IsOffer(row)) << "an event needs a habit";
        else if (!habit->paid) EXPECT_TRUE(WasFinished(month.GetDiary(), *habit)) << "it was never finished";
    }
}

// From the third Tuesday on, the whole game is open to the player.
TEST_F(LongMonthTest, AGameThatIsNeverClosedKeepsItsPromisesAndPilesNothingUp) {
    // Counts the bytes that malloc has handed out, from its arenas and from mmap. Memory that was
    // freed but kept by the allocator doesn't count as growth.
    auto megabytes = [] { return double(mallinfo2().uordblks + mallinfo2().hblkhd) / (1 << 20); };
    Month month({.seed = 7, .restarts = false});
    // Counted from a Monday, days 1, 8 and 15 are Mondays, so the sixteenth is the third Tuesday.
    // The first reading waits for it, since events that open later would look like a leak; the
    // other 14 days complete the month.
    Play(month, 16);
    const double third = megabytes();
    Play(month, 14);
    EXPECT_LT(megabytes() - third, 1) << "two weeks add to the save and the diary alone";
    for (const std::string& broken : BrokenPromises(month.GetDiary(), "average")) ADD_FAILURE() << broken;
}

// Six days of play come first, so that the restart meets more popups and events than after a
// single day.
TEST_F(LongMonthTest, CookingIsThreeTapsAwayWithAllThatIsOn) {
    Month month({.seed = 7});
    Play(month, 6);
    ExpectCookingAfterThreeTapsAndTenSeconds();
}

} // namespace

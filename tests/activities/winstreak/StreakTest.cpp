/*
 * Checks the three win streaks, cake, ice cream and festival: how results move the standing, when
 * gifts fall due, and that each gift is paid once. The data managers count wins and claim gifts,
 * while the entries open the pages that show them. Many tests let days pass while a page, a bar or
 * a reward is still busy, because a run may end in the middle of any of these. Others kill the
 * game along a win or a claim and look at what each save holds.
 */
#include "activities/winstreak/pages/WinStreakIceCreamPopup.h"
#include "check/Check.h"
#include "economy/bar/CurrencyBar.h"
#include "economy/calendar/ActivityStatusManager.h"
#include "economy/calendar/PopupManager.h"
#include "economy/rewards/CommonRewardDialog.h"
#include "levelflow/LevelPopups.h"
#include "levelflow/results/Ym_FightHelper.h"
#include "ui/dialogs/GlobalEventInterrupter.h"
#include "userdata/saves/KilledSaves.h"

namespace {

using Standing = WinStreakDataManager::Standing;
constexpr StreakType Cake = StreakType::叠蛋糕, IceCream = StreakType::冰激凌挑战, Festival = StreakType::音乐节;

// It is Monday, the cake's last day.
class StreakTest : public LevelPopups, public KilledSaves {
protected:
    WinStreakDataManager cake{Cake}, iceCream{IceCream}, festival{Festival};

    StreakTest() {
        PopupManager::Instance().m_Admits = [](const PopupDataConfig& row) { return row.resourceName.starts_with("WinStreak"); };
        PopupManager::Instance().TurnRounds();
        for (const StreakKind& kind : StreakKind::All()) Save().GetDataBase()->WriteBool(kind.rulesKey, false);
        EXPECT_TRUE(Row(cake).IsAvailable());
    }

    static PopupDataConfig& Row(const WinStreakDataManager& streak) {
        return *PopupManager::Instance().GetPopupDataConfigByResourceName(streak.Kind().name);
    }
    static WinStreakEntry& Entry(const WinStreakDataManager& streak) { return *Row(streak).Entry().As<WinStreakEntry>(); }
    // Moves the clock by whole days, then runs two seconds of frames so that open pages can react
    // to it.
    static void DaysPass(int days) {
        Away(double(days * Stamps::Day));
        Frame::For(2);
    }
};

TEST_F(StreakTest, WhatAResultDoes) {
    // `due` is the number of gifts that are reached and not yet claimed after the result, whether
    // they were reached by this win or earlier.
    struct Case {
        StreakType type;
        Standing before;
        bool won;
        Standing after;
        int due;
    };
    // A win that fills a phase moves to the next: the cake's {1, 5} becomes {2, 0}. A loss keeps
    // the phase and sets the wins to 0; the cake and the festival keep the gifts already reached,
    // the ice cream doesn't. Values out of range are brought into it first, so {0, -4} counts as
    // {1, 0} and {9, 6} as {2, 6}. The festival's last standing, {4, 4}, stays where it is on a
    // win.
    const Case cases[] = {
        {Cake, {1, 0}, true, {1, 1}, 0},      {Cake, {1, 1}, true, {1, 2}, 1},     {Cake, {1, 5}, true, {2, 0}, 3},
        {Cake, {1, 3}, false, {1, 0}, 1},     {Cake, {2, 8}, false, {2, 0}, 4},    {Cake, {2, 10}, true, {2, 11}, 6},
        {Cake, {2, 11}, true, {2, 12}, 6},    {Cake, {0, -4}, true, {1, 1}, 0},    {Cake, {9, 6}, true, {2, 7}, 4},
        {IceCream, {1, 2}, true, {1, 3}, 2},  {IceCream, {1, 6}, true, {1, 7}, 3}, {IceCream, {1, 6}, false, {1, 0}, 0},
        {Festival, {0, 0}, true, {2, 0}, 1},  {Festival, {2, 0}, true, {2, 1}, 1}, {Festival, {3, 2}, true, {4, 0}, 3},
        {Festival, {3, 2}, false, {3, 0}, 2}, {Festival, {4, 3}, true, {4, 4}, 4}, {Festival, {4, 4}, true, {4, 4}, 4},
        {Festival, {4, 4}, false, {4, 0}, 4},
    };
    for (const Case& result : cases) {
        SCOPED_TRACE(fmt::format("{} at {}, {}", int(result.type), result.before.phase, result.before.wins));
        WinStreakDataManager streak(result.type);
        // Several cases share a kind, so each begins with a new run, and only then gets its
        // standing.
        streak.NewRun();
        streak.SetStanding(result.before);
        result.won ? streak.CountWin() : streak.Break();
        EXPECT_EQ(streak.Now(), result.after);
        EXPECT_EQ(std::ranges::count_if(streak.GetActivityData(), [&](auto* row) { return streak.isAwardAvailable(*row); }), result.due);
    }
}

TEST_F(StreakTest, AKillAfterAnyWriteOfAWinCountsItOnce) {
    cake.SetStanding({1, 5});
    OpenBlue();
    controller.FightData()->m_CurrentBasicCoin = 70;
    for (const Folder& killed : Kills([] { Ym_FightHelper::OnFightWin(); })) {
        StartWith(killed);
        // Coins and standing must change together: a save with coins has the sixth win, and one
        // without them has only five.
        EXPECT_EQ(cake.Now(), (Coins() ? Standing{2, 0} : Standing{1, 5}));
    }
    // The last of the killed saves is still loaded here, and it holds the whole win, paid once.
    EXPECT_EQ(Coins(), 70);
}

TEST_F(StreakTest, AKillAfterAnyWriteOfTheLastGiftPaysItOnceAndEndsTheRun) {
    cake.SetStanding({2, 11});
    // At {2, 11} six gifts are due. Five are claimed in advance, so the kills below hit the claim
    // that also ends the run.
    for (int gift = 0; gift < 5; ++gift) cake.Claim(*cake.Due(), Row(cake));
    const auto kills = Kills([&] { cake.Claim(*cake.Due(), Row(cake)); });
    // Makes sure that the claim was cut at more than five points, as an empty list would pass
    // unnoticed.
    ASSERT_GT(kills.size(), 5u);
    for (const Folder& killed : kills) {
        StartWith(killed);
        // The last gift is worth 20 diamonds: either it is still due and there are 55, or it is
        // claimed, there are 75, and the run is finished.
        EXPECT_EQ(Diamonds(), cake.Due() ? 55 : 75);
        EXPECT_EQ(Row(cake).IsActivityFinished(), !cake.Due());
    }
}

TEST_F(StreakTest, AWinAfterANewRunHasBegunIsItsFirst) {
    cake.SetStanding({2, 4});
    OpenBlue();
    Time::Pass(5 * Stamps::Day);
    PopupManager::Instance().TurnRounds(); // the level has ended
    Ym_FightHelper::OnFightWin();
    // The level was opened in the old run at {2, 4}, but its win counts for the new one and
    // doesn't make {2, 5}.
    EXPECT_EQ(cake.Now(), (Standing{1, 1}));
}

TEST_F(StreakTest, AGiftThatWasReachedBeforeALossOpensAfterIt) {
    cake.SetStanding({1, 2});
    cake.Break();
    Entry(cake).Show().Forget();
    ASSERT_TRUE(Comes("ym_reward_view(Clone)/btn"));
    EXPECT_EQ(Coins(), 100);
    // Two wins reach the same gift again, which has been claimed in this run.
    cake.CountWin(), cake.CountWin();
    EXPECT_FALSE(cake.Due()) << "it comes once";
}

TEST_F(StreakTest, AGiftThatWasNeverOpenedIsPaidAfterTheEndOrBeforeTheNextRun) {
    // After one day the run has ended and no other has begun; after seven the next one is already
    // available. The old gift has to be paid in both cases, and `paid` adds up over the two
    // rounds.
    for (int paid = 0; int daysAway : {1, 7}) {
        SCOPED_TRACE(daysAway);
        while (!Row(cake).IsAvailable()) DaysPass(1);
        cake.SetStanding({1, 2});
        DaysPass(daysAway);
        EXPECT_EQ(Row(cake).IsAvailable(), daysAway > 1);
        Task<> settled = ActivityStatusManager::CheckActivityStatus();
        ASSERT_TRUE(Comes("Bg/btn_get"));
        Press("Bg/btn_get");
        EXPECT_TRUE(Until([&] { return settled.Done(); }));
        // A second check finishes at once, as nothing is left to pay.
        EXPECT_TRUE(ActivityStatusManager::CheckActivityStatus().Done());
        EXPECT_EQ(Coins(), paid += 100);
    }
}

TEST_F(StreakTest, TheTimeRunsOutWhileTheBarMoves) {
    DaysPass(4);
    ASSERT_TRUE(Row(festival).IsAvailable());
    festival.CountWin();
    Task<> through = Entry(festival).Show();
    // Input is blocked while the bar moves. The day passes at that very moment, and the page must
    // close, lift the block and finish its task.
    ASSERT_TRUE(Until(Blocked));
    DaysPass(1);
    EXPECT_FALSE(Seen("btn_play"));
    EXPECT_FALSE(Blocked());
    EXPECT_TRUE(through.Done());
}

TEST_F(StreakTest, TheBackKeyLeavesThePageOpenBehindAGift) {
    cake.SetStanding({1, 4});
    Entry(cake).Show().Forget();
    // The coins are booked before the box appears, so this is the moment between the two, when the
    // back key must not close the page.
    ASSERT_TRUE(Until([] { return Coins() == 100; }));
    YmInputController::DispatchEscapePressedEvent(); // its box is still being loaded
    ASSERT_TRUE(Comes("ym_reward_view(Clone)/btn"));
    Press("ym_reward_view(Clone)/btn");
    EXPECT_TRUE(Until([&] { return !cake.Due(); })) << "the second gift follows";
}

TEST_F(StreakTest, APageThatEndsBelowARewardGivesTheBarBack) {
    const std::pair<const char*, std::function<void()>> rewards[] = {
        {"ym_reward_view(Clone)/btn", [] { YmGiftBoxRewardView::ShowReward({}, *Booking::Give("test", {.coins = 1})).Forget(); }},
        {"Bg/btn_get", [] { CommonRewardDialog::ShowReward(*Booking::Give("test", {.coins = 1})).Forget(); }},
    };
    for (auto& [get, show] : rewards) {
        SCOPED_TRACE(get);
        while (!Row(cake).IsAvailable()) DaysPass(1);
        CurrencyBar::Instance()->Show(CurrencyType::ALL);
        Entry(cake).Show().Forget();
        ASSERT_TRUE(Comes("btn_play"));
        show();
        ASSERT_TRUE(Comes(get));
        while (Row(cake).IsAvailable()) DaysPass(1);
        Press(get);
        Frame::For(5);
        EXPECT_EQ(CurrencyBar::Instance()->CurrentDisplayType(), CurrencyType::ALL);
    }
}

TEST_F(StreakTest, AGiftThatIsBookedOutlivesItsPage) {
    cake.SetStanding({1, 2});
    Task<> through = Entry(cake).Show();
    ASSERT_TRUE(Until([] { return Coins() == 100; }));
    DaysPass(1);
    EXPECT_FALSE(Seen("btn_play"));
    ASSERT_TRUE(Comes("ym_reward_view(Clone)/btn"));
    // The page is gone, but its task lasts until the gift box has been shown and pressed. The
    // coins stay at 100, so the box doesn't pay them a second time.
    EXPECT_FALSE(through.Done());
    Press("ym_reward_view(Clone)/btn");
    EXPECT_TRUE(Until([&] { return through.Done(); }));
    EXPECT_EQ(Coins(), 100);
}

TEST_F(StreakTest, TheIceCreamsCardCanBeCollectedByHand) {
    DaysPass(1);
    ASSERT_TRUE(Row(iceCream).IsAvailable());
    iceCream.SetStanding({.wins = 1});
    Entry(iceCream).Show().Forget();
    ASSERT_TRUE(Comes("btn_play"));
    auto& page = *YmUIDialogManager::GetDialog<WinStreakIceCreamPopup>();
    Task<> collecting = page.CheckAwardStatus();
    // The 15 seconds are booked as soon as collecting starts, before the card's flight has ended,
    // so closing the page can't lose them.
    EXPECT_EQ(Save().GetItemBufSeconds(Item::超级炊具限时), 15);
    page.OnClose();
    ASSERT_TRUE(Until([&] { return collecting.Done(); }));
    EXPECT_TRUE(Seen("btn_play")) << "it stays while they fly";
    EXPECT_FALSE(Blocked());
    EXPECT_FALSE(iceCream.Due());
}

TEST_F(StreakTest, FiftyTagsLeaveNothingBehind) {
    auto components = [&](int popups) {
        while (popups--) {
            Ym_Popup_Level::Show(OnMap(2, 25)).Forget();
            EXPECT_TRUE(Comes("activities/WinStreakCake"));
            YmUIDialogManager::OnCloseAllDialog();
        }
        Frame::For(1);
        return Scene::FindAll<Component>(Search::All).size();
    };
    // One popup sets the measure, so what stays loaded after the first doesn't count as left
    // behind.
    const auto atFirst = components(1);
    EXPECT_EQ(components(50), atFirst);
}

TEST(StreakCheck, FindsRowsThatDontFit) {
    Check check;
    const std::string table = "Assets/Kitchen/CD/Assets/WinStreakConfig.asset";
    std::string rows = *check.Text(table);
    // Both replacements keep the length of the text. If the table no longer held these values,
    // find would return npos and replace would throw, so the test can't pass on an unchanged
    // table.
    rows.replace(rows.find(R"("level": 7)"), 10, R"("level": 5)");
    rows.replace(rows.find("103005"), 6, "103009");
    check.Put(table, rows);
    check.Run([&] { return check.Faults().size() >= 2; });
    ASSERT_EQ(check.Faults().size(), 2u);
    EXPECT_EQ(check.Faults()[0].text, "it would count as reached with the row before");
    EXPECT_EQ(check.Faults()[1].text, "its last three digits name no gift box");
}

} // namespace

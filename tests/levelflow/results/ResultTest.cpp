/*
 * Checks what the end of a level pays, reports and shows, and that each of these happens once even
 * when the disk, a video, a popup's template or the player's tapping gets in the way. Tests end a
 * level with Win or Lose, look at the balances at once, then let frames pass to see popup and top
 * bar catch up. The rewards are booked apart from the popup, so the two are checked separately.
 */
#include "economy/calendar/PopupManager.h"
#include "ExpectError.h"
#include "levelflow/LevelPopups.h"
#include "levelflow/results/Ym_Popup_Lose.h"
#include "levelflow/results/Ym_Popup_Win.h"
#include "levelflow/SceneChange.h"
#include "levelflow/SpoiltTemplate.h"
#include "userdata/saves/KilledSaves.h"

namespace {

using ResultTest = LevelPopups;

TEST_F(ResultTest, WhatAWinPaysIsThereBeforeItsPopup) {
    struct Case {
        const char* what;
        int level;
        LevelType type;
        bool onMap, doubled;
        int basic, combos, coins, diamonds, stars;
    };
    // Coins are basic plus combos, doubled by the item: (120 + 30) * 2 = 300. A negative combo
    // takes nothing away, so 100 and -10 pay 100. The order matters, as the second case builds on
    // the star won in the first.
    const Case cases[] = {
        {"the second star", 7, LevelType::MainLine, true, false, 120, 30, 150, 1, 2},
        {"the third, with double income", 7, LevelType::MainLine, true, true, 120, 30, 300, 2, 3},
        {"pink", 7, LevelType::Pink, true, false, 100, -10, 100, 0, 3},
        {"without a place on the map", 8, LevelType::MainLine, false, false, 70, 0, 70, 0, 1},
    };
    for (int wins = 0; const Case& win : cases) {
        SCOPED_TRACE(win.what);
        LevelStart start = LevelOnMap(OnMap(1, win.level), {.type = win.type});
        // Without its place on the map a win pays coins but neither a star nor diamonds.
        if (!win.onMap) start.mapLevel = nullptr;
        if (win.doubled) start.items = {int(Item::双倍收入)};
        Open(start);
        Balances before = Balances::Now();
        Win(win.basic, win.combos);
        EXPECT_EQ(Coins() - before.coins, win.coins);
        EXPECT_EQ(Diamonds() - before.diamonds, win.diamonds);
        EXPECT_EQ(OnMap(1, win.level).GetCurrentStarNum(), win.stars);
        EXPECT_EQ(Lives::Left(), 5);
        EXPECT_EQ(Reported("levelresult"), ++wins);
        // The balance already has the coins, while the top bar holds them back for the animation.
        EXPECT_EQ(BarHolds::Shown().coins, before.coins) << "until they land";
        Frame::For(5);
        EXPECT_EQ(Reads("txt_number"), std::to_string(win.coins));
    }
}

TEST_F(ResultTest, AWinOnAFullDiskIsSavedOnceWhenThereIsRoomAgain) {
    Open(7);
    const Balances before = Balances::Now();
    ExpectError("No space left on device");
    // Every write is refused during the win only. The reward must not appear in the balance while
    // it can't be saved.
    s_BeforeWrite = [] { return false; };
    Win(120, 30);
    s_BeforeWrite = {};
    EXPECT_EQ(Coins(), before.coins);
    Frame::For(5);
    // Leaving the level must not book the win a second time once the delayed save has gone
    // through.
    controller.OnQuitFight(Ym_FightResultState::Win);
    Frame::For(2);
    EXPECT_EQ(Coins() - before.coins, 150);
    EXPECT_EQ(OnMap(1, 7).GetCurrentStarNum(), 2);
    EXPECT_EQ(Lives::Left(), 5);
}

TEST_F(ResultTest, TheJarAndTheEventsShareAWin) {
    FakeEvents& events = FakeEvents::Install();
    events.awards = {{.rewardType = Ym_RewardType::黄金券积分, .count = 15, .ShowDoubleAni = true}};
    // The jar gains 30 from 299 but only 14 from 300, and stops at 450: from 445 it gets 5, and
    // when full its number isn't shown.
    for (auto [level, before, after] : {std::array{5, 299, 329}, {6, 300, 314}, {7, 445, 450}, {8, 450, 450}}) {
        FakeJar::Install().diamonds = before;
        Open(level);
        Win(100, 0);
        EXPECT_EQ(FakeJar::Install().diamonds, after);
        Frame::For(1);
        EXPECT_TRUE(Seen("btn_continue") && Seen("award1/ani")) << "they don't wait for the jar";
        Frame::For(4);
        EXPECT_EQ(Reads("pop/normal/Text"), before == 450 ? "not seen" : std::to_string(after));
        // The event's award of 15 is shown doubled.
        EXPECT_EQ(Reads("award2/ani/text"), "30");
    }
}

TEST_F(ResultTest, TheCellsOfManyEventsStayOnThePanel) {
    FakeEvents::Install().awards.assign(6, {.rewardType = Ym_RewardType::黄金券积分, .count = 15, .ShowDoubleAni = true});
    Open(7);
    Win(100, 0);
    Frame::For(3);
    ASSERT_TRUE(Seen("btn_continue")) << "within three seconds";
    // The middle of the right edge in world coordinates, so nodes with different parents can be
    // compared.
    auto rightEdge = [](Node* node) { return node->ToWorld({node->Size().x / 2, 0}).x; };
    EXPECT_LT(rightEdge(Seen("award7")), rightEdge(Seen("award7")->Parent()->Parent()));
}

TEST_F(ResultTest, NobodyIsLeftAloneInALevelThatIsOver) {
    Open(7);
    Lose();
    // The lost level has no way on without its popup, so it returns each time it is closed, yet
    // the result is reported once.
    for (int again = 0; again < 2; ++again) {
        YmUIDialogManager::OnCloseAllDialog();
        EXPECT_TRUE(Comes("btn_retry"));
    }
    EXPECT_EQ(Reported("levelresult"), 1);

    Open(7);
    Win(100, 0);
    // The win popup waits for the player however long it takes; closing it by force leads to the
    // map, with the coins paid once.
    Frame::For(20);
    ASSERT_TRUE(Seen("btn_continue"));
    YmUIDialogManager::OnCloseAllDialog();
    EXPECT_TRUE(Comes("touchNode")) << "the map is back";
    EXPECT_EQ(Coins(), 100);
}

// A minute passes with each frame until the popup shows. Were a second result queued in that time,
// a dialog would still be there after closing the first.
TEST_F(ResultTest, TimeAwayWhileTheResultLoadsBringsNoSecondOne) {
    Open(7);
    controller.OnTriggerLose();
    while (!YmUIDialogManager::IsAnyDialogShow()) Time::Pass(60), Frame::Step();
    Frame::For(1);
    YmUIDialogManager::CloseDialog<Ym_Popup_Lose>();
    EXPECT_FALSE(YmUIDialogManager::IsAnyDialogShow());
}

TEST_F(ResultTest, AResultCountsWithoutItsPopup) {
    ExpectError("未加载到弹窗资源");
    FakeEvents& events = FakeEvents::Install();
    // Both popups are spoilt before the level opens. The result must still be booked and the
    // player brought back to the map, with the top bar showing the coins although no animation
    // ran.
    SpoiltTemplate win(Ym_Popup_Win::Templates()[0]), lose(Ym_Popup_Lose::Templates()[0]);
    Open(7);
    Win(100, 0);
    EXPECT_TRUE(Comes("touchNode"));
    EXPECT_EQ(std::pair(Coins(), BarHolds::Shown().coins), std::pair(100, 100));
    Open(8);
    controller.OnTriggerLose();
    EXPECT_TRUE(Comes("touchNode"));
    EXPECT_EQ(events.heard, "start win leave start lose leave ");
}

TEST_F(ResultTest, TheBlueLevelStaysBlueUntilItIsLeft) {
    FakeEvents& events = FakeEvents::Install();
    Await(MapDataManager::Instance().JumpToLevle(MapPlace{1, 1, 7, 0}, {.back = true, .updateCurrentWorldInfo = true}));
    OnMap(1, 7).UnlockToStarGrade(0);
    Open(7);
    Win(100, 0);
    ASSERT_TRUE(Comes("btn_continue"));
    std::optional<UserFightResultData> result;
    // The result is copied at the moment of leaving. It must still say blue, although the win has
    // already ended that state on the map.
    Subscription left = controller.OnLeft.Add([&](Ym_FightResultState) {
        result = MapDataManager::Instance().CurrentUserFightResultData;
        EXPECT_TRUE(Seen("fight_ui/topbar")) << "until it is covered";
    });
    Node* button = Seen("btn_continue");
    // Calls the button directly, so the second tap arrives even if the button can no longer be
    // pressed. Still the level is left once.
    for (int tap = 0; tap < 2; ++tap) button->Get<YmUIButton>()->OnTouchedCallBack();
    ASSERT_TRUE(Until([&] { return result.has_value(); }));
    EXPECT_TRUE(result->success && result->isBlueLevel && !OnMap(1, 7).IsBlueLevel());
    EXPECT_EQ(events.heard, "start win leave ");
}

TEST_F(ResultTest, TheVideoPaysTheWinAgainAtOnceAndOnce) {
    FakeAdverts& adverts = FakeAdverts::Install();
    struct Holds final : LevelLessons { // the combo's count waits for it
        bool IsActive() override { return false; }
        bool CheckStart() override { return false; }
        Task<> ShowNewFood(const CF1&) override { co_return; }
        bool CheckRunOut(Enum_CF2_1_m) override { return false; }
        bool CheckBurnt(Ym_Food&) override { return false; }
        Task<> PointAtCustomer(Ym_Customer&) override { co_return; }
        Task<> PointAtFood(Enum_CF2_1_lc, Ym_Food&) override { co_return; }
        // Returning true claims the combo, and keeping the completion lets the test decide when
        // the count goes on.
        bool CheckCombo(Ym_Popup_Win&, Completion<bool> over) override { return ended = over, true; }
        Completion<bool> ended;
    } lesson;
    Open(7);
    Service<LevelLessons>::Set(&lesson);
    Win(120, 30);
    ASSERT_TRUE(Comes("btn_adDouble"));
    adverts.m_Watches = false;
    Press("btn_adDouble");
    Frame::For(1);
    adverts.m_Answers = false;
    Press("btn_adDouble");
    Frame::For(5.1f);
    // Neither the video that was left nor the one without an answer pays anything, and the button
    // is usable again after both.
    EXPECT_EQ(Coins(), 150);

    adverts.m_Watches = adverts.m_Answers = true;
    // Pressed twice, paid once: 150 + 150 = 300. The text stays at the basic 120 until the lesson
    // lets the combo count.
    Press("btn_adDouble"), Press("btn_adDouble");
    Frame::For(1);
    EXPECT_EQ(Coins(), 300);
    EXPECT_EQ(Reads("txt_number"), "120");
    EXPECT_TRUE(Seen("Bg/Combo") && !Seen("btn_adDouble"));
    lesson.ended.Set(true);
    Frame::For(3);
    EXPECT_EQ(Reads("txt_number"), "300");
    // The lesson lives on this test's stack, so the service must forget it before the test
    // returns.
    Service<LevelLessons>::Set(nullptr);
}

TEST_F(ResultTest, ARetryWaitsForItsInterstitialButNotForEver) {
    FakeAdverts& adverts = FakeAdverts::Install();
    FakeEvents& events = FakeEvents::Install();
    Open(7);
    Lose();
    adverts.m_Answers = false;
    Press("btn_retry"), Press("btn_retry");
    Frame::For(5.1f);
    // The advert doesn't answer, so of two presses one asks for it and no new level has started
    // after five seconds.
    EXPECT_EQ(std::pair(adverts.m_Interstitials, starts), std::pair(1, 1));
    adverts.m_Answers = true;
    Press("btn_retry"), Press("btn_retry");
    EXPECT_TRUE(Until([&] { return starts == 2 && !Service<SceneChange>::Get()->Covers(); }, 2.5f));
    // Two starts took two of the five lives; the repeated presses took none.
    EXPECT_EQ(Lives::Left(), 3);
    EXPECT_EQ(Reported("levelresult"), 1);
    EXPECT_EQ(events.heard, "start lose start ");
}

TEST_F(ResultTest, FiftyRoundsLeaveNothingBehind) {
    // Popups that open by themselves would disturb the node counts, so they are kept out.
    PopupManager::Instance().m_Admits = [](const PopupDataConfig& row) { return !row.needAutoPopup; };
    int nodes = 0;
    std::size_t held = 0;
    for (int round = 0; round < 50; ++round) {
        // Stars and lives are put back each round, so all fifty begin alike and none fails for
        // lack of a life.
        OnMap(1, 3).UnlockToStarGrade(1);
        Booking::Give("test", {.lives = 5});
        ShowStart(1, 3);
        Press("btn_play");
        ASSERT_TRUE(Runs());
        if (round % 2) Lose();
        else Win(100, 20), Frame::For(float(round % 5));
        controller.OnQuitFight(round % 2 ? Ym_FightResultState::Fail : Ym_FightResultState::Win);
        Frame::For(4);
        // By the fourth round both winning and losing have run twice, so what they load for good
        // is part of the baseline. The small margins below allow for nodes that come and go.
        if (round == 3) nodes = Scene::NodeCount(), held = Object::Held().size();
    }
    EXPECT_LE(Scene::NodeCount(), nodes + 20);
    EXPECT_LE(Object::Held().size(), held + 2);
}

} // namespace

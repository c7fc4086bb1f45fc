/*
 * Plays the popup before a level and the pause popup through simulated presses, then checks what
 * was spent: boosters in stock, lives, diamonds. A typical test fills the stock through Booking,
 * shows the start popup, presses nodes by their path and waits with Comes or Runs before it
 * checks, since the answers take some frames. Fakes for the store and the adverts are installed
 * before the popup is shown.
 */
#include "ExpectError.h"
#include "levelflow/boosters/Ym_FightUserData.h"
#include "levelflow/LevelPopups.h"
#include "levelflow/SceneChange.h"

namespace {

using StartTest = LevelPopups;

TEST_F(StartTest, TwoTapsStartOnceAndPayOnce) {
    Booking::Give("test", {.items = {{Item::超级炊具, 2}}});
    // Not awaited, so ShowStart comes on top of a request already under way. No dialog may be left
    // over at the end.
    Ym_Popup_Level::Show(OnMap(1, 7)).Forget();
    ShowStart(1, 7);
    Press("props1/normal");
    // The second press must change nothing: one start, the stock down from 2 to 1, and 4 of the 5
    // lives left.
    Press("btn_play"), Press("btn_play");
    ASSERT_TRUE(Runs());
    EXPECT_EQ(starts, 1);
    EXPECT_EQ(Save().GetItemCount(Item::超级炊具), 1);
    EXPECT_EQ(Lives::Left(), 4);
    EXPECT_FALSE(YmUIDialogManager::IsAnyDialogShow());
}

TEST_F(StartTest, WithoutALifeTheRefillsPlayStartsWithTheSameBoosters) {
    // Taking 5 lives leaves none, so the play button leads to an offer of lives instead of a
    // start.
    Booking::Give("test", {.items = {{Item::超级炊具, 1}}}, [] { Lives::Change(-5); });
    ShowStart(1, 7);
    Press("props1/normal"), Press("btn_play");
    ASSERT_TRUE(Comes("ad/btn_cost"));
    Press("ad/btn_cost");
    ASSERT_TRUE(Comes("btn/btn_play"));
    // Paying for the lives starts nothing by itself. The play button that comes after it does, and
    // the booster chosen before the offer must still be in use.
    EXPECT_EQ(starts, 0);
    Press("btn/btn_play");
    ASSERT_TRUE(Runs());
    EXPECT_TRUE(controller.FightData()->Items.IsUsingItem(Item::超级炊具));
}

TEST_F(StartTest, TheTipMovesToTheNextBoosterThatSuits) {
    Booking::Give("test", {.items = {{Item::超级炊具, 1}}});
    ShowStart(1, 13); // dishes, and nothing may burn
    EXPECT_TRUE(Seen("PropsRecomend/r1") && !Seen("PropsRecomend/r4"));
    Press("props1/normal");
    EXPECT_TRUE(!Seen("PropsRecomend/r1") && Seen("PropsRecomend/r4"));
    Press("LimitsGroup/limit");
    EXPECT_EQ(Reads("props_tip/tip/bubble/Text"), "Don't let any food burn.");
}

TEST_F(StartTest, ABoosterIsPaidOnceOrNotAtAll) {
    FakeStore& store = FakeStore::Install();
    ShowStart(1, 7);
    Press("props4/normal");
    ASSERT_TRUE(Comes("btn_buy3"));
    Press("btn_buy3"), Press("btn_buy");
    // Two different buy buttons were pressed, yet just one purchase may go through: 3 boosters,
    // with 5 diamonds left.
    EXPECT_EQ(std::pair(Diamonds(), Save().GetItemCount(Item::自动上菜)), std::pair(5, 3));
    ASSERT_TRUE(Comes("props4/normal/num_select"));
    Press("props3/normal");
    ASSERT_TRUE(Comes("btn_buy"));
    Press("btn_buy");
    // The second booster can't be paid: the diamonds stay at 5 and the shop opens once instead.
    EXPECT_EQ(std::pair(Diamonds(), store.m_ShopsOpened), std::pair(5, 1));
}

TEST_F(StartTest, ADrawnBoosterCountsThoughPlayComesDuringTheDraw) {
    FakeAdverts::Install();
    // Two unlimited boosters are already held, which leaves the draw a single outcome, so the test
    // can name it.
    Booking::Give("test", {.items = {{Item::超级炊具无限, 600}, {Item::立即烹饪无限, 600}}});
    ShowStart(1, 7);
    Press("btn_itemads/video");
    // After 0.7 s the card is on show and the draw still runs. Play must take the drawn booster
    // into the fight and leave none stored for the level.
    Frame::For(0.7f);
    EXPECT_TRUE(Seen("popup_itemads/card"));
    Press("btn_play");
    ASSERT_TRUE(Runs());
    EXPECT_EQ(controller.FightData()->Items.GetUsingItem(int(Item::自动上菜)), int(Item::自动上菜限时)) << "the only one that it lacked";
    EXPECT_TRUE(Ym_FightUserData::Instance().GetLevelBufItems(controller.Current()).empty());
}

TEST_F(StartTest, AVideoForABoosterThatIsLeftOrNeverAnswersGivesNothing) {
    FakeAdverts& adverts = FakeAdverts::Install();
    adverts.m_Watches = false;
    ShowStart(1, 7);
    Press("btn_itemads/video");
    Frame::For(1);
    adverts.m_Answers = false;
    Press("btn_itemads/video"), Press("btn_itemads/video");
    // One video from the first press and one from the next two: while a request is unanswered,
    // another press asks for nothing.
    EXPECT_EQ(adverts.m_Videos.size(), 2u);
    // The wait for an answer is given up within this time, so the next press asks for a third
    // video.
    Frame::For(5.1f);
    Press("btn_itemads/video");
    EXPECT_EQ(adverts.m_Videos.size(), 3u);
    EXPECT_TRUE(Ym_FightUserData::Instance().GetLevelBufItems(LevelOnMap(OnMap(1, 7))).empty());
}

TEST_F(StartTest, ALevelWithoutARowLeavesNoWaitingSign) {
    ExpectError("关卡配置错误");
    OnMap(1, 7).UnlockToStarGrade(3);
    Await(Ym_Popup_Level::Show(OnMap(1, 7)));
    Frame::For(1);
    EXPECT_FALSE(Seen("loading/blocker") || Seen("btn_play"));
}

TEST_F(StartTest, ALevelThatCantLoadCostsNothingAndLeadsBack) {
    ExpectError("数据失败1");
    Booking::Give("test", {.items = {{Item::超级炊具, 1}}});
    Await(controller.StartFight({.id = {1, 99, 5, 1}, .items = {int(Item::超级炊具)}}));
    ASSERT_TRUE(Comes("bg/content/Text"));
    EXPECT_EQ(Reads("bg/content/Text"), "This kitchen can't open right now. Please try again.");
    EXPECT_FALSE(Service<SceneChange>::Get()->Covers());
    EXPECT_TRUE(Seen("touchNode")) << "the map is back";
    // Lives and stock may be touched only once loading has succeeded: all 5 lives and the 1
    // booster are still there.
    EXPECT_EQ(std::pair(Lives::Left(), Save().GetItemCount(Item::超级炊具)), std::pair(5, 1));
}

TEST_F(StartTest, ThePauseTakesOnlyWhatIsNewFromTheStock) {
    // Three cases: 双倍收入 is in use from the start, 立即烹饪 is covered by its unlimited form, 自动上菜 has
    // stock alone. Hence 2, 2 and 1 are left, even after two presses on play.
    Booking::Give(
        "test",
        {.items = {{Item::双倍收入, 2}, {Item::双倍收入无限, 600}, {Item::立即烹饪, 2}, {Item::立即烹饪无限, 600}, {Item::自动上菜, 2}}});
    LevelStart start = LevelOnMap(OnMap(1, 7));
    start.items = {int(Item::双倍收入)};
    Open(start);
    PopupLevelFlow::Instance().ShowPause();
    ASSERT_TRUE(Comes("Bg/btn_play"));
    Press("props2/normal"), Press("props3/normal"), Press("props4/normal");
    Press("Bg/btn_play"), Press("Bg/btn_play");
    for (auto [item, left] : {std::pair{Item::双倍收入, 2}, {Item::立即烹饪, 2}, {Item::自动上菜, 1}}) {
        EXPECT_TRUE(controller.FightData()->Items.IsUsingItem(item)) << TextOf(item);
        EXPECT_EQ(Save().GetItemCount(item), left) << TextOf(item);
    }
}

} // namespace

/*
 * Plays an event with its own map scene from entry to result and checks what each outcome does to
 * the player's run. The fixture picks the dining car; its user level starts at 1, rises with each
 * point and falls back to 1 when a level is given up. Other cases look at the camera, the back
 * key, the icons and what twenty trips leave behind. The parameterized suite at the end lets a bot
 * play whole kitchens.
 */
#include "activities/scenes/InAScene.h"
#include "activities/scenes/map/EventMapScene.h"
#include "activities/scenes/popups/SceneWinPopup.h"
#include "config/kitchen/Ym_FightDataLoader.h"
#include "economy/lives/Lives.h"
#include "ExpectError.h"
#include "level/dev/LevelBot.h"
#include "levelflow/dev/LevelPlace.h"
#include "levelflow/PopupLevelFlow.h"

namespace {

class SceneEventTest : public InAScene {
protected:
    SceneEvent& event = Runs(LevelType::DiningCar);
};

TEST_F(SceneEventTest, AWinCountsOnceHoweverOftenItIsShownAndPaysNoCoins) {
    Enter(event);
    ASSERT_TRUE(Play());
    const int coins = Balances::Now().coins;
    // The level has earned 300 coins, so an unchanged balance shows that the event withholds them.
    controller.FightData()->m_CurrentBasicCoin = 300;
    controller.OnGMTriggerWin();
    Frame::For(5);
    YmUIDialogManager::OnCloseAllDialog();
    // The result is shown a second time here. The user level must stay at 2, one above the start.
    EXPECT_TRUE(Await(event.ShowResult(true, {})));
    Frame::For(3);
    EXPECT_TRUE(IsOpen<SceneWinPopup>());
    EXPECT_EQ(event.GetUserLevel(), 2);
    EXPECT_EQ(Balances::Now().coins, coins);
    EXPECT_EQ(Lives::Left(), Lives::Most());
}

TEST_F(SceneEventTest, GivingUpCostsTheRunAndALevelThatCannotLoadDoesNot) {
    event.AddScore(*event.Row(), 2);
    Enter(event);
    ASSERT_TRUE(Play());
    ExpectError("的数据失败");
    // The current level's start is reused with a kitchen that has no data. The expected error is
    // announced beforehand, since the load reports it at once.
    LevelStart missing = controller.Again({});
    missing.id.kitchen = 9;
    EXPECT_FALSE(Await(controller.StartFight(missing)));
    Frame::For(8);
    // The failed start must leave nothing that looks like a killed level. If it did, settling
    // would cost the run and the level would be 1 instead of 3.
    event.SettleKilledLevel();
    EXPECT_TRUE(Scene::Find<EventMapScene>());
    EXPECT_EQ(event.GetUserLevel(), 3);

    ASSERT_TRUE(Play());
    controller.OnQuitFight(Ym_FightResultState::Pause);
    EXPECT_EQ(event.GetUserLevel(), 1);
}

TEST_F(SceneEventTest, TheBackKeyLeavesNeitherGiftNorCompletionBehind) {
    event.AddScore(*event.Row(), 5);
    event.Enter();
    // The key is pressed in each of 180 frames, beginning right after Enter, so it also hits the
    // moments when dialogs are only just opening.
    for (int frame = 0; frame < 180; ++frame, Frame::Step()) YmInputController::DispatchEscapePressedEvent();
    EXPECT_TRUE(Scene::Find<EventMapScene>());
    EXPECT_TRUE(event.Row()->IsActivityFinished());
}

TEST_F(SceneEventTest, AGiftsIconsAreLoadedBeforeItsBubbleIsAskedFor) {
    const Reward::Item endlessBooster{109112}; // it shows the plain one's picture
    const char* icon = "Assets/Kitchen/KitchenFight/UI/Sprite/icon/109102.png";
    // The picture is released first, so if it is loaded afterwards, CacheResource has done it.
    Assets::Release(icon);
    CommonRewardTips::CacheResource({.items = {{endlessBooster, 60}}});
    Frame::For(0.1f);
    EXPECT_TRUE(Assets::Loaded<Picture>(icon));
}

TEST_F(SceneEventTest, ADevelopersLevelChangesNoRun) {
    event.AddScore(*event.Row(), 2);
    // Makes sure the level flow exists before the first level starts.
    PopupLevelFlow::Instance();
    for (bool won : {true, false}) {
        ASSERT_TRUE(Await(controller.StartFight(LevelPlace::Read("diningcar:1-2")->Start(4, 1))));
        Frame::For(6);
        if (won) controller.OnGMTriggerWin();
        else controller.OnTriggerLose();
        Frame::For(4);
        // Two points put the run at level 3. A counted win would make it 4 and a counted failure
        // would throw it back to 1.
        EXPECT_EQ(event.GetUserLevel(), 3);
    }
}

TEST_F(SceneEventTest, InAWindowLargerThanItsSceneryTheCameraRestsInTheMiddle) {
    Enter(event);
    auto& camera = *Scene::Find<EventCameraController>();
    // The middle of these bounds is x = (0 + 6) / 2 = 3 and y = (-1 + 3) / 2 = 1. Five frames in a
    // row are checked, so a camera that swings around the middle fails.
    camera.SetUpdateBoundsAction([](Box& box) { box = {{0, -1}, {6, 3}}; });
    camera.OnUpdateCameraBound(true);
    Frame::For(2);
    for (int frame = 0; frame < 5; ++frame, Frame::Step()) {
        EXPECT_NEAR(camera.GetNode()->WorldPosition().x, 3, 0.01);
        EXPECT_NEAR(camera.GetNode()->WorldPosition().y, 1, 0.01);
    }
}

TEST_F(SceneEventTest, TwentyTripsLeaveNothingBehind) {
    int nodes = 0;
    std::size_t held = 0;
    for (int trip = 0; trip < 20; ++trip) {
        // Fresh lives on each trip keep the given-up levels from using them up.
        Booking::Give("test", {.lives = 5});
        Enter(event);
        ASSERT_TRUE(Play());
        controller.OnQuitFight(Ym_FightResultState::Pause);
        Frame::For(6);
        Scene::Find<EventMapScene>()->OnReturnClicked();
        Frame::For(5);
        // The baseline is taken on the third trip, when things loaded once and kept are already
        // there. A single node lost on each of the 17 trips after it would exceed the allowance of
        // 5.
        if (trip == 2) nodes = Scene::NodeCount(), held = Object::Held().size();
    }
    EXPECT_LE(Scene::NodeCount(), nodes + 5);
    EXPECT_LE(Object::Held().size(), held + 2);
}

class LongEventKitchens : public InAScene, public testing::WithParamInterface<const char*> {};

TEST_P(LongEventKitchens, TheGoodPlayerWinsEveryLevel) {
    const LevelPlace place = *LevelPlace::Read(GetParam());
    std::optional<Ym_FightResultState> result;
    Subscription ended = controller.OnEnded.Add([&](Ym_FightResultState state) { result = state; });
    LevelBot player(*BotSkill::Find("good"));
    for (const CF2_1& row :
         Await(Ym_FightDataLoader::Instance().LoadKitchenData(place.id.world, place.id.kitchen, place.type))->m_CF2_1_Level->data) {
        // Without the reset, the last level's win would end the waiting loop at once and pass for
        // this level's result.
        result.reset();
        LevelStart start = place.Start(row.lv, row.s);
        // A fixed seed gives each run of the test the same level.
        start.seed = 1;
        ASSERT_TRUE(Await(controller.StartFight(start)));
        // The bot has 200 seconds. If the level hasn't ended by then, the result stays empty and
        // the comparison with a win fails.
        for (int i = 0; i < 200 && !result; ++i) Frame::For(1);
        EXPECT_EQ(result, Ym_FightResultState::Win) << "level " << row.lv;
    }
}
INSTANTIATE_TEST_SUITE_P(LongBorrowed, LongEventKitchens,
                         testing::Values("diningcar:1-1", "diningcar:1-2", "diningcar:1-3", "endless:1-2", "endless:1-4", "endless:2-1"));
INSTANTIATE_TEST_SUITE_P(LongDecks, LongEventKitchens, testing::Values("yacht:1", "yacht:2"));
INSTANTIATE_TEST_SUITE_P(Seasons, LongEventKitchens, testing::Values("season:1", "season:2"));

} // namespace

/*
 * Tests the run of steps that the map goes through when the player arrives: the last level's
 * result, keys, gifts, a lost life, lessons and the offer of the next level. A test puts the
 * player somewhere with Jump, leaves something to handle, opens the map and steps until the run is
 * over. What matters at the end is that touches are free again and that nothing handled is left to
 * be handled twice, even when a step fails or the scene goes away.
 */
#include "economy/dev/Fakes.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "ExpectError.h"
#include "foundation/saves/YmKVDataBase.h"
#include "level/control/LevelActivities.h"
#include "levelflow/start/Ym_Popup_Level.h"
#include "map/camera/SceneCameraController.h"
#include "map/dialogs/KitchenUnlockDialog.h"
#include "map/main/FoldedMenu.h"
#include "map/main/MapMainUI.h"
#include "map/OnTheMap.h"
#include "platform/phone/LocalPhone.h"
#include "ui/ScreenLessons.h"
#include "userdata/player/GUserData.h"
#include "userdata/update/YmUpdateCheck.h"

#include <nlohmann/json.hpp>

namespace {

class MainProcessTest : public OnTheMap {
protected:
    // Dereferences the map's UI, so a test that asks soon after a short Open checks for the
    // instance first.
    static bool Ended() { return !MapMainUI::Instance()->MainProcessRuns(); }
    // Gives up after 900 frames without a failure, so callers check the condition once more
    // themselves.
    static void Until(const std::function<bool()>& condition) {
        for (int frame = 0; frame < 900 && !condition(); ++frame) Frame::Step();
    }
};

TEST_F(MainProcessTest, OnlyAWonNewestLevelOffersTheNext) {
    struct Case {
        bool success, blue, offers;
    };
    // The offer needs both flags: a win without blue brings none, nor does blue without a win. In
    // all three cases the result must be used up and the touches free.
    for (auto [success, blue, offers] : {Case{true, true, true}, {true, false, false}, {false, true, false}}) {
        Jump({1, 1, 2, 0});
        Map().UpdateUserFightResultData(&Level(1, 1), success, false, blue);
        Open();
        EXPECT_EQ(IsOpen<Ym_Popup_Level>(), offers);
        EXPECT_FALSE(Map().CurrentUserFightResultData.has_value() || Blocked());
    }
}

TEST_F(MainProcessTest, PurchasesHaveOneChanceARunToBeRestored) {
    FakeStore& store = FakeStore::Install();
    Jump({1, 1, 2, 0});
    Map().UpdateUserFightResultData(&Level(1, 1), true, false, true); // the next level offers itself
    // The map is opened twice, yet the store may be asked to restore just once.
    Open(5), Open(5);
    EXPECT_EQ(store.m_Restores, 1);
}

// A visit with something to do in every step: a key, the comeback gift, a lost life, a lesson on the full box.
class FailingStepTest : public MainProcessTest, public testing::WithParamInterface<std::string>, ScreenLessons, LevelActivities {
protected:
    FailingStepTest() {
        Jump({1, 1, 3, 2});
        Store().UpdateCurrentKeyAnimationLevelRecord(3);
        GUserData::Instance().IncreaseTempThewCostValue();
        Map().UpdateUserFightResultData(&Level(1, 3), false, false, false);
        // The fixture is itself the lesson and activity service, so the run calls the overrides
        // below, and these can fail at a chosen step.
        Service<ScreenLessons>::Set(this), Service<LevelActivities>::Set(this);
    }
    static bool Fails(std::string_view how) { return GetParam() == how; }
    // Fails only at the moment that the parameter names, so that the other steps work as usual in
    // that test.
    static void Throw(std::string_view when) {
        if (Fails(when)) throw std::runtime_error("out of order");
    }

    void CountTask(int, int) override { Throw("key throws"); }
    // For the first box, Throw comes first and the comma then yields true; the other steps are due
    // without a chance to fail here.
    bool IsDue(int step) override { return step != FirstBox || (Throw("asking throws"), true); }
    Task<bool> Show(int step, std::vector<Ref<Node>>) override {
        Throw(step == FirstBox ? "lesson throws" : "heart throws");
        co_return true;
    }
    static constexpr int FirstBox = 120;
};

TEST_P(FailingStepTest, TheProcessEndsWithTheTouchesFree) {
    // Only the parameters that end in "throws" put an error in the log. The others take a node or
    // a dialog away and must pass without one.
    if (GetParam().ends_with("throws")) ExpectError("out of order");
    if (Fails("gift is closed")) GUserData::Instance().GetDataBase()->WriteString("KEY_LATEST_EXIT_TIME_KEY", "20260101_100000");
    if (Fails("version's gift is closed")) {
        // The same version is announced, noted as the one updated to and reported by the phone,
        // which together bring up the gift for updating.
        const nlohmann::json parameters{{"upgrade", R"({"googleplay": {"latestVersion": "9.1.0", "diamond": 50}})"}};
        YmUpdateCheck::Instance().CheckVersion(parameters.dump());
        YmUpdateCheck::Instance().SetUpdatedVersion("9.1.0");
        LocalPhone::Instance().Script("getVersionName", "9.1.0");
    }
    Open(0.1f);
    // Stops while the run is going on, so that what is destroyed next disappears under its hands.
    Until([] { return MapMainUI::Instance() && !Ended(); });
    if (Fails("buttons lose their animator")) MapMainUI::Instance()->GetNode()->Get<Animator>()->Destroy();
    if (Fails("bar is gone")) CurrencyBar::Instance()->GetNode()->Destroy();
    // Holds for both gifts, since "version's gift is closed" has the same ending.
    if (GetParam().ends_with("gift is closed")) {
        Until(YmUIDialogManager::IsAnyDialogShow);
        EXPECT_TRUE(YmUIDialogManager::IsAnyDialogShow());
        YmUIDialogManager::OnCloseAllDialog();
    }
    Until(Ended);
    EXPECT_TRUE(Ended() && !Blocked() && !Map().CurrentUserFightResultData);
    // The lost life has been settled as well, whichever step failed.
    EXPECT_EQ(GUserData::Instance().GetTempThewCostValue(), 0);
}
// The texts are compared word for word in Fails and by their endings in the test, so a change here
// has to be made there too.
INSTANTIATE_TEST_SUITE_P(Each, FailingStepTest,
                         testing::Values("buttons lose their animator", "key throws", "version's gift is closed", "gift is closed",
                                         "bar is gone", "heart throws", "asking throws", "lesson throws"));

TEST_F(MainProcessTest, ANewKitchenOpensAlsoWhenItsDialogIsTakenAway) {
    Jump({1, 1, 6, 2});
    World().GetLatestUnlockedStage()->SetAwardObtained(true);
    Open(0.1f);
    Until(IsOpen<KitchenUnlockDialog>);
    Frame::For(1);
    ASSERT_TRUE(IsOpen<KitchenUnlockDialog>());
    // Nobody has pressed the dialog's button, yet the kitchen must be unlocked and its first level
    // offered.
    YmUIDialogManager::OnCloseAllDialog();
    Until(IsOpen<Ym_Popup_Level>);
    Frame::For(5);
    EXPECT_FALSE(Ended()) << "the rest of the arrival waits until its first level's popup is closed";
    // Sends the key without stepping a frame; the Until below does the stepping.
    Back(0);
    Until(Ended);
    EXPECT_TRUE(Ended() && !Blocked() && World().GetKitchenCfg(2)->IsUnlocked());
}

TEST_F(MainProcessTest, LeavingTheMapEndsTheRun) {
    Jump({1, 1, 2, 0});
    GUserData::Instance().IncreaseTempThewCostValue();
    Open(0.1f);
    Until([] { return MapMainUI::Instance() && !Ended(); });
    // The scene is switched off in the midst of the run. The touches must be freed, while the lost
    // life stays noted for the next arrival.
    Scene::Find("SceneMain(Clone)")->SetActive(false);
    Frame::For(5);
    EXPECT_FALSE(Blocked());
    EXPECT_EQ(GUserData::Instance().GetTempThewCostValue(), 1);

    SceneLoader::Instance().LoadingMainScene().Forget();
    Frame::For(7);
    EXPECT_TRUE(Ended() && !Blocked());
    // The second arrival has settled the noted life, which leaves 4.
    EXPECT_EQ(GUserData::Instance().GetThew(), 4);
}

TEST_F(MainProcessTest, ANewDayLeavesTheMapToThePlayersHand) {
    Jump({1, 1, 2, 0});
    Open();
    auto camera = [] { return SceneCameraController::Instance()->GetNode()->WorldPosition().x; };
    auto drag = [](Touch::Phase phase, float x) {
        Input::SendTouch(0, phase, {x, 200});
        Frame::Step();
    };
    const float home = camera();
    drag(Touch::Phase::Began, 1200);
    for (float x = 1200; x > 800; x -= 20) drag(Touch::Phase::Moved, x);
    // Asked for in the midst of a drag, the new run has to wait: the finger goes on from 800 to
    // 400, and no run may start before it is lifted.
    MapMainUI::Instance()->RunAgain();
    for (float x = 800; x > 400; x -= 20) drag(Touch::Phase::Moved, x);
    EXPECT_TRUE(Ended());
    EXPECT_GT(camera(), home + 6);
    drag(Touch::Phase::Ended, 400);
    // Waits for the run to begin before waiting for its end; otherwise the second wait would be
    // over at once, as no run is going on yet.
    Until([] { return !Ended(); });
    EXPECT_FALSE(Ended());
    Until(Ended);
    EXPECT_TRUE(Ended());
    EXPECT_GT(camera(), home + 6) << "it has been taken home";
}

TEST_F(MainProcessTest, APageHidesTheButtonsAndBringsThemBack) {
    Open();
    MapMainUI& buttons = *MapMainUI::Instance();
    // The buttons are already there, so the task is done at once. After a hide it must last until
    // they are back.
    EXPECT_TRUE(buttons.ShowMainUI().Done());
    buttons.HideMainUI();
    Frame::For(1);
    const Task<> shown = buttons.ShowMainUI();
    EXPECT_FALSE(shown.Done());
    Frame::For(1);
    EXPECT_TRUE(shown.Done());
}

TEST_F(MainProcessTest, TheFoldedMenuReportsAndRemembersItsFold) {
    Open();
    FoldedMenu& menu = *Scene::Find<FoldedMenu>();
    std::string told;
    // Each report becomes a word such as "open1": the state, then the number of the event.
    menu.Delegate = [&](bool folded, FoldedMenu::FoldEvent event) { told += fmt::format("{}{} ", folded ? "fold" : "open", int(event)); };
    // Runs the action, gives it a second, and adds "bag" if the knapsack button is active at the
    // end, "-" if not.
    auto after = [&](auto action) {
        told.clear();
        action();
        Frame::For(1);
        return told + (menu.GetNode()->Find("btn_knapsack")->ActiveSelf() ? "bag" : "-");
    };

    // The menu starts out folded, so neither call has anything to report.
    EXPECT_EQ(after([&] { menu.Fold(), menu.Show(); }), "-");
    EXPECT_EQ(after([&] { menu.GetNode()->Find("btn_more")->Get<YmUIButton>()->SimTouched(); }), "open1 open2 open3 bag");
    // Hiding and showing report nothing, and the menu comes back open as it was. A later Fold from
    // code reports events 2 and 3, where the tap gave 1 as well.
    EXPECT_EQ(after([&] { menu.Hide(); }), "-");
    EXPECT_EQ(after([&] { menu.Show(); }), "bag");
    EXPECT_EQ(after([&] { menu.Fold(); }), "fold2 fold3 -");
}

} // namespace

/*
 * Sets a player's progress, opens the map on it and checks what the map shows, where the camera
 * goes and what is saved. Jump comes before Open, since the map takes its looks from the progress.
 * Taps set off flights, dialogs and unlocks that run on over frames, and Back clears the dialogs
 * so that the flow can go on. Many tests end by asking whether anything is still Blocked, because
 * a flow that stops halfway would leave the player unable to touch the map. World 2 is a small one
 * made of text.
 */
#include "app/scenes/SceneLoader.h"
#include "economy/booking/Booking.h"
#include "economy/calendar/PopupEntry.h"
#include "economy/calendar/PopupManager.h"
#include "economy/flights/YmIconAnimationHelper.h"
#include "economy/giftcodes/YmCDKeyManager.h"
#include "engine/files/PutAsset.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "ExpectError.h"
#include "levelflow/start/Ym_Popup_Level.h"
#include "map/camera/SceneCameraController.h"
#include "map/dialogs/KitchenUnlockDialog.h"
#include "map/dialogs/WorldChoosePage.h"
#include "map/OnTheMap.h"
#include "map/world/MapKitchenItem.h"
#include "map/world/MapLevelItem.h"
#include "map/world/MapStageGiftBox.h"
#include "platform/giftcodes/LocalGiftCodes.h"
#include "ui/ScreenLessons.h"
#include "userdata/saves/KilledSaves.h"

namespace {

// All that a world takes.
constexpr std::string_view smallWorld = R"(
<node name="small">
  <node> <SBackground/> <SpriteRenderer picture="Assets/Kitchen/UI_Pub/kit/white.png" size="2000 1100" sortingLayer="Scene"/> </node>
  <map-level name="level"/>
  <node> <MapRoad points="-4,0 0,1 4,0"/> <MapLevelContainer StartLevel="121" count="6" pattern="level"/> </node>
  <map-kitchen name="1" title="9310021" open="Assets/Kitchen/UI_Pub/kit/piggy.png" locked="Assets/Kitchen/UI_Pub/kit/lock.png"/>
  <node> <node name="1"> <MapKitchenUnlockPosition/> </node> </node>
  <map-boat name="new_world"/> <node name="lastStageGiftBoxPosition"/> <map-gift name="stageGift"/>
</node>)";

struct Teacher : ScreenLessons {
    std::set<int> due;
    std::string pointed; // "120 stageGift"
    Completion<bool> followed;

    bool IsDue(int step) override { return due.contains(step); }
    // Erasing the step makes it a lesson that is given once. The completion is renewed before it
    // is awaited, so the answer from an earlier lesson can't end this one; the lesson then stays
    // open until the test sets it.
    Task<bool> Show(int step, std::vector<Ref<Node>> targets) override {
        pointed = fmt::format("{} {}", step, targets.at(0)->Name());
        due.erase(step);
        followed = {};
        co_return co_await followed;
    }
};

class MapSceneTest : public OnTheMap {
protected:
    // Levels are counted through the whole world: kitchen 1 has six, so the first of kitchen 2 is
    // 7. The level must be on the map that is shown.
    static bool Shows(int level, std::string_view path = "") {
        return Shown().GetMapLevelItemByLv(level)->GetNode()->Find(path)->ActiveInTree();
    }
    static void PutSecondWorld() {
        const std::string key = "Assets/Kitchen/GameMap/world_2/Prefabs/world.prefab";
        Ref<Template> world = Template::Parse(smallWorld, key);
        Await(world->Prepare());
        // The small world is stored under the path of world 2's prefab, so entering that world
        // finds it there. Its levels count from 121, which makes 2-1-3 number 123.
        PutAsset(AssetClassOf<Template>(), key, world);
    }
};

TEST_F(MapSceneTest, LevelsLookAsTheirProgressAndEventsSay) {
    struct Events : MapEvents {
        bool Runs(Kind) override { return true; }
    } events;
    Jump({1, 1, 5, 0});
    // Only levels 1 and 2 get the third grade, so the pink one is among them. Which of the two is
    // left open: 3 - pink is the other one.
    Level(1, 1).UnlockToStarGrade(3), Level(1, 2).UnlockToStarGrade(3);
    Open();
    const int pink = World().GetPinkLevels().at(0)->level;
    EXPECT_TRUE(Shows(pink, "touchNode/icon/pink") && Shows(3 - pink, "touchNode/icon/normal") && Shows(3, "stars/level_2"));
    EXPECT_TRUE(Shows(5, "touchNode/icon/normal") && Shows(5, "touchNode/icon/glow") && Shows(5, "key"));
    EXPECT_TRUE(Shows(6, "touchNode/icon/gray"));
    EXPECT_FALSE(Shows(6, "key") || Shows(4, "key") || Shows(4, "activity_flag") || Shows(7));

    const std::string saved = Store().GetDataBase()->GetBytes();
    Service<MapEvents>::Set(&events);
    Shown().RefresMapScene(true);
    // The service must let go of events here, as it is a local of this test.
    Service<MapEvents>::Set(nullptr);
    EXPECT_TRUE(Shows(5, "touchNode/icon/blue") && Shows(4, "activity_flag"));
    // Drawing the events changes looks only; a refresh that wrote to the save would show up as
    // different bytes.
    EXPECT_EQ(Store().GetDataBase()->GetBytes(), saved);
}

TEST_F(MapSceneTest, AClosedKitchenSaysSoAndOpensWhenItsDayHasCome) {
    // A reference, so setting closed below changes the configuration that the map itself reads.
    MapKitchen& kitchen = *World().GetKitchenCfg(2);
    Jump({1, 1, 6, 2});
    kitchen.closed = 1;
    Open();
    Scene::FindAll<MapKitchenItem>().at(1)->OnKitchenBtnClicked();
    Frame::For(1);
    EXPECT_TRUE(YmUIDialogManager::GetDialog<KitchenUnlockDialog>()->Find("Bg/btn_ok")->ActiveInTree());
    Back(1);
    // The box can be taken while the next kitchen is closed. That must neither unlock the kitchen
    // nor leave a dialog or a block behind.
    Shown().StageGiftBox()->SimulatedTouch();
    Frame::For(4);
    Back(4);
    EXPECT_FALSE(kitchen.IsUnlocked() || Shows(7) || YmUIDialogManager::IsAnyDialogShow() || Blocked());

    kitchen.closed = 0;
    // The box is already gone, so nothing is tapped this time: opening the map has to notice by
    // itself that the kitchen can now be unlocked.
    Open();
    Frame::For(5);
    Back(3);
    EXPECT_TRUE(kitchen.IsUnlocked() && Shows(7) && IsOpen<Ym_Popup_Level>());
}

TEST_F(MapSceneTest, TheBoxFliesFromWhereItStood) {
    Jump({1, 1, 3, 2});
    Open(6);
    Node& box = *Shown().StageGiftBox()->GetNode();
    // Moves the view four units off the box, so that it doesn't stand in the middle, where a
    // flight from a fixed spot might pass by chance.
    Shown().AdjustCameraPosition(box.WorldPosition() + glm::vec3(4, 0, 0));
    Frame::For(2);
    // Has to be taken before the tap, while the box is still where the player sees it.
    const glm::vec2 stood = YmIconAnimationHelper::SeenAt(box);
    Shown().StageGiftBox()->SimulatedTouch();
    // Stops in the very frame in which the box is hidden, when the reward's own box has to be in
    // its place. The limit of 600 keeps a box that never hides from hanging the test.
    for (int frame = 0; frame < 600 && box.ActiveSelf(); ++frame) Frame::Step();
    EXPECT_LT(glm::distance(stood, glm::vec2(Scene::Find<YmGiftBoxRewardView>()->GetNode()->Find("gift_ani")->WorldPosition())), 0.8f);
}

TEST_F(MapSceneTest, AJumpEndsAGlide) {
    Jump({1, 2, 5, 0});
    Open();
    Shown().AdjustCameraPosition({0, 0});
    auto x = [] { return SceneCameraController::Instance()->GetNode()->WorldPosition().x; };
    const float start = x();
    SceneCameraController::Instance()->MoveToLocation(glm::vec2(start + 40, 0));
    Frame::For(0.3f);
    // Comes 0.3 seconds into the glide. If the glide weren't ended, it would carry the camera on
    // towards start + 40 during the next three seconds.
    Shown().AdjustCameraPosition({0, 0});
    Frame::For(3);
    EXPECT_NEAR(x(), start, 0.1f);
}

TEST_F(MapSceneTest, ABoxAndTheKitchenBehindItArePaidOnceWhereverTheyAreKilled) {
    World().GetKitchenCfg(2)->coin = 200;
    Jump({1, 1, 6, 2});
    auto playOn = [] {
        Shown().StageGiftBox()->SimulatedTouch();
        // Goes round at most three times, and stops as soon as the new kitchen's first level
        // shows, because the number of dialogs left depends on where the kill came.
        for (int step = 0; step < 3 && !Shows(7); ++step) Frame::For(5), Back(2);
    };
    Open();
    const auto kills = KilledSaves::Kills(playOn);
    ASSERT_GT(kills.size(), 10u);
    for (const auto& killed : kills) {
        KilledSaves::StartWith(killed);
        Open();
        // Plays the same steps again from the killed save. What was paid before the kill must not
        // be paid again, and what was not must follow.
        playOn();
        ASSERT_TRUE(Shows(7));
        // The 250 coins are 200 for the kitchen and 50 from the box. A second payment of either
        // would give 450 or 300.
        EXPECT_EQ(std::tuple(Balances::Now().coins, Map().GetLatestLevelString(), Map().GetLatestGloablLevel()),
                  std::tuple(250, "1_2_1_0", 7));
    }
}

TEST_F(MapSceneTest, PlayNextLeadsBackIntoTheLatestWorld) {
    PutSecondWorld();
    Jump({2, 1, 2, 0});
    // The plus signs turn the lambdas into plain function pointers; otherwise the two would have
    // different types and couldn't share a list.
    for (auto locate : {+[] { Shown().GoToNextLevel("ThewDialog"); }, +[] { Shown().LocateToFlagLevel(true, true); }}) {
        // Puts the player's view back into world 1 while the progress stays in world 2, so each
        // way has to travel before it can open the level.
        Map().SetCurrentMapWorldConfig(World(1));
        Open();
        locate();
        Frame::For(5);
        EXPECT_TRUE(Store().GetCurrentWorldId() == 2 && IsOpen<Ym_Popup_Level>() && !Blocked());
    }
}

TEST_F(MapSceneTest, ASecondWorldIsEnteredAndLeft) {
    PutSecondWorld();
    Jump({1, 2, 6, 2});
    World(2).Unlock();
    Open();
    Shown().GotoWorldWorld(2);
    Frame::For(9);
    ASSERT_TRUE(IsOpen<KitchenUnlockDialog>());
    Back(3);
    // Entering the new world moves the progress to its first level, though no level was played in
    // between.
    EXPECT_EQ(Map().GetLatestLevelString(), "2_1_1_0");
    // The small world lays out six levels, but only those up to 123 are shown at first.
    EXPECT_TRUE(Shows(121) && Shows(123) && !Shows(124));
    EXPECT_FALSE(YmUIDialogManager::IsAnyDialogShow() || Blocked());

    Shown().GotoWorldWorld(1);
    Frame::For(4);
    EXPECT_EQ(Store().GetCurrentWorldId(), 1);
    EXPECT_TRUE(Shows(12));
    EXPECT_EQ(Shown().GetMapLevelItemByLv(121), nullptr);
}

// A gift code with a place on the map, redeemed wherever the player is.
TEST_F(MapSceneTest, ACodeThatJumpsTakesNothing) {
    struct Case {
        MapPlace reached;
        // The world on the screen, which can be another one than that of the progress.
        int shown;
        const char* code;
        std::string latest;
        int stars; // of both worlds
        int shownThen;
        int open; // this level is on the map
    };
    // A place behind the player changes neither the progress nor the shown world, as in the fifth
    // row: the player has reached 2-1-2, looks at world 1 and stays there. At the same level more
    // stars count as ahead, so 1_1_3_2 replaces 1_1_3_0. The last number counts through the world:
    // 1-2-2 is 6 + 2 = 8.
    const Case cases[] = {
        {{1, 2, 5}, 1, "1_1_5", "1_2_5_0", 13, 1, 11},  // behind
        {{1, 1, 2}, 1, "1_2_2", "1_2_2_0", 9, 1, 8},    // ahead
        {{1, 1, 3}, 1, "1_1_3_2", "1_1_3_2", 4, 1, 3},  // more stars where the player is
        {{1, 1, 5}, 1, "2_1_2", "2_1_2_0", 17, 2, 122}, // another world
        {{2, 1, 2}, 1, "1_2_1", "2_1_2_0", 17, 1, 12},  // behind, in a world that is visited
        {{2, 1, 2}, 1, "2_1_3", "2_1_3_0", 18, 2, 123}, // ahead, from there
    };
    PutSecondWorld();
    for (int number = 0; const Case& test : cases) {
        SCOPED_TRACE(fmt::format("{} at {}-{}-{}", test.code, test.reached.world, test.reached.kitchen, test.reached.level));
        const std::string code = fmt::format("JUMP{}", ++number);
        const int diamonds = Balances::Now().diamonds;
        // Two rewards in one code, a place and five diamonds. The diamonds are due in every case,
        // even where the place is behind.
        LocalGiftCodes::Issue(code, {{5, test.code}, {3, "5"}});
        Jump(test.reached);
        Map().SetCurrentMapWorldConfig(World(test.shown));
        Open();
        YmCDKeyManager::Instance().VerifyCDKey(code);
        Frame::For(2);
        YmUIDialogManager::OnCloseAllDialog(); // the reward's
        Frame::For(6);
        EXPECT_EQ(Map().GetLatestLevelString(), test.latest);
        EXPECT_EQ(World(1).GetCurrentStarCount() + World(2).GetCurrentStarCount(), test.stars);
        EXPECT_EQ(Balances::Now().diamonds, diamonds + 5);
        EXPECT_EQ(Store().GetCurrentWorldId(), test.shownThen);
        EXPECT_TRUE(Shown().GetMapLevelItemByLv(test.open) && Shows(test.open));
        EXPECT_FALSE(Blocked());
    }
}

TEST_F(MapSceneTest, AWorldThatCantBeShownGivesWay) {
    // No such world can be shown, so opening the map has to fall back to world 1 and save that
    // choice as well.
    Store().SetCurrentWorldId(7);
    Open();
    EXPECT_EQ(Store().GetCurrentWorldId(), 1);

    ExpectError("地图资源不存在");
    // Gives the number 9 a configuration but no map. The trip then starts and fails at loading,
    // after which the old map must be back and the loader's cover gone.
    World(2).world_id = 9;
    Shown().GotoWorldWorld(9);
    Frame::For(4);
    EXPECT_TRUE(Shows(1));
    EXPECT_FALSE(Blocked() || SceneLoader::Instance().Covers());
}

TEST_F(MapSceneTest, AnEventTakesOverPlayNextAfterTheLastBox) {
    struct Event : PopupEntry {
        int entered = 0;
        bool Serves(std::string_view name) const override { return name == "Encore"; }
        bool LeadsToPlay(const PopupDataConfig&) const override { return true; }
        // Only counts and ends at once, so a second entry for the same tap would be seen as 2.
        Task<> Open(PopupDataConfig&, bool) override { co_return void(++entered); }
    };
    Event& event = PopupEntry::Add<Event>();
    Jump({1, 2, 6, 2});
    Open();
    PopupManager::Instance().AddRow({.id = 1, .resourceName = "Encore"});
    Service<PlayNext>::Get()->GoToNextLevel("ThewDialog");
    // The last box's coins are there at once, before a frame has run. The event still waits until
    // the reward's dialogs are closed, and is then entered once.
    EXPECT_EQ(Balances::Now().coins, 50);
    Frame::For(4);
    EXPECT_EQ(event.entered, 0);
    Back(4);
    EXPECT_EQ(event.entered, 1);
}

TEST_F(MapSceneTest, LessonsPointAtTheMapAndThenTapIt) {
    struct Case {
        MapPlace progress;
        int step;
        std::string pointed;
        std::function<bool()> followed;
    };
    // An empty name means that there is nothing to point at yet: the lesson is not offered and
    // ends by itself. The others name the step and the node, so "630 7" is step 630 at level 7.
    const Case cases[] = {
        {{1, 1, 3, 1}, 120, "", {}}, // a key is missing
        {{1, 1, 3, 2}, 120, "120 stageGift", [] { return World().GetStages()[0]->IsAwardObtained(); }},
        {{1, 2, 2, 0}, 630, "", {}},
        {{1, 2, 3, 0}, 630, "630 7", IsOpen<Ym_Popup_Level>},
        {{1, 2, 6, 2}, 910, "", {}}, // its last box is still there
        {{2, 1, 1, 0}, 910, "910 btn_map", IsOpen<WorldChoosePage>},
    };
    Teacher teacher;
    Service<ScreenLessons>::Set(&teacher);
    for (const Case& test : cases) {
        SCOPED_TRACE(fmt::format("lesson {} at level {}", test.step, test.progress.level));
        Jump(test.progress, true);
        Store().UpdatePinkLevelRecord(1, 2, "1_2_1");
        teacher.due.clear(); // or the main process would teach it
        Open();
        teacher.due = {test.step};
        ASSERT_EQ(Shown().ExistUserGuide(), !test.pointed.empty());
        Task<> lesson = Shown().ShowUserGuide();
        Frame::For(0.5f);
        if (test.followed) {
            EXPECT_EQ(teacher.pointed, test.pointed);
            // While the lesson points, the map must not have acted yet. Only the answer below
            // makes it do the tap itself: take the box, open the level or show the worlds.
            EXPECT_FALSE(lesson.Done() || Blocked() || test.followed());
            teacher.followed.Set(true);
            Frame::For(4);
            EXPECT_TRUE(test.followed());
            Back(4);
        }
        EXPECT_TRUE(lesson.Done());
    }
    // The teacher is a local, so the service must not keep it beyond this test.
    Service<ScreenLessons>::Set(nullptr);
}

} // namespace

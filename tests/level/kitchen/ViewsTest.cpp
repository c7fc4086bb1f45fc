/*
 * Checks the kitchen's pictures and touches against the level data behind them: which look is
 * chosen, when parts show, how taps, piles, rings and figures behave over time. Some tests build
 * small scenes from text with Make, others open a level and work its tools through the slots. Data
 * and view are often read side by side, since a change in a slot has to show in its node, and a
 * touch on the node has to reach the slot.
 */
#include "engine/draw/SpriteRenderer.h"
#include "engine/files/Files.h"
#include "engine/layout/Image.h"
#include "engine/scene/Template.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "level/control/Ym_FightMono.h"
#include "level/dev/Ym_FightTest.h"
#include "level/kitchen/LevelLook.h"
#include "level/kitchen/Ym_FightLvMono.h"
#include "level/kitchen/Ym_FightSceneParticle.h"
#include "level/kitchen/Ym_MonoDevice_Status_CookingAnimation1.h"
#include "level/kitchen/Ym_MonoFood.h"
#include "level/LevelGame.h"
#include "userdata/player/GUserData.h"
#include "userdata/player/GUserFightData.h"
#include "userdata/saves/YmSaveManager.h"

namespace {

class Views : public LevelGame {
protected:
    static Node* Make(std::string_view text) {
        Ref<Template> made = Template::Parse(text, "tests/views.prefab");
        // The template has to be prepared before it can be instantiated.
        Await(made->Prepare());
        return made->Instantiate();
    }
    static int Seen(const Node& node) {
        return int(std::ranges::count_if(node.Children(), [](auto& child) { return child->ActiveSelf(); }));
    }
};

TEST_F(Views, TheBestLookIsFoundByItsName) {
    Open(1, 1);
    Ym_FightDataManager& level = Level();
    // These two levels show up again in the names that are looked for below: 4050_2 and 3020_3.
    level.SetFoodLvById(4050, 2);
    level.SetDeviceLvById(3020, 3);
    auto* kitchen = Make(R"(<node> <Ym_FightLvMono WorldId="1" KitchenId="1"/>
        <node name="ListDevice"> <node name="7_1"/> <node name="7_2"/> <node name="7_0"/> </node>
        <node name="ListFood"> <node name="5_1"/> <node name="5_2_3"/> <node name="5_hot"/> <node name="5_1_4050_2"/> <node name="5_2_3020_3_2"/> <node name="5"/> </node>
    </node>)")
                        ->Get<Ym_FightLvMono>();
    kitchen->Init(level).Forget();
    // There is no 7_3, so the highest look that isn't above the level is taken, 7_2. 7_0 is kept
    // for the locked device.
    EXPECT_EQ(kitchen->GetDeviceByIdLv(7, 3)->Name(), "7_2");
    EXPECT_EQ(kitchen->GetDeviceUnlock(7)->Name(), "7_0");
    EXPECT_EQ(kitchen->GetFoodById(5)->Name(), "5");

    struct {
        int lv, stack;
        const char *ri, *ex, *look;
    } cases[] = {
        {2, 1, "", "", "5_1"},
        {2, 3, "", "", "5_2_3"}, // a pile of three has a look of its own
        {2, 1, "", "hot", "5_hot"},
        {1, 1, "4050_lv", "", "5_1_4050_2"},        // follows another food
        {2, 1, "3020_lv_cold", "", "5_2_3020_3_2"}, // or a device, step by step
        {2, 1, "4060_lv", "", "5_1"},               // which the level doesn't have
    };
    for (auto& one : cases) {
        CF4 food;
        food.id = 5, food.ri = one.ri;
        Node* look = kitchen->GetFoodByIdLv(5, one.lv, &food, one.stack, one.ex);
        EXPECT_EQ(look ? look->Name() : "", one.look) << one.ri << one.ex;
    }
}

TEST_F(Views, OnlyOneKitchensPicturesStayInMemory) {
    Open(1, 1);
    const std::string key = "Assets/Kitchen/KitchenFight_1_1/Room/sun.png";
    Ref<Picture> sun = Assets::Loaded<Picture>(key);
    Open(1, 2);
    // The second level lies in the same kitchen, so it must find the same picture and not load
    // another.
    EXPECT_EQ(Assets::Loaded<Picture>(key), sun);
    bool freed = false;
    // Hangs a callback on the picture that fires when it is destroyed, and gives up the test's own
    // reference in the same statement. If the test kept it, the picture could not be freed by
    // opening another kitchen.
    std::exchange(sun, nullptr)->Own(Subscription([&] { freed = true; }));
    Open(2, 2);
    EXPECT_TRUE(freed);
}

TEST_F(Views, PartsFollowTheLevelOfADevice) {
    Open(1, 1);
    Node* room = Make(R"(<node>
        <node name="always"> <SpriteRenderer/> <Ym_SpriteEnableWithDeviceLv DeviceId="3020" showLv0="true"/> </node>
        <node name="second"> <SpriteRenderer/> <Ym_SpriteEnableWithDeviceLv DeviceId="3020" showLv2="true"/> </node>
        <node name="first"> <SpriteRenderer/> <Ym_SpriteEnableWithDeviceLv DeviceId="3020" showLv1="true"/> </node>
    </node>)");
    // The device stands at level 1, so the part for level 2 is hidden. The renderers are switched,
    // not the nodes, and so the renderers are asked.
    std::string seen;
    for (auto& part : room->Children())
        if (part->Get<SpriteRenderer>()->Enabled()) seen += part->Name() + " ";
    EXPECT_EQ(seen, "always first ");
}

TEST_F(Views, QuickTapsThrowFoodAway) {
    Open(1, 1);
    auto setting = [](bool careful) { GUserData::Instance().SetConfigValueIntP1(GUserData::Key::S_误点模式, careful); };
    auto tap = [&](int times) { // on a golden pancake
        Ym_DeviceTool& slot = Slot(3020);
        // Cooks a new pancake if the last one was thrown away; 4.2 seconds are just enough for it
        // to turn golden.
        if (!slot.HaveFood()) {
            Slot(3040).OnTouchDown();
            Frame::For(4.2f);
        }
        Level().GetDeviceById(3030)->AddFood(4050, 2, false); // all plates are full: a tap can't move it
        auto* touch = slot.m_Food->m_FoodObject->GetNode()->FindIn<Ym_MonoFoodItemTouch>();
        // This touch belongs to the food and goes with it, so the loop has to stop as soon as the
        // slot is empty.
        for (int i = 0; i < times && slot.HaveFood(); ++i) touch->OnTouchDown(), touch->OnTouchUp(), Frame::Steps(3);
        Frame::For(0.5f);
        return slot.HaveFood();
    };
    for (bool careful : {false, true}) {
        // Without the careful setting two quick taps throw food away, with it three. Each time one
        // tap fewer is tried first and must leave the food.
        setting(careful);
        EXPECT_TRUE(tap(careful ? 2 : 1));
        EXPECT_FALSE(tap(careful ? 3 : 2));
    }

    Ym_DeviceTool& slot = Slot(3020); // and on the griddle beside it
    for (bool careful : {false, true}) {
        setting(careful);
        for (int needed = careful ? 3 : 2, taps = 1; taps <= needed; ++taps) {
            if (!slot.HaveFood()) {
                Slot(3040).OnTouchDown();
                Frame::For(4.2f);
            }
            // This touch belongs to the griddle and outlives the food, so it can be tapped without
            // looking at the slot.
            auto* touch = slot.m_ToolObject->Touch();
            for (int i = 0; i < taps; ++i) touch->OnTouchDown(), touch->OnTouchUp(), Frame::Steps(3);
            EXPECT_EQ(slot.HaveFood(), taps < needed) << careful << taps;
            // The pause ends the series. In careful mode one tap and then two are tried on the
            // same pancake; counted together they would make three and throw it away.
            Frame::For(0.5f);
        }
    }
}

TEST_F(Views, BoxesPileUpAndGoOneByOne) {
    YmSaveManager::StartGameServices();
    GUserFightData::Instance().SetUpgradeStar(1, 2, 80, 3); // a rack for six, in two piles
    Open(2, 3);
    Ym_Device& rack = *Level().GetDeviceById(3140);
    // Writes each slot as two digits, the count in the data and the count its picture shows, or -
    // when empty. "22 - " means two boxes in both and a free second slot.
    auto piles = [&] {
        Frame::Steps(3);
        std::string text;
        for (auto& slot : rack.m_ToolList)
            text += slot->m_Food ? fmt::format("{}{} ", slot->m_Food->StackCount(), slot->m_Food->m_FoodObject->StackCount) : "- ";
        return text;
    };
    rack.AddFood(4062, 2, false);
    EXPECT_EQ(piles(), "22 - ");
    rack.AddFood(4062, 1, false);
    EXPECT_EQ(piles(), "33 - ");
    // Six boxes in two piles make three for each, so the fourth box starts the second pile.
    rack.AddFood(4062, 1, false);
    EXPECT_EQ(piles(), "33 11 ");
    for (auto* left : {"22 11 ", "11 11 ", "- 11 "}) {
        // Takes one box off the first pile each time. The second pile must stay at 1, and the
        // emptied slot must not be refilled from it.
        rack.m_ToolList[0]->m_Food->TriggerServe();
        EXPECT_EQ(piles(), left);
    }
}

TEST_F(Views, WhatIsTappedSwellsAtOnceAndComesToRest) {
    Open(1, 1);
    Frame::For(1);
    Ym_DeviceTool& slot = Slot(3010);
    Node* cup = slot.m_ToolObject->Touch()->GetNode();
    slot.m_Food->m_FoodObject->GetNode()->FindIn<Ym_MonoFoodItemTouch>()->OnTouchDown(); // the coffee goes off, and its finger with it
    // No frame has passed since the touch, so the swelling has to begin within the call, although
    // the food and its touch are leaving.
    EXPECT_GT(cup->Scale().x, 1.05f);
    Frame::For(0.5f);
    // Compared exactly: the animation must end on 1 and not merely near it.
    EXPECT_EQ(cup->Scale().x, 1);
}

TEST_F(Views, OneRingShowsCookingThenTheDanger) {
    Open(1, 1);
    Ym_DeviceTool& slot = Slot(3020);
    Node* rings = controller.FightMono()->GetNode()->Find("fight_ui/ContainerProgressbar");
    auto ring = [&]() -> Node* {
        Node* found = nullptr;
        for (auto& one : rings->Children()) // over the griddle
            if (one && one->ActiveSelf() && one->WorldPosition().y < -1.5f) found = one.Get();
        return found;
    };
    // Needs a visible ring, so the tests make sure of one before they ask for its fill.
    auto fill = [&] { return ring()->Find("BarImage")->Get<Image>()->m_FillAmount; };
    EXPECT_FALSE(ring());
    Slot(3040).OnTouchDown();
    Frame::For(2);
    ASSERT_TRUE(ring());
    // Two of the four seconds of cooking have passed.
    EXPECT_NEAR(fill(), 0.5f, 0.02f);
    Frame::For(2.1f); // golden; it burns 14 s later
    Frame::For(14 * 0.6f);
    ASSERT_TRUE(ring());
    // The same ring starts again from empty for the burning. The 0.1 seconds since the pancake
    // turned golden add less than 0.01, well within the tolerance.
    EXPECT_NEAR(fill(), 0.6f, 0.02f);
    EXPECT_FALSE(ring()->Find("Fire")->ActiveSelf());
    // From 0.6 to 0.65 of the time the fire appears, so the warning begins somewhere between the
    // two.
    Frame::For(14 * 0.05f);
    EXPECT_TRUE(ring()->Find("Fire")->ActiveSelf());
    // That makes 1.05 of the burning time: the food is now 4040, and there is nothing left to
    // show.
    Frame::For(14 * 0.4f);
    EXPECT_EQ(slot.GetFoodId(), 4040);
    EXPECT_FALSE(ring());
}

TEST_F(Views, AFigurePoursFromSlotToSlot) {
    Open(1, 1);
    Node* home = Make(R"(<node at="0 3"> <node name="cook"> <Ym_MonoDevice_Status_CookingAnimation1/> </node> </node>)");
    auto* cook = home->Find("cook")->Get<Ym_MonoDevice_Status_CookingAnimation1>();
    auto at = [&](const Node* place) {
        return glm::distance(glm::vec2(cook->GetNode()->WorldPosition()), glm::vec2(place->WorldPosition())) < 0.01f;
    };
    Slot(3040).OnTouchDown();
    Slot(3040).OnTouchDown();
    Node *first = Slot(3020, 0).m_ToolObject->GetNode(), *second = Slot(3020, 1).m_ToolObject->GetNode();
    // A tool that is already waiting isn't queued twice, so the figure visits two slots and not
    // three.
    for (int i : {0, 1, 0}) cook->AddTargetTool(*Slot(3020, i).m_ToolObject); // the third is already in the queue
    EXPECT_TRUE(cook->EnableAnimation());
    Frame::For(0.8f);
    EXPECT_TRUE(at(first));
    Frame::For(1.2f); // it stays for three quarters of a second, as another one waits
    EXPECT_TRUE(at(second));
    Frame::For(1.5f);
    EXPECT_TRUE(at(second)) << "until it is done";
    // Five seconds have passed since the batter was poured, and it cooks for four. The last slot
    // is finished, so the figure goes home and has nothing left to do.
    Frame::For(1.5f);
    EXPECT_TRUE(at(home));
    EXPECT_FALSE(cook->EnableAnimation());
}

TEST_F(Views, AutomaticRunsTouchNoFileButTheirOwn) {
    auto& config = YmGameConfigManager::Instance().m_YmCGameCFG; // loads what was baked, which lies below this folder
    auto before = std::filesystem::current_path();
    // The relative paths below start from here. The folder belongs to the whole process, so it is
    // put back at the end for the tests that follow.
    std::filesystem::current_path(Files::DataFolder());
    auto keep = [](const char* file) {
        return Ym_FightTest::SaveFileSync(file, "1-1-1") && Ym_FightTest::ReadStringFromFileSync(file) == "1-1-1";
    };
    EXPECT_FALSE(keep("Test/UD/levels.csv")) << "only developers have them";
    // This switch alone makes the same path, refused a moment ago, work.
    config.tm = true;
    EXPECT_TRUE(keep("Test/UD/levels.csv"));
    // Even then a path has to begin with Test/ and must not climb out of it with two dots.
    for (auto* file : {"levels.csv", "Test/../levels.csv", "/tmp/Test/levels.csv", "../Test/levels.csv", ""})
        EXPECT_FALSE(keep(file)) << file;
    std::filesystem::current_path(before);
}

TEST_F(Views, ThingsAppearNowAndThen) {
    Node* sky = Make(R"(<node>
        <node name="gull" active="false"/> <node name="bee" active="false"/> <node name="left" at="-3 1"/>
        <node name="even"> <Ym_FightSceneParticle Prefab="gull" Duration="1.5" MinX="2" MaxX="4"/> </node>
        <node name="uneven"> <Ym_FightSceneParticleRandom RandomPrefab="gull bee" RandomLocation="left" StartDelay="0" Duration="0.5" IntervalMin="1" IntervalMax="2"/> </node>
    </node>)");
    Node *even = sky->Find("even"), *uneven = sky->Find("uneven");
    // The first one comes between 1.9 and 2.1 seconds, so nothing may be there yet.
    Frame::For(1.9f);
    EXPECT_EQ(even->ChildCount(), 0);
    Frame::For(0.2f);
    ASSERT_EQ(Seen(*even), 1);
    EXPECT_GE(even->Child(0)->Position().x, 2);
    Frame::For(1);
    // One that lasts 1.5 seconds is still visible when the next appears, so two are seen at once.
    EXPECT_EQ(Seen(*even), 2);
    Frame::For(60);
    // Counts hidden children too: those that have finished are kept and shown again, so a minute
    // adds none.
    EXPECT_EQ(even->ChildCount(), 2) << "the same two appear again and again";
    int most = 0;
    for (int i = 0; i < 600; ++i) {
        Frame::Step();
        // These last half a second and come at least one second apart, so two never overlap.
        // Hidden ones would count here as well, so a most of 1 means that finished ones are really
        // removed.
        most = std::max(most, uneven->ChildCount());
        if (uneven->ChildCount()) EXPECT_EQ(uneven->Child(0)->Position(), glm::vec3(-3, 1, 0));
    }
    EXPECT_EQ(most, 1) << "the others are gone for good";
}

} // namespace

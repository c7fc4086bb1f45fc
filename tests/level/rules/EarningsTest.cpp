/*
 * Checks what a served dish adds to the level's goal, its coins and its activities, what a few
 * hints show, and when new customers arrive. Most tests open a level, seat guests, put food on a
 * device and tap it, then let frames run before they read the level's counters. The waits matter:
 * orders need a moment to open, a simulated press acts later than its call, and arrivals are
 * checked just before and just after they are due.
 */
#include "engine/scene/Scene.h"
#include "level/control/Ym_FightMono.h"
#include "level/customers/Ym_MonoUIFood.h"
#include "level/display/YmUIFightUsePropTip.h"
#include "level/LevelGame.h"

// Who comes, and what their dishes earn.

namespace {
using Item = Enum_CD0_GConfig_data;
using Goal = Enum_CF2_1_t;

TEST_F(LevelGame, DishesAndCombosEarn) {
    struct Case {
        const char* what;
        Goal goal;
        Items items;
        int dishes;
        float pause; // from one to the next
        int reached, basic, combo;
    };
    // Bonuses begin with the third quick dish, so five pancakes earn 5 * 12 = 60 and 10 + 15 + 15
    // = 40 on top. Seven earn 84 and still 40, because the sixth and seventh alone are too few for
    // a new bonus. Double income changes only the progress of a coin goal, 2 * (60 + 40) = 200;
    // the basic and combo coins stay as they are.
    const Case cases[] = {
        // a pancake costs 12, the combos 10, 15 and 15
        {"coins", Goal::获得一定金币, {}, 2, 0.3f, 24, 24, 0},
        {"a combo of five", Goal::获得一定金币, {}, 5, 0.3f, 100, 60, 40},
        {"the sixth begins a new one", Goal::获得一定金币, {}, 7, 0.3f, 124, 84, 40},
        {"too slow for combos", Goal::获得一定金币, {}, 5, 2.4f, 60, 60, 0},
        {"double income counts twice for the goal", Goal::获得一定金币, {int(Item::双倍收入)}, 5, 0.3f, 200, 60, 40},
        {"dishes", Goal::上一定的菜品, {}, 5, 0.3f, 5, 60, 40},
        {"double income needs coins", Goal::上一定的菜品, {int(Item::双倍收入)}, 5, 0.3f, 5, 60, 40},
        {"a like for an order well served", Goal::获得一定点赞, {}, 3, 0.3f, 1, 18, 10},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(c.what);
        // A goal of 1000 lies above every total in the table, so no case reaches it halfway.
        OpenQuiet(1, 5, c.items, [&](CF2_1& row) { row.t_enum = c.goal, row.t1_Real = 1000; });
        // Place 1 has the least patience and is served first, so three dishes complete its order
        // and bring the one like. Twelve pancakes are wanted in all, enough for the longest case
        // with seven.
        for (int place : {1, 2, 3, 4}) Guest(place, place == 1 ? 24 : 40, {4050, 4050, 4050});
        Frame::For(0.6f);
        for (int i = 0; i < c.dishes; ++i) {
            Put(3030, {4050});
            EXPECT_TRUE(Tap(3030));
            Frame::For(c.pause);
        }
        Frame::For(1);
        EXPECT_EQ(Level().m_CurrentTargetValue, c.reached);
        EXPECT_EQ(Level().m_CurrentTargetValueDelay, c.reached);
        EXPECT_EQ(Level().m_CurrentBasicCoin, c.basic);
        EXPECT_EQ(Level().m_CurrentCoinCombo, c.combo);
    }
}

TEST_F(LevelGame, ActivitiesCollectDishesAndCandies) {
    OpenQuiet(1, 5);
    constexpr Ym_FightActType 厨艺比拼{1}, 糖果{2};
    Level().ActDataList = {{.ActType = 厨艺比拼, .CountType = YmEnum_ActCollectType::盘子},
                           {.ActType = 糖果, .CountType = YmEnum_ActCollectType::糖果}};
    Guest(1, 40, {4050, 4050});
    Guest(2, 20, {4050, 4050}); // has waited too long to bring a candy
    Put(3030, {4050, 4050});
    Frame::For(0.6f);
    // Taps alternate between the two slots and a new pancake follows each, so all four orders are
    // filled. Every dish counts for the first activity, but a candy comes once from a guest and
    // here only from the patient one.
    for (int i = 0; i < 4; ++i) {
        Tap(3030, i % 2);
        Frame::For(0.5f);
        Put(3030, {4050});
    }
    EXPECT_EQ(Level().GetActDataCount(厨艺比拼), 4);
    EXPECT_EQ(Level().GetActDataCount(糖果), 1);
}

TEST_F(LevelGame, ALessonsTouchActsAfterItsPress) {
    OpenQuiet(1, 5);
    Ym_Customer& guest = Guest(1, 40, {4050});
    Put(3030, {4050});
    Frame::For(0.6f);
    // The call returns before the press takes effect, so the order is still open on the next line.
    Slot(3030).m_ToolObject->Touch()->SimTouchDown();
    EXPECT_TRUE(guest.HasRequestFood());
    Frame::For(0.1f);
    EXPECT_FALSE(guest.HasRequestFood());
}

class TappedThing final : public Ym_FightTouchGameObject {
    COMPONENT(TappedThing)
public:
    int taps = 0;
    void OnTouched() override { ++taps; }
};

TEST_F(LevelGame, ALessonsTapActsOnceAfterItsPress) {
    auto* thing = Node::New("thing")->Add<TappedThing>();
    thing->SimTouch();
    EXPECT_EQ(thing->taps, 0);
    Frame::For(1);
    EXPECT_EQ(thing->taps, 1);
    EXPECT_EQ(thing->GetNode()->Scale().x, 1);
}

TEST_F(LevelGame, DevelopersCanSeeADishsPrice) {
    OpenQuiet(1, 5);
    Guest(1, 40, {4050});
    Frame::For(1);
    auto* dish = Scene::Find<Ym_MonoUIFood>();
    ASSERT_TRUE(dish);
    Node& price = *dish->GetNode()->Find("TextPrice");
    for (bool shown : {true, false}) {
        // DebugInfo applies the switch, so it has to be set first. Hiding the price leaves its
        // text alone, which is why the text can still be compared after the loop.
        controller.ShowFoodPrice = shown;
        dish->DebugInfo(Tables(1).GetFoodCfgById(4050));
        EXPECT_EQ(price.ActiveSelf(), shown);
    }
    EXPECT_EQ(price.Get<Text>()->m_Text, "12");
}

TEST_F(LevelGame, AUsedItemShowsForThreeSeconds) {
    OpenQuiet(1, 5);
    YmUIFightUsePropTip::ShowItemUse(109132);
    Node& tip = *controller.FightMono()->GetNode()->Find("fight_ui/UsePropTip");
    Frame::For(2.9f);
    EXPECT_TRUE(tip.ActiveInTree());
    EXPECT_TRUE(tip.Find("icon")->Get<Image>()->m_Picture->Key().ends_with("109132.png"));
    Frame::For(0.2f);
    EXPECT_FALSE(tip.ActiveInTree());
}

TEST_F(LevelGame, CustomersComeOneAfterTheOther) {
    auto come = [&] { return Level().m_CurrentCreateCustomerCount; };
    // The first one after 2 s, others every 7 to 9 s.
    Open(1, 5, 1, {}, [](CF2_1& row) { row.id = 0, row.h11 = 2, row.h2 = 1, row.h12 = 0, row.m1_Real = 30; });
    // The first arrival falls between 2.9 and 3.2 s. The next checks stand at 9.9 s, which is 7 s
    // after the earliest moment, and at 12.3 s, just past the latest one, 3.2 + 9 = 12.2 s.
    Frame::For(2.9f);
    EXPECT_EQ(come(), 0);
    Frame::For(0.3f);
    EXPECT_EQ(come(), 1);
    Frame::For(6.7f);
    EXPECT_EQ(come(), 1);
    Frame::For(2.4f);
    EXPECT_EQ(come(), 2);

    Level().AllCustomerLeave();
    Frame::For(0.4f);
    EXPECT_EQ(come(), 2);
    Frame::For(0.2f);
    EXPECT_EQ(come(), 3) << "an empty shop calls the next one after half a second";

    // The last arrival already holds a place, and insert fails for it, so only the other places
    // get a guest.
    std::set<int> taken{Level().CustomerListInFight.back()->OrderPositionID};
    for (int place : {1, 2, 3, 4})
        if (taken.insert(place).second) Guest(place, 45, {4050});
    // Read after the places are filled, so it makes no difference whether those guests were
    // counted as arrivals.
    int before = come();
    Frame::For(20);
    EXPECT_EQ(come(), before) << "all places are taken";
}

TEST_F(LevelGame, QuickServingCallsTheNextOne) {
    for (bool quick : {true, false}) {
        SCOPED_TRACE(quick);
        Open(1, 5, 1, {}, [](CF2_1& row) { row.id = 0, row.h2 = 1, row.h12 = 2, row.m1_Real = 30; });
        Guest(1, 40, {4050});
        Guest(2, 45, {4010, 4010, 4010}); // so that the shop isn't empty
        // Only the first guest wants a pancake, so the tap completes that order and no other.
        Put(3030, {4050});
        // Both waits end within the guest's patience of 40. Only the order served after 3.5 s
        // brings somebody new in the 2.5 s that follow.
        Frame::For(quick ? 3.5f : 22.5f);
        int before = Level().m_CurrentCreateCustomerCount;
        EXPECT_TRUE(Tap(3030));
        Frame::For(2.5f);
        EXPECT_EQ(Level().m_CurrentCreateCustomerCount - before, quick ? 1 : 0);
    }
}

} // namespace

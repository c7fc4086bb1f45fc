/*
 * Follows foods through the kitchen: they cook on a device, burn if they are left there, move on
 * to a plate or a guest when tapped, and take toppings. A test opens a level, lays food with Put
 * or by tapping its source, lets time pass and compares the food ids in the slots. A tap changes
 * the slots before it returns, while cooking, patience and the opening of orders need frames, so
 * the order of taps and waits is part of what is tested.
 */
#include "level/LevelGame.h"

// What happens to foods on the devices, and where taps take them.

namespace {
using Item = Enum_CD0_GConfig_data;
using enum Ym_DeviceTool_Status;

TEST_F(LevelGame, FoodCooksAndBurns) {
    struct Case {
        const char* what;
        Items items;
        float seconds;
        int food;
        Ym_DeviceTool_Status status;
    };
    const int raw = 4020, golden = 4030, burnt = 4040, batter = 3040, griddle = 3020;
    // Cooking takes 4 s and burning another 6 s, so the checks sit just around 4 s and 10 s.
    // Cooking at once skips only the first span: the pancake is golden within 0.1 s and burnt by
    // 6.2 s. Super cookware keeps it golden even after 60 s.
    const Case cases[] = {
        {"on the heat", {}, 3.9f, raw, Cooking1},
        {"done after 4 s", {}, 4.1f, golden, Cooking2},
        {"left on the heat", {}, 9.9f, golden, Cooking2},
        {"burnt 6 s later", {}, 10.2f, burnt, Cooking2_Done},
        {"cooked at once", {int(Item::立即烹饪)}, 0.1f, golden, Cooking2},
        {"and burnt in its time", {int(Item::立即烹饪)}, 6.2f, burnt, Cooking2_Done},
        {"safe in super cookware", {int(Item::超级炊具)}, 60, golden, Cooking2},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(c.what);
        OpenQuiet(1, 5, c.items, [](CF2_1& row) { row.h1a = 5; });
        EXPECT_TRUE(Tap(batter));
        EXPECT_EQ(Slot(griddle).GetFoodId(), raw) << "it is there when the tap returns";
        Frame::For(c.seconds);
        EXPECT_EQ(Slot(griddle).GetFoodId(), c.food);
        EXPECT_EQ(Slot(griddle).Status, c.status);
        if (c.food != burnt) continue;
        // The reset turns burnt food back into golden food and starts its 6 s anew: still golden
        // after 5.9 s, burnt again after 6.2 s.
        Level().GetDeviceById(griddle)->RestAllFoodStatus(); // a continue
        Frame::For(5.9f);
        EXPECT_EQ(Slot(griddle).GetFoodId(), golden);
        Frame::For(0.3f);
        EXPECT_EQ(Slot(griddle).GetFoodId(), burnt);
    }
}

TEST_F(LevelGame, ATapInTwoHalvesEndsLikeAWholeOne) {
    const int golden = 4030, burnt = 4040, served = 4050, batter = 3040, griddle = 3020;
    OpenQuiet(1, 5, {}, [](CF2_1& row) { row.h1a = 5; });
    Ym_Device& plates = *Level().GetDeviceById(3030);
    const int places = plates.GetMaxStorageCount();
    // Despite its name this counts the free places: it equals the maximum while the plates are
    // empty and drops by one when a pancake lands.
    EXPECT_EQ(plates.GetStorageCount(), places);
    Tap(batter);
    EXPECT_TRUE(Slot(griddle).m_Food->CanCooking1());
    Frame::For(4.1f);
    bool lessonHeard = false;
    Slot(griddle).SetTouchActionOnce([&] { lessonHeard = true; });
    // The first half tells the listener but leaves the plates empty. Only the second half puts the
    // food down, as 4050 instead of 4030, and takes up a place. Code that splits a tap has to call
    // both, in this order.
    Slot(griddle).OnTouchDownWithFoodMoveAnimationStart();
    EXPECT_TRUE(lessonHeard);
    EXPECT_EQ(plates.GetFirstFoodId(), 0);
    EXPECT_TRUE(Slot(griddle).OnTouchDownWithFoodMoveAnimationCompleted());
    EXPECT_EQ(plates.GetFirstFoodId(), served);
    EXPECT_EQ(plates.GetStorageCount(), places - 1);
    EXPECT_EQ(std::ssize(plates.FindIdleTools()), places - 1);

    Frame::Steps(3);
    Tap(batter);
    Frame::For(10.2f);
    ASSERT_EQ(Slot(griddle).GetFoodId(), burnt);
    // Takes burnt food back to golden at once, without a frame in between.
    Slot(griddle).m_Food->ChangeFoodProgress1();
    EXPECT_EQ(Slot(griddle).GetFoodId(), golden);
}

TEST_F(LevelGame, TapsMoveFoodsOneStepOn) {
    using Places = std::vector<std::pair<int, std::vector<int>>>; // foods by device
    struct Case {
        const char* what;
        Places before;
        std::vector<int> taps; // on the first slot of these devices
        Places after;
    };
    const int grill = 3020, boards = 3030, patties = 3100, tomatoes = 3110, fryer = 3130, rack = 3140, lettuce = 3150, rolls = 3170;
    // Foods lists one id for each slot, with 0 for an empty one. In the case "in either order" the
    // first tomato makes 4047 of the first burger and the first lettuce makes 4049 of it; the
    // second lettuce finds that one complete and goes to the second burger, which the last tomato
    // finishes. A basket is emptied as soon as one box is free, even if there is room for only one
    // portion, and stays full if there is none.
    const Case cases[] = {
        {"raw food goes to the first free slot", {}, {patties, patties, patties}, {{grill, {4040, 4040}}}},
        {"and stays there until it is done", {}, {patties, grill}, {{grill, {4040, 0}}, {boards, {0, 0}}}},
        {"done food goes to its plate", {{grill, {4041}}}, {grill}, {{grill, {0, 0}}, {boards, {4045, 0}}}},
        {"each kind to its own", {{grill, {4071}}}, {grill}, {{boards, {0, 0}}, {rolls, {4072, 0}}}},
        {"or waits for a free one", {{grill, {4041}}, {boards, {4045, 4045}}}, {grill}, {{grill, {4041, 0}}, {boards, {4045, 4045}}}},
        {"a topping goes to the first that lacks it", {{boards, {4047, 4045}}}, {tomatoes}, {{boards, {4047, 4047}}}},
        {"in either order", {{boards, {4045, 4045}}}, {tomatoes, lettuce, lettuce, tomatoes}, {{boards, {4049, 4049}}}},
        {"without a burger nothing happens", {}, {tomatoes}, {{boards, {0, 0}}}},
        {"a basket fills two boxes", {{fryer, {4061}}}, {fryer}, {{fryer, {0}}, {rack, {4062, 4062}}}},
        {"as far as there is room", {{fryer, {4061}}, {rack, {4062}}}, {fryer}, {{fryer, {0}}, {rack, {4062, 4062}}}},
        {"and none without", {{fryer, {4061}}, {rack, {4062, 4062}}}, {fryer}, {{fryer, {4061}}}},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(c.what);
        OpenQuiet(2, 17);
        for (auto& [device, foods] : c.before)
            for (int food : foods) Put(device, {food});
        for (int device : c.taps) Tap(device);
        // Only the devices named in the case are compared; the others may hold anything.
        for (auto& [device, foods] : c.after) EXPECT_EQ(Foods(device), foods) << "on device " << device;
    }
}

TEST_F(LevelGame, FoodThatLeavesTakesNothingAnyMore) {
    OpenQuiet(2, 17);
    Put(3030, {4045, 4045});
    Guest(1, 40, {4045});
    Frame::For(0.6f);
    EXPECT_TRUE(Tap(3030));
    // The first burger has just been served and must not catch the topping, so the tomatoes go to
    // the second one and make it 4047.
    EXPECT_TRUE(Tap(3110)) << "tomatoes, in the same moment";
    EXPECT_EQ(Foods(3030), (std::vector{0, 4047}));
    Put(3140, {4062});
    // With the last burger gone, the box of 4062 is the only food laid out, and it takes no
    // lettuce.
    ThrowAway(3030, 1);
    EXPECT_FALSE(Tap(3150)) << "nor does what was thrown away";
}

TEST_F(LevelGame, TheLeastPatientIsServedFirst) {
    OpenQuiet(1, 5);
    Guest(1, 40, {4050});
    // All three guests want a pancake. This one has the least patience, 12 against 30 and 40, and
    // gets it although the others sit at different places and want nothing else.
    Ym_Customer& hurried = Guest(3, 12, {4010, 4050});
    Guest(4, 30, {4050});
    Put(3030, {4050});
    EXPECT_FALSE(Tap(3030)) << "the bubbles are still opening";
    Frame::For(0.6f);
    EXPECT_TRUE(Tap(3030));
    EXPECT_EQ(hurried.WaitFoodList(), std::vector{4010});
    // Read right after the tap, before the gain shows. After 0.3 s the value is higher although
    // waiting has gone on.
    float patience = hurried.m_Patience;
    Frame::For(0.3f);
    EXPECT_GT(hurried.m_Patience, patience) << "a dish gives some patience back";
}

TEST_F(LevelGame, NobodyGetsAngryOverADishInTheAir) {
    OpenQuiet(1, 5);
    Ym_Customer& customer = Guest(2, 1, {4050});
    Put(3030, {4050});
    while (customer.m_Patience > 0.02f) Frame::Step();
    // At most 0.02 of the patience is left, less than the dish needs to arrive. The tap has to
    // settle the order at once, or the guest would be counted as angry.
    EXPECT_TRUE(Tap(3030));
    Frame::For(1);
    EXPECT_EQ(Level().Figures.CustomerAngryCount, 0);
    EXPECT_EQ(Level().Figures.CustomerCount, 1);
}

TEST_F(LevelGame, LessonsCookWhileTheLevelIsHeld) {
    const int raw = 4020, golden = 4030, burnt = 4040, batter = 3040, griddle = 3020;
    OpenQuiet(1, 5);
    Frame::For(1);
    controller.OnGuideTriggerPause();
    // A simulated press puts batter on the griddle even while the level is held, but the pancake
    // stays raw for those 10 s, because cooking waits for the continue.
    Level().FindDeviceTool(batter)->OnSimTouchDown();
    Ref<Ym_Food> pancake = Level().FindFood(raw);
    ASSERT_TRUE(pancake);
    Frame::For(10);
    EXPECT_EQ(pancake->Id, raw);
    // At eight times the speed the 4 s of cooking take 0.5 s, so 0.6 s are enough.
    pancake->EnableGuideSpeed(8);
    controller.OnGuideTriggerContinue();
    Frame::For(0.6f);
    EXPECT_EQ(pancake->Id, golden);

    int taps = 0, slips = 0;
    pancake->SetTouchActionOnce([&] { ++taps; }, true);
    // The pancake lies in the first slot and the taps go to the second. The flag passed with the
    // action lets it hear them all the same, and the second tap finds the action used up.
    Tap(griddle, 1);
    Tap(griddle, 1);
    EXPECT_EQ(taps, 1) << "any slot of the device does, once";
    pancake->SetTouchActionOnceError([&] { ++slips; });
    // Sets the pancake about 2 s before burning. The error action fires when it burns, not before:
    // no slip after 1.9 s, one after 2.1 s.
    pancake->SetCooking2ProgressGuideCookout();
    Frame::For(1.9f);
    EXPECT_EQ(slips, 0);
    Frame::For(0.2f);
    EXPECT_EQ(slips, 1);
    EXPECT_EQ(pancake->Id, burnt);
}

// Thousands of taps a second by somebody who has no idea.
TEST_F(LevelGame, WildTapsBreakNothing) {
    // A fixed seed gives the same taps in each run, so a failure can be repeated.
    Random chance(5);
    for (auto [kitchen, level] : {std::pair{1, 1}, {1, 9}, {1, 15}, {2, 4}, {2, 12}, {2, 25}}) {
        Open(kitchen, level, 3, {}, [](CF2_1& row) { row.lc_enum_Real = {}; });
        for (int tick = 0; tick < 900 && !result; ++tick, Frame::Step()) {
            // Forty tries a frame over up to 900 frames make at most 36000 for a level, about one
            // in fifty of them throwing food away. Devices without slots are skipped, since there
            // would be no index to draw.
            for (int i = 0; i < 40; ++i) {
                auto& device = *chance.Pick(Level().Devices());
                if (device.m_ToolList.empty()) continue;
                int slot = chance.Range(0, int(device.m_ToolList.size()));
                chance.Chance(0.02f) ? ThrowAway(device.Id, slot) : Tap(device.Id, slot);
            }
            // Holds after every frame: a food lies in one slot only, points back to that slot, and
            // the slot isn't idle. Code that moves food has to change both pointers and the status
            // together.
            std::set<Ym_Food*> seen;
            for (auto& device : Level().Devices())
                for (auto& slot : device->m_ToolList) {
                    if (!slot->m_Food) continue;
                    ASSERT_TRUE(seen.insert(slot->m_Food.Raw()).second) << "a food lies in two slots";
                    ASSERT_EQ(slot->m_Food->m_DeviceTool, slot.Raw());
                    ASSERT_NE(slot->Status, Idle) << "food lies forgotten in " << device->Id;
                }
        }
        // The reverse rule, that an empty slot is idle, is checked only after a short rest without
        // taps.
        Frame::For(0.1f);
        for (auto& device : Level().Devices())
            for (auto& slot : device->m_ToolList)
                ASSERT_TRUE(slot->m_Food || slot->Status == Idle) << "an empty slot is stuck in " << device->Id;
    }
}

TEST_F(LevelGame, WhatNeedsNoDeviceGoesStraightOntoADish) {
    const int boards = 3030, slices = 4044, whole = 4040; // any food that has no such recipe yet
    OpenQuiet(2, 17);
    // The added recipe turns the whole food into slices without a device, and slices turn the
    // burger 4045 into 4047. The call returns the slot that was changed, or null if no burger is
    // there. The checks don't end the test when they fail, so the row is always taken out again at
    // the end.
    Tables(2).m_CF5_Craft->data.push_back({.id = 99, .f1 = whole, .fr = slices});
    EXPECT_FALSE(Level().OnDoRecipeWithoutTool(whole)) << "there is no burger";
    Put(boards, {4045});
    EXPECT_EQ(Level().OnDoRecipeWithoutTool(whole), &Slot(boards));
    EXPECT_EQ(Foods(boards), (std::vector{4047, 0}));
    Tables(2).m_CF5_Craft->data.pop_back();
}

} // namespace

/*
 * Plays whole levels of the first kitchen through the engine and checks what the fight data holds
 * afterwards. A test calls Open, which starts a level and steps frames until it runs; then the
 * test taps tools and lets time pass, and the ending reaches it through the OnEnded subscription
 * as result. The controller is a shared instance, so the engine is reset before and after each
 * test.
 */
#include "engine/Frame.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "level/Ym_Customer.h"
#include "level/Ym_FightManager.h"

#include <gtest/gtest.h>

namespace {

class LevelTest : public testing::Test {
protected:
    Ym_FightManager* controller = nullptr;
    std::optional<Ym_FightResultState> result;
    Subscription ended;

    void SetUp() override {
        ResetEngine();
        Time::UseSteps();
        controller = &Ym_FightManager::Instance();
    }
    void TearDown() override {
        // The callback writes into this fixture, so it is unhooked before the engine goes down.
        ended.End();
        ResetEngine();
        // After the reset nothing may still be held, so a test that leaves an object behind fails
        // here.
        EXPECT_EQ(Object::Held(), std::vector<std::string>());
    }
    void Open(int kitchen, int level, int star = 1, std::vector<int> items = {}) {
        LevelStart start;
        start.id = {1, kitchen, level, star};
        start.items = std::move(items);
        start.seed = 7;
        ended = controller->OnEnded.Add([this](Ym_FightResultState state) { result = state; });
        bool loaded = false;
        Go([&]() -> Task<> { loaded = co_await controller->StartFight(start); }).Forget();
        // StartFight runs as a task beside the frames. The bound of 300 lets a start that hangs
        // fail the test instead of blocking the run.
        for (int i = 0; i < 300 && controller->FightState() != Ym_FightState::Start; ++i) Frame::Step();
        ASSERT_TRUE(loaded);
    }
    Ym_DeviceTool& Tool(int device, int index = 0) { return *controller->FightData()->GetDeviceById(device)->m_ToolList.at(index); }
};

TEST_F(LevelTest, TheFirstOrderIsCookedAndServed) {
    Open(1, 1);
    Ym_FightDataManager& level = *controller->FightData();
    ASSERT_EQ(level.CustomerListInFight.size(), 1u);
    Frame::For(1);
    EXPECT_EQ(Tool(3010).GetFoodId(), 4010); // a coffee stands ready
    EXPECT_TRUE(Tool(3010).OnTouchDown());
    Frame::For(0.7f);
    EXPECT_EQ(level.m_CurrentTargetValue, 8);

    EXPECT_TRUE(Tool(3040).OnTouchDown()); // a ladle of batter
    EXPECT_EQ(Tool(3020).GetFoodId(), 4020);
    Frame::For(4.1f);
    EXPECT_EQ(Tool(3020).GetFoodId(), 4030);
    EXPECT_TRUE(Tool(3020).OnTouchDown()); // onto a plate
    EXPECT_EQ(Tool(3030).GetFoodId(), 4050);
    Frame::Steps(3);
    EXPECT_TRUE(Tool(3030).OnTouchDown());
    Frame::For(1);
    // The coffee brought 8 and the pancake adds 12.
    EXPECT_EQ(level.m_CurrentTargetValue, 20);
    EXPECT_EQ(level.Figures.CustomerCount, 1);
}

TEST_F(LevelTest, NobodyCooksAndTheDayIsLost) {
    Open(1, 1);
    for (int i = 0; i < 600 && !result; ++i) Frame::For(1);
    EXPECT_EQ(result, Ym_FightResultState::Fail);
    EXPECT_EQ(controller->FightData()->Figures.CustomerAngryCount, 5);
}

} // namespace

/*
 * Plays whole levels frame by frame and checks that retrying, resetting the engine during a load
 * and quitting during the opening leave no stray nodes, held objects or ticking level behind. The
 * fixture starts its fight without waiting for it, so the tests have to step frames themselves,
 * mostly through UntilOpen, before they rely on a running level.
 */
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/scene/Scene.h"
#include "level/control/Ym_FightManager.h"
#include "level/control/Ym_FightMono.h"
#include "level/dev/LevelBot.h"
#include "levelflow/PopupLevelFlow.h"

#include <gtest/gtest.h>

namespace {

class LevelFlowTest : public testing::Test {
protected:
    Ym_FightManager* level = nullptr;

    void SetUp() override {
        PopupLevelFlow::Instance();
        level = &Ym_FightManager::Instance();
        LevelStart start;
        start.id = {1, 1, 5, 1};
        start.seed = 7;
        Go([=, this]() -> Task<> { co_await level->StartFight(start); }).Forget();
    }
    void UntilOpen() {
        // Gives up after 600 frames, so a level that doesn't open fails the assertion below
        // instead of hanging the run.
        for (int i = 0; i < 600 && level->FightState() != Ym_FightState::Start; ++i) Frame::Step();
        ASSERT_EQ(level->FightState(), Ym_FightState::Start);
    }
};

TEST_F(LevelFlowTest, FiftyRetriesLeaveNothingBehind) {
    int nodes = 0;
    std::vector<std::string> held;
    for (int round = 0; round < 50; ++round) {
        UntilOpen();
        {
            LevelBot cook(*BotSkill::Find("good"));
            // Seven lengths from 4 to 10, so round 9 plays 4 + 2 = 6. The bot's scope ends before
            // the retry, so it doesn't play on into the next level.
            Frame::For(4 + round % 7); // somewhere in a flight, an arrival, a cooking
        }
        level->OnRetry({});
        UntilOpen();
        Frame::For(0.5f); // the cover has gone
        // The baseline is taken after two retries, so what the first levels load once and keep
        // doesn't count as a leak.
        if (round == 1) nodes = Scene::NodeCount(), held = Object::Held();
        if (round > 1) ASSERT_LE(Scene::NodeCount(), nodes + 60) << "after " << round << " retries"; // steam and passers-by come and go
    }
    EXPECT_EQ(Object::Held(), held) << "each level may only keep its own banner";
}

// The window may close while a level still loads.
TEST(LevelLoadingTest, TheGameCanEndAtAnyMomentOfIt) {
    for (int frames = 0; frames < 40; ++frames) {
        LevelStart start;
        start.id = {1, 1, 6, 1};
        Go([start]() -> Task<> { co_await Ym_FightManager::Instance().StartFight(start); }).Forget();
        Frame::Steps(frames);
        ResetEngine();
        ASSERT_EQ(Object::Held(), std::vector<std::string>()) << "after " << frames << " frames";
        Time::UseFixedStart();
    }
}

TEST_F(LevelFlowTest, WhoLeavesDuringTheOpeningHasLeft) {
    for (int frames : {0, 1, 5, 20, 60}) {
        for (int i = 0; i < 600 && !Scene::Find<Ym_FightMono>(); ++i) Frame::Step();
        Frame::Steps(frames);
        level->OnQuitFight(Ym_FightResultState::Pause);
        // Read right after quitting: if two more seconds change it, the level that was left is
        // still running.
        float left = level->FightData()->m_CurrentFightTick;
        Frame::For(2);
        EXPECT_FALSE(Scene::Find<Ym_FightMono>());
        EXPECT_EQ(level->FightData()->m_CurrentFightTick, left) << frames << " frames after the scene came";
        level->OnRetry({});
    }
    UntilOpen();
}

} // namespace

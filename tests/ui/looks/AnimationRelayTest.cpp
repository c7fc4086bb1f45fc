#include "Await.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/scene/Node.h"
#include "engine/scene/Template.h"
#include "foundation/scene/YmAnimatorExt.h"
#include "spare/YmAnimationManager.h"
#include "spare/YmParticleManager.h"
#include "ui/looks/AnimationEventHandler.h"

#include <gtest/gtest.h>

namespace {

std::vector<std::string> story;

class AnimationRelayTest : public testing::Test {
protected:
    Node* node = nullptr;
    Animator* animator = nullptr;

    void SetUp() override {
        story.clear();
        Ref<Template> cell = Template::Parse(R"xml(
            <clip name="get" seconds="1">
              <event time="0.3" call="OnAnimationEventTriggered"/> <event time="0.6" call="OnTrigger_2"/>
            </clip>
            <clip name="glow" seconds="0.2" loop="true"/>
            <node name="cell">
              <Animator> <state name="rest"/> <state name="get"/> <state name="glow"/> </Animator>
              <AnimationEventHandler/> <YmAnimatorEventTrigger/>
              <node name="sparks"> <Particles loop="false" duration="0.1" rateOverTime="0" lifetime="0.5" playMode="None"> <burst count="3"/> </Particles> </node>
            </node>)xml",
                                             "test/cell");
        EXPECT_TRUE(cell->Prepare().Done());
        node = cell->Instantiate();
        animator = node->Get<Animator>();
        Frame::Step();
    }
    static std::function<void()> Tell(std::string what) {
        return [what = std::move(what)] { story.push_back(what); };
    }
    static void Await(std::string what, Task<bool> task) {
        [](std::string what, Task<bool> task) -> Task<> {
            bool came = co_await task;
            story.push_back(what + (came ? " came" : " missed"));
        }(std::move(what), std::move(task))
                                                     .Forget();
    }
};

TEST_F(AnimationRelayTest, AClipIsFoundByItsName) {
    EXPECT_EQ(YmAnimationManager::GetAnimationClip(animator, "glow")->Seconds(), 0.2f);
    EXPECT_EQ(YmAnimationManager::GetAnimationClip(animator, "rest"), nullptr); // a state without one
    EXPECT_EQ(YmAnimationManager::GetAnimationClip(nullptr, "glow"), nullptr);
}

TEST_F(AnimationRelayTest, EveryAwaitEnds) {
    auto& trigger = *node->Get<YmAnimatorEventTrigger>();
    node->Get<AnimationEventHandler>()->EventDelegate = Tell("authored moment");
    node->SetActive(false);
    Await("unknown", YmAnimatorExt::PlayAsync(*animator, "melt"));
    Await("slot 4", YmAnimatorExt::PlayAsync(*animator, "get", trigger, YmAnimatorEventTriggerEnum(4)));
    EXPECT_FALSE(node->ActiveSelf());
    Await("get", YmAnimatorExt::PlayAsync(*animator, "get"));
    EXPECT_TRUE(node->ActiveSelf());
    Frame::For(1.1f);
    Await("moment", YmAnimatorExt::PlayAsync(*animator, "get", trigger, YmAnimatorEventTriggerEnum::Trigger_2));
    Frame::For(0.7f);
    Await("end", YmAnimatorExt::ThenAsyncCompleted(*animator, "get"));
    Await("other moment", YmAnimatorExt::ThenAsync(*animator, trigger, YmAnimatorEventTriggerEnum::Trigger_3));
    Frame::For(0.4f);
    Await("interrupted", YmAnimatorExt::PlayAsync(*animator, "get"));
    animator->Play("glow");
    Frame::Step();
    EXPECT_EQ(story, (std::vector<std::string>{"unknown missed", "slot 4 missed", "authored moment", "get came", "authored moment",
                                               "moment came", "end came", "other moment missed", "interrupted missed"}));

    Ref<Animator> gone(animator);
    node->Destroy();
    Await("destroyed", YmAnimatorExt::PlayAsync(*gone, "get"));
    EXPECT_EQ(story.back(), "destroyed missed");
}

TEST_F(AnimationRelayTest, EachVisitHasOneBeginAndOneEnd) {
    YmAnimationManager::SetAnimationLisitener(*animator, [](auto&, auto) { story.push_back("replaced"); });
    YmAnimationManager::SetAnimationLisitener(*animator, [&](const Animator::Notice& state, YmAnimatorEvent event) {
        story.push_back(state.state + (event == YmAnimatorEvent::BEGIN ? " begins" : " ends"));
        if (state.state == "rest") YmAnimationManager::RemoveAnimationLisitener(*animator);
    });
    animator->Play("glow");
    Frame::For(0.7f);
    animator->Play("get");
    Frame::For(0.4f);
    animator->Play("rest");
    Frame::For(0.1f);
    EXPECT_EQ(story, (std::vector<std::string>{"glow begins", "glow ends", "get begins", "get ends", "rest begins"}));
}

TEST_F(AnimationRelayTest, AnEffectTellsWhenItsLastSparkIsGone) {
    auto& sparks = *node->FindIn<Particles>();
    YmParticleManager::SetStoppedLisitenerForParticle(sparks, Tell("replaced"));
    YmParticleManager::SetStoppedLisitenerForParticle(sparks, [&] {
        story.push_back("stopped");
        YmParticleManager::RemoveStoppedLisitener(sparks);
    });
    sparks.Play();
    Frame::For(0.4f);
    EXPECT_EQ(sparks.particleCount(), 3);
    EXPECT_TRUE(story.empty());
    Frame::For(0.2f);
    EXPECT_EQ(story, std::vector<std::string>{"stopped"});
    sparks.Play();
    Frame::For(1);
    EXPECT_EQ(story.size(), 1u);
}

} // namespace

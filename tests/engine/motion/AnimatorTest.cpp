#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "ExpectError.h"

#include <gtest/gtest.h>

namespace {

std::vector<std::string> story;

class Bell : public Component {
    COMPONENT(Bell)
public:
    float alpha = 1;
    void Describe(Fields& f) override { f("alpha", &alpha), f.Call("Ring", &Bell::Ring); }
    void Ring(const std::string& text) { story.push_back("ring " + text); }
};

constexpr std::string_view Box = R"xml(
<clip name="open" seconds="1">
  <track at="lid" field="angle" keys="0:10 1:90"/>
  <track field="Bell.alpha" keys="0:0 0.5:1"/>
  <event time="0.25" call="Ring" text="low"/> <event time="0.5" call="Ring" text="high"/>
</clip>
<clip name="shake" seconds="0.5" loop="true"> <track at="lid" field="move" keys="0:0 0.25:8,4 0.5:0"/> </clip>
<node name="box">
  <Bell/>
  <Animator entry="closed" triggers="Open" integers="count">
    <state name="closed"/> <state name="open"/> <state name="shake"/> <state name="full"/>
    <go from="closed" to="open" when="Open"/> <go from="open" to="full" when="count>=3" atEnd="true"/>
  </Animator>
  <node name="lid" angle="5" at="100 0"/>
</node>)xml";

class AnimatorTest : public testing::Test {
protected:
    Ref<Template> box;
    void SetUp() override {
        story.clear();
        box = Template::Parse(Box, "test/box");
        auto ready = box->Prepare();
        EXPECT_TRUE(ready.Done());
    }
    static Subscription Watch(Animator& animator) {
        return animator.Listen([](const Animator::Notice& notice) {
            static constexpr const char* kinds[] = {"entered", "ended", "left", "event"};
            story.push_back(notice.state + " " + kinds[int(notice.kind)] + (notice.call.empty() ? "" : " " + notice.text));
        });
    }
    static Task<> TellEnd(Animator& animator, std::string state) {
        bool came = co_await animator.End(state);
        story.push_back(state + (came ? " came" : " missed"));
    }
};

TEST_F(AnimatorTest, NoNoticeIsMissedAtAnyPace) {
    std::vector<std::string> whole = {"closed entered", "closed left",     "open entered", "ring low", "open event low",
                                      "ring high",      "open event high", "open ended",   "open came"};
    struct Case {
        float step, speed, from;
    } cases[] = {{1 / 60.f, 1, 0}, {1 / 60.f, 2, 0}, {0.1f, 1, 0}, {1, 1, 0}, {1, 1, 0.5f}, {0.3f, 0.7f, 0.4f}};
    for (auto& one : cases) {
        Time::UseSteps(one.step);
        story.clear();
        auto* animator = box->Instantiate()->Get<Animator>();
        auto watch = Watch(*animator);
        animator->SetSpeed(one.speed);
        animator->Play("open", one.from);
        TellEnd(*animator, "open").Forget();
        Frame::For(2.5f);
        auto expected = whole;
        if (one.from > 0.25f) expected.erase(expected.begin() + 3, expected.begin() + 5);
        if (one.from > 0.5f) expected.erase(expected.begin() + 3, expected.begin() + 5);
        EXPECT_EQ(story, expected) << one.step << " " << one.speed << " " << one.from;
        animator->GetNode()->Destroy();
    }
}

TEST_F(AnimatorTest, PosesShowAtOnceAndAreGivenBack) {
    Node* node = box->Instantiate();
    auto* animator = node->Get<Animator>();
    Node* lid = node->Find("lid");
    animator->SetSpeed(0);
    animator->Play("open", 0.5f);
    EXPECT_EQ(lid->Angle(), 50);
    EXPECT_EQ(node->Get<Bell>()->alpha, 1);
    animator->SetSpeed(1);
    animator->Play("shake");
    EXPECT_EQ(lid->Angle(), 5);
    Frame::For(0.25f);
    EXPECT_NEAR(lid->Position().x, 108, 1e-3);
    lid->SetPosition(glm::vec2(208, 4)); // somebody moves it meanwhile
    Frame::For(0.25f);
    EXPECT_NEAR(lid->Position().x, 200, 1e-3);
    Frame::For(0.1f);
    node->SetActive(false);
    EXPECT_NEAR(lid->Position().x, 200, 1e-3);
    animator->Play("open", 1);
    node->SetActive(true);
    EXPECT_EQ(lid->Angle(), 90);
    node->SetActive(false);
    node->SetActive(true);
    EXPECT_EQ(animator->StateName(), "closed");
    EXPECT_EQ(lid->Angle(), 5);
}

TEST_F(AnimatorTest, ACopyMadeInTheMidstOfAMoveStartsFresh) {
    Node* node = box->Instantiate();
    node->Get<Animator>()->Play("shake");
    Frame::For(0.25f);
    Node* copy = Copy(*node, nullptr);
    EXPECT_NEAR(node->Find("lid")->Position().x, 108, 1e-3);
    EXPECT_NEAR(copy->Find("lid")->Position().x, 100, 1e-3);
    EXPECT_EQ(copy->Get<Animator>()->StateName(), "closed");
}

TEST_F(AnimatorTest, ParametersLeadFromStateToState) {
    Node* node = box->Instantiate();
    auto* animator = node->Get<Animator>();
    static constexpr AnimatorId open = "Open";
    EXPECT_TRUE(animator->HasParameter(open));
    EXPECT_FALSE(animator->HasParameter("Close"));
    animator->SetTrigger(open);
    EXPECT_TRUE(animator->GetBool(open));
    Frame::Step();
    EXPECT_FALSE(animator->GetBool(open));
    EXPECT_EQ(animator->StateName(), "open");
    animator->SetInteger("count", 3);
    Frame::For(0.9f);
    EXPECT_EQ(animator->StateName(), "open");
    Frame::For(0.2f);
    EXPECT_EQ(animator->StateName(), "full");
    animator->SetTrigger(open);
    node->SetActive(false);
    EXPECT_FALSE(animator->GetBool(open));
    EXPECT_EQ(animator->GetInteger("count"), 3);
}

TEST_F(AnimatorTest, EveryWaitHasAnAnswer) {
    Node *first = box->Instantiate(), *second = box->Instantiate();
    for (Node* node : {first, second}) {
        node->Get<Animator>()->Play("open");
        TellEnd(*node->Get<Animator>(), "open").Forget();
    }
    Frame::For(0.5f);
    first->Destroy();
    Frame::Step();
    EXPECT_EQ(story.back(), "open missed");
    Frame::For(0.6f);
    EXPECT_EQ(story.back(), "open came");

    auto* animator = second->Get<Animator>();
    story.clear();
    TellEnd(*animator, "open").Forget(); // it is over
    EXPECT_EQ(story, std::vector<std::string>{"open came"});
    TellEnd(*animator, "shake").Forget(); // before it is played
    animator->Play("shake");
    Frame::For(0.2f);
    animator->Play("shake");
    TellEnd(*animator, "shake").Forget();
    Frame::Step();
    EXPECT_EQ(story.back(), "shake missed");
    Frame::For(0.55f);
    EXPECT_EQ(story.back(), "shake came");
    ExpectError("no state \"melt\"");
    EXPECT_FALSE(animator->Play("melt"));
}

TEST_F(AnimatorTest, AListenerMayDoAnything) {
    Node* node = box->Instantiate();
    auto* animator = node->Get<Animator>();
    int shakes = 0;
    Subscription watch = animator->Listen([&](const Animator::Notice& notice) {
        if (notice.kind != Animator::Notice::Kind::Ended || notice.state == "closed") return;
        if (notice.state == "open") return void(animator->Play("shake"));
        if (++shakes < 3) return void(animator->Play("shake"));
        watch.End();
        node->Destroy();
    });
    animator->Play("open");
    Time::UseSteps(5);
    Frame::Steps(2);
    EXPECT_EQ(shakes, 3);
    EXPECT_EQ(Scene::Find("box(Clone)"), nullptr);
}

} // namespace

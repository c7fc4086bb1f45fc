#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/motion/Curve.h"
#include "engine/motion/Puppet.h"
#include "engine/scene/Node.h"
#include "engine/scene/Template.h"

#include <gtest/gtest.h>

namespace {

std::vector<std::string> story;

class MotionTest : public testing::Test {
protected:
    void SetUp() override { story.clear(); }
    static Node* Make(std::string_view text) {
        Ref<Template> made = Template::Parse(text, "test/figure");
        EXPECT_TRUE(made->Prepare().Done());
        return made->Instantiate();
    }
};

TEST_F(MotionTest, TweensArrive) {
    Node* node = Node::New("coin");
    bool arrived = false, stopped = false;
    Tween::Move(*node, {4, 0}, 0.5f, Ease::Linear).Then([&] { arrived = true; });
    Tween::Angle(*node, 3240, 1, Ease::InQuad);
    Tween early = Tween::Scale(*node, 5, 1, Ease::Linear).Then([&] { stopped = true; });
    Frame::Step();
    Frame::For(0.25f);
    EXPECT_NEAR(node->Position().x, 2.13f, 0.01f);
    EXPECT_NEAR(node->Scale().x, 2.07f, 0.01f);
    early.Stop();
    Frame::For(1);
    EXPECT_TRUE(arrived);
    EXPECT_FALSE(stopped);
    EXPECT_EQ(node->Position().x, 4);
    EXPECT_EQ(node->Angle(), 3240);
    EXPECT_NEAR(node->Scale().x, 2.07f, 0.01f);

    auto leave = [](Node& node) -> Task<> {
        bool whole = co_await Tween::Sequence({Tween::Scale(node, 1.35f, 0.15f, Ease::Linear), Tween::Scale(node, 1, 0.15f, Ease::Linear)},
                                              Ease::InQuad);
        story.push_back(whole ? "grew and shrank" : "");
        whole = co_await Tween::Scale(node, 3, 1);
        story.push_back(whole ? "" : "gone meanwhile");
    };
    node->SetScale(1);
    leave(*node).Forget();
    Frame::For(0.35f);
    EXPECT_EQ(story, std::vector<std::string>{"grew and shrank"});
    EXPECT_NEAR(node->Scale().x, 1, 0.2f);
    node->Destroy();
    Frame::Steps(2);
    EXPECT_EQ(story.back(), "gone meanwhile");
}

TEST_F(MotionTest, EasesAreReadAndReachTheirEnds) {
    for (auto* text : {"linear", "quad-in", "cubic-out", "quart-in-out", "quint-out", "sine-in-out", "back-out(1.7)", "back-in-out(2)"}) {
        auto ease = Ease::Parse(text);
        ASSERT_TRUE(ease) << text;
        EXPECT_EQ(ease->Text(), text);
        EXPECT_EQ(ease->At(0), 0);
        EXPECT_EQ(ease->At(1), 1);
        EXPECT_NEAR(ease->At(0.999f), 1, 0.02f) << text;
        EXPECT_NEAR(ease->At(0.001f), 0, 0.02f) << text;
    }
    for (auto* text : {"", "quad", "quad-up", "back-out(x)", "back-out(1"}) EXPECT_FALSE(Ease::Parse(text)) << text;
}

TEST_F(MotionTest, APuppetFlowsFromClipToClip) {
    Node* node = Make(R"xml(
        <clip name="walk" seconds="0.5"> <track at="arm" field="turn" keys="0:-40 0.25:40 0.5:-40"/> </clip>
        <clip name="wave" seconds="1">
          <track at="arm" field="turn" keys="0:160"/> <track at="sad" field="active" keys="0:true"/> <track at="glad" field="active" keys="0:false"/>
          <event time="0.5" call="" text="hello"/>
        </clip>
        <node name="guest"> <Puppet clips="walk wave" play="walk"/> <node name="arm" angle="10"/> <node name="glad"/> <node name="sad" active="false"/> </node>)xml");
    auto* puppet = node->Get<Puppet>();
    Node* arm = node->Find("arm");
    auto listen = puppet->Listen([](const Puppet::Notice& notice) {
        static constexpr const char* kinds[] = {"started", "completed", "event", "ended"};
        story.push_back(notice.clip + " " + kinds[int(notice.kind)] + notice.text);
    });
    EXPECT_EQ(puppet->Clips()[1]->Name(), "wave");
    Frame::For(0.3f);
    float walking = arm->Angle();
    puppet->Clear();
    puppet->Play("wave");
    puppet->Queue("walk", true);
    Frame::Step();
    EXPECT_NEAR(arm->Angle(), walking, 20); // no jump
    EXPECT_TRUE(node->Find("sad")->ActiveSelf());
    EXPECT_FALSE(node->Find("glad")->ActiveSelf());
    Frame::For(0.3f);
    EXPECT_NEAR(arm->Angle(), 170, 1e-3);
    Frame::For(1);
    EXPECT_FALSE(node->Find("sad")->ActiveSelf());
    EXPECT_TRUE(node->Find("glad")->ActiveSelf());
    EXPECT_EQ(story, (std::vector<std::string>{"walk started", "walk ended", "wave started", "wave eventhello", "wave completed",
                                               "wave ended", "walk started"}));
    puppet->Clear();
    Frame::Step();
    EXPECT_NEAR(arm->Angle(), 10, 1e-3);
}

TEST_F(MotionTest, CurvesAndGradients) {
    struct Case {
        const char* text;
        float time, blend, value;
    } cases[] = {
        {"5", 0.3f, 0, 5},
        {"3..7", 0.3f, 0.25f, 4},
        {"0:0 1:1", 0.5f, 1, 0.5f},
        {"0:0 1:1", 0.25f, 1, 0.15625f},
        {"0:0/1 1:1/1", 0.3f, 1, 0.3f},
        {"0:1 1:0 | 0:3 1:0", 0, 0.5f, 2},
        {"0.5:4 1:8", 0.1f, 1, 4},
        {"-3..-1", 0, 0, -3},
    };
    for (auto& one : cases) {
        auto curve = Curve::Parse(one.text);
        ASSERT_TRUE(curve) << one.text;
        EXPECT_NEAR(curve->At(one.time, one.blend), one.value, 1e-5) << one.text;
        EXPECT_EQ(curve->Text(), one.text);
    }
    for (auto* text : {"", "x", "1..", "0:1 1:y"}) EXPECT_FALSE(Curve::Parse(text)) << text;
    auto fade = Gradient::Parse("0:#ffffffff 0.5:#ff0000ff 1:#ff000000");
    ASSERT_TRUE(fade);
    EXPECT_NEAR(fade->At(0.25f).g, 0.5f, 0.01f);
    EXPECT_NEAR(fade->At(0.75f).a, 0.5f, 0.01f);
}

} // namespace

/*
 * Follows nodes through their life: in which order components are told of it, what becomes of
 * coroutines and listeners when their node is destroyed, and how places and sizes react to a new
 * parent or a resized panel. Teller writes every hook into the shared story, which the fixture
 * empties before each test.
 */
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/scene/Scene.h"

#include <gtest/gtest.h>

namespace {

// Components are made by Add without arguments, so they report through this variable.
std::vector<std::string> story;

class Teller : public Component {
    COMPONENT(Teller)
public:
    void Awake() override { story.push_back(GetNode()->Name() + " awakes"); }
    void OnEnable() override { story.push_back(GetNode()->Name() + " is on"); }
    void Start() override { story.push_back(GetNode()->Name() + " starts"); }
    void Update() override { story.push_back(GetNode()->Name() + " updates"); }
    void OnDisable() override { story.push_back(GetNode()->Name() + " is off"); }
    void OnDestroy() override { story.push_back(GetNode()->Name() + " ends"); }
};

class Popup : public Component {
    COMPONENT(Popup)
public:
    int coins = 7;
    bool unwound = false;

    Task<> Count(int* seen) {
        co_await Seconds(0.1f);
        *seen = coins; // the popup is gone, its memory isn't
    }
    // Never ends by itself, so Guard's destructor runs only if the suspended coroutine is
    // destroyed. It waits inside Wink, so the nested task has to go along with it.
    Task<> Blink() {
        struct Guard {
            Popup* popup;
            ~Guard() { popup->unwound = true; }
        } guard{this};
        while (true) co_await Wink();
    }
    Task<> Wink() { co_await NextFrame(); }
};

class NodeTest : public testing::Test {
protected:
    void SetUp() override { story.clear(); }
};

TEST_F(NodeTest, HooksFollowALife) {
    Node* shop = Node::New("shop");
    shop->SetActive(false);
    Node* cook = Node::New("cook", shop);
    cook->Add<Teller>();
    EXPECT_TRUE(story.empty()); // nothing stirs while it's inactive
    EXPECT_EQ(shop->FindIn<Teller>(Search::All), cook->Get<Teller>());
    EXPECT_EQ(shop->FindIn<Teller>(), nullptr);
    // BelowStart overlooks that the start itself is off; cook is active in its own right. The
    // plain search finds nothing because shop is inactive.
    EXPECT_EQ(shop->FindIn<Teller>(Search::BelowStart), cook->Get<Teller>());

    shop->SetActive(true);
    Frame::Step();
    cook->SetActive(false);
    // This frame must add no line, as cook is off. Destroy then tells only the end, since "is off"
    // has already been told.
    Frame::Step();
    shop->Destroy();
    EXPECT_EQ(Scene::Find("shop"), nullptr);
    EXPECT_EQ(story, (std::vector<std::string>{"cook awakes", "cook is on", "cook starts", "cook updates", "cook is off", "cook ends"}));
}

TEST_F(NodeTest, APopupClosesItselfWhileEverythingOfItRuns) {
    Ref<Popup> popup(Node::New("popup")->Add<Popup>());
    int seen = 0, heard = 0;
    // Count is let go and outlives the popup, whereas StartRoutine ties Blink to it. Two frames
    // are about 0.03 seconds, so Count is still waiting at the tap.
    popup->Count(&seen).Forget();
    Routine blink = popup->StartRoutine(popup->Blink());
    Listeners<> tapped;
    // The popup owns the subscription, so destroying the node inside the call also ends the
    // listening; the second Call reaches nobody and heard stays 1.
    popup->Own(tapped.Add([&] {
        ++heard;
        popup->GetNode()->Destroy();
        EXPECT_FALSE(popup);
    }));
    Frame::Steps(2);
    tapped.Call();
    tapped.Call();
    EXPECT_EQ(heard, 1);
    EXPECT_TRUE(popup->unwound);
    EXPECT_FALSE(blink.Running());
    Frame::For(0.2f);
    EXPECT_EQ(seen, 7);
}

TEST_F(NodeTest, PlacesHoldWhenTheParentChanges) {
    Node* far = Node::New("far");
    far->SetPosition({10, 5, 3});
    far->SetScale({-2, 2, 0}); // mirrored and without depth
    far->SetAngle(90);
    Node* cup = Node::New("cup");
    cup->SetPosition({1, 2, 8});
    // World place and scale are kept by recomputing the local ones. Depth isn't compared: under a
    // scale of 0 no local z can give back 8.
    cup->SetParent(far);
    EXPECT_NEAR(cup->WorldPosition().x, 1, 1e-4);
    EXPECT_NEAR(cup->WorldPosition().y, 2, 1e-4);
    EXPECT_NEAR(cup->WorldScale().x, 1, 1e-4);

    Node* panel = Node::New("panel");
    panel->SetRect({.extra = {400, 200}});
    Node* bar = Node::New("bar", panel);
    // Anchored along the whole top edge, so the width is the panel's plus extra: 400 - 20 = 380,
    // later 600 - 20 = 580. The pivot lies on that edge, half the panel's height above its middle:
    // 100, then 50.
    bar->SetRect({.anchorMin = {0, 1}, .anchorMax = {1, 1}, .pivot = {0.5f, 1}, .extra = {-20, 30}});
    EXPECT_EQ(bar->Size(), glm::vec2(380, 30));
    EXPECT_EQ(glm::vec2(bar->Position()), glm::vec2(0, 100));
    panel->SetSize({600, 100});
    EXPECT_EQ(bar->Size(), glm::vec2(580, 30));
    EXPECT_EQ(glm::vec2(bar->WorldPosition()), glm::vec2(0, 50));
}

} // namespace

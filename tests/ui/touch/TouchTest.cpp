#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/input/Collider.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/layout/Canvas.h"
#include "engine/layout/Image.h"
#include "engine/layout/ScrollView.h"
#include "engine/scene/Scene.h"
#include "ui/lists/Ym_ScrollPage.h"
#include "ui/touch/YmSpriteTouch.h"
#include "ui/touch/YmUIButton.h"
#include "ui/touch/YmUITouchMask.h"

#include <gtest/gtest.h>

namespace {

class TouchTest : public testing::Test {
protected:
    std::vector<std::string> story;
    Node* canvas = nullptr;

    void SetUp() override {
        Node::New("camera")->Add<Camera>();
        canvas = Node::New("canvas");
        canvas->Add<Canvas>();
        Frame::For(0.5f);
    }

    Node* Box(std::string name, glm::vec2 place, glm::vec2 size = {100, 100}, Node* parent = nullptr) {
        Node* node = Node::New(std::move(name), parent ? parent : canvas);
        node->SetRect({.position = place, .extra = size});
        node->Add<Image>();
        return node;
    }
    YmUIButton* Button(std::string name, glm::vec2 place) {
        auto* button = Box(name, place)->Add<YmUIButton>();
        button->SetTouchedCallBack([=, this] { story.push_back(name + " tapped"); });
        button->SetTouchDownCallBack([=, this] { story.push_back(name + " down"); });
        button->SetTouchUpCallBack([=, this](bool pressed) { story.push_back(name + (pressed ? " up" : " off")); });
        return button;
    }
    // The middle of the screen is 0 0, as on the canvas.
    static void Finger(int finger, Touch::Phase phase, glm::vec2 place) {
        Input::SendTouch(finger, phase, place + glm::vec2(720, 360));
        Frame::Step();
    }
    static void Down(int finger, glm::vec2 place) { Finger(finger, Touch::Phase::Began, place); }
    static void Up(int finger, glm::vec2 place) { Finger(finger, Touch::Phase::Ended, place); }
    std::vector<std::string> Told() { return std::exchange(story, {}); }
    using Story = std::vector<std::string>;
};

TEST_F(TouchTest, OneButtonIsHeldAtATime) {
    glm::vec2 left{-200, 0}, right{200, 0};
    Button("left", left);
    YmUIButton* second = Button("right", right);

    Down(0, left);
    Down(1, right); // refused
    EXPECT_TRUE(YmUIButton::UIButtonTouched());
    Up(1, right); // and doesn't let go of the first
    EXPECT_TRUE(YmUIButton::UIButtonTouched());
    EXPECT_TRUE(YmUIButton::PointerDownInUIButton());
    Up(0, left);
    EXPECT_EQ(Told(), (Story{"left down", "right off", "right off", "left up", "left tapped", "left off"}));
    EXPECT_FALSE(YmUIButton::UIButtonTouched());
    EXPECT_FALSE(YmUIButton::PointerDownInUIButton());

    Frame::For(0.3f);
    Down(0, left);
    Down(1, right);
    Up(0, left);
    Frame::For(0.3f);
    Down(2, left); // although a finger still lies on the other, which it never pressed
    EXPECT_TRUE(YmUIButton::UIButtonTouched());
    Up(2, left);
    Up(1, right);
    Told();

    Frame::For(0.3f);
    Down(0, right);
    second->SetEnable(false); // switched off while it is held
    EXPECT_FALSE(YmUIButton::UIButtonTouched());
    Up(0, right);
    Frame::For(0.3f);
    Down(0, left);
    Up(0, left);
    Frame::For(0.1f);
    Down(0, left); // too soon
    Up(0, left);
    EXPECT_EQ(Told(), (Story{"right down", "right tapped", "left down", "left up", "left tapped", "left off", "left off", "left off"}));
}

TEST_F(TouchTest, WhoHoldsAButtonHearsOfIt) {
    YmUIButton* button = Button("more", {0, 0});
    int longs = 0, doubles = 0;
    button->SetLongTouchCallBack([&] { ++longs; });
    button->SetDoubleTouchCallBack([&] { ++doubles; });
    button->m_CanQuickTouch = true;
    Down(0, {0, 0});
    Frame::For(0.2f);
    EXPECT_NEAR(button->GetNode()->Scale().x, 1.1f, 0.001f);
    Frame::For(1.42f);
    EXPECT_EQ(longs, 3);
    Finger(0, Touch::Phase::Moved, {300, 0});
    Frame::For(0.6f);
    Up(0, {300, 0});
    EXPECT_EQ(longs, 3);
    EXPECT_EQ(button->GetNode()->Scale().x, 1);
    EXPECT_EQ(Told(), (Story{"more down", "more off", "more off"}));

    for (int i = 0; i < 2; ++i) {
        Down(0, {0, 0});
        Up(0, {0, 0});
        Frame::Steps(4);
    }
    EXPECT_EQ(doubles, 1);

    Frame::For(1);
    for (int i = 0; i < 2; ++i) {
        Down(0, {0, 0});
        Time::Pass(0.25);
        Up(0, {0, 0});
        Time::Pass(0.25);
    }
    EXPECT_EQ(doubles, 2) << "at four frames a second";
}

// Each row switches something on or off while the button is pressed; none may end as a tap or keep the button held.
TEST_F(TouchTest, APressEndsWithoutATap) {
    Node* cover = Box("cover", {0, 0}, {1440, 720});
    YmUIButton* button = Button("map", {0, 0});
    cover->SetSiblingIndex(5);
    std::pair<const char*, std::function<void()>> cases[] = {
        {"a blocker is switched on", [&] { cover->SetActive(true); }},
        {"the window loses the focus", [&] { Lifecycle::Focus(false); }},
        {"the button goes", [&] { button->GetNode()->SetActive(false); }},
        {"the system cancels the touch", [&] { Input::SendTouch(0, Touch::Phase::Cancelled, {720, 360}); }},
    };
    for (auto& [what, happens] : cases) {
        SCOPED_TRACE(what);
        cover->SetActive(false);
        button->GetNode()->SetActive(true);
        Lifecycle::Focus(true);
        Frame::For(0.3f);
        Told();
        Down(0, {0, 0});
        EXPECT_EQ(Told(), Story{"map down"});
        happens();
        Frame::Steps(2);
        EXPECT_FALSE(YmUIButton::UIButtonTouched());
        Up(0, {0, 0});
        Frame::Step();
        for (auto& line : Told()) EXPECT_EQ(line, "map off");
    }
}

TEST_F(TouchTest, WhatLiesOnTopTakesTheTouch) {
    auto thing = [&](std::string name, int order, SortingLayer layer = SortingLayer::Default) {
        Node* node = Node::New(name);
        auto* sprite = node->Add<SpriteRenderer>();
        sprite->m_SortingOrder = order, sprite->m_SortingLayer = layer;
        node->Add<Collider>()->m_Size = {2, 2};
        node->Add<YmSpriteTouch>();
        return node;
    };
    glm::vec2 middle{720, 360};
    canvas->Get<Canvas>()->m_SortingLayer = SortingLayer::UI;
    Node* food = thing("food", 5);
    Node* pan = thing("pan", 2);
    EXPECT_EQ(EventSystem::HitTest(middle).node, food);
    pan->SetPosition({0, 0, -1}); // nearer, yet the order counts
    EXPECT_EQ(EventSystem::HitTest(middle).node, food);
    food->SetScale(0);
    EXPECT_EQ(EventSystem::HitTest(middle).node, pan);

    Node* panel = Box("panel", {0, 0}, {400, 400});
    EXPECT_EQ(EventSystem::HitTest(middle).node, panel);
    Node* icon = Box("icon", {0, 0}, {50, 50}, panel);
    EXPECT_EQ(EventSystem::HitTest(middle).node, icon);
    icon->Get<Image>()->m_Touch = false;
    EXPECT_EQ(EventSystem::HitTest(middle).node, panel);
    EXPECT_EQ(EventSystem::HitTest({720, 600}).node.Get(), nullptr);
}

TEST_F(TouchTest, AMaskHearsOfEveryPressInsideIt) {
    Node* page = Box("page", {0, 0}, {600, 400});
    page->Add<YmUITouchMask>()->SetTouchDownCallBack([&] { story.push_back("pressed"); });
    YmUIButton* button = Button("buy", {0, 0});
    button->GetNode()->SetParent(page);
    button->SetTouchedCallBack([&] { // a popup closed by its own button
        story.push_back("bought");
        page->Destroy();
    });
    button->SetTouchUpCallBack({});
    Down(0, {0, 0});
    Up(0, {0, 0});
    Frame::Steps(2);
    EXPECT_EQ(Told(), (Story{"pressed", "buy down", "bought"}));
    EXPECT_FALSE(YmUIButton::UIButtonTouched());
}

TEST_F(TouchTest, TheMouseDoesTheSame) {
    YmUIButton* button = Button("more", {0, 0});
    button->SetTouchEnterCallBack([&] { story.push_back("enter"); });
    button->SetTouchExitCallBack([&] { story.push_back("exit"); });
    auto at = [](glm::vec2 place) {
        Input::SendMouse(place + glm::vec2(720, 360));
        Frame::Step();
    };
    auto click = [](bool down) {
        Input::SendButton(down);
        Frame::Step();
    };
    at({10, 0});
    EXPECT_EQ(Told(), Story{"enter"});
    click(true), click(false);
    EXPECT_EQ(Told(), (Story{"more down", "more up", "more tapped"}));
    Frame::For(0.3f);
    click(true);
    at({200, 0});
    EXPECT_EQ(Told(), (Story{"more down", "exit", "more off"}));
    at({10, 0});
    click(false); // back again, but the press had ended
    EXPECT_EQ(Told(), (Story{"enter", "more off"}));

    Frame::For(0.3f);
    Input::SendButton(true, 1);
    Frame::Step();
    EXPECT_TRUE(YmUIButton::UIButtonTouched());
    Down(0, {200, 0});
    Input::SendButton(false, 1);
    Up(0, {200, 0});
    EXPECT_FALSE(YmUIButton::UIButtonTouched()) << "a finger took over";

    Node* view = Box("view", {0, 0}, {400, 300});
    Node* content = Node::New("content", view);
    content->SetRect({.anchorMin = {0.5f, 1}, .anchorMax = {0.5f, 1}, .pivot = {0.5f, 1}, .extra = {400, 1000}});
    auto* scroll = view->Add<ScrollView>();
    scroll->m_Content = Ref<Node>(content);
    Input::SendWheel(-2);
    Frame::Step();
    EXPECT_EQ(scroll->Offset().y, 2 * scroll->m_WheelStep);
    Input::SendWheel(5);
    Frame::Step();
    EXPECT_EQ(scroll->Offset().y, 0);
    scroll->m_Horizontal = true, scroll->m_Vertical = false;
    content->SetSize({1000, 300});
    Input::SendWheel(-2);
    Frame::Step();
    EXPECT_EQ(scroll->Offset().x, -2 * scroll->m_WheelStep) << "onward, as down a list";

    content->SetSize({1600, 300});
    for (int i = 0; i < 4; ++i) Box("page", {0, 0}, {400, 300}, content);
    auto* pages = view->Add<Ym_ScrollPage>();
    pages->m_Content = Ref<Node>(content), pages->CellSize = 400;
    pages->Init();
    Frame::For(0.3f);
    for (int i = 0; i < 30; ++i) Input::SendWheel(-0.1f), Frame::Step();
    Frame::For(0.3f);
    EXPECT_EQ(scroll->Offset().x, -400) << "a swipe on a touchpad turns one page";
}

TEST_F(TouchTest, AListMovesUnderTheFingerAndComesToRest) {
    Node* view = Box("view", {0, 0}, {400, 300});
    Node* content = Node::New("content", view);
    content->SetRect({.anchorMin = {0.5f, 1}, .anchorMax = {0.5f, 1}, .pivot = {0.5f, 1}, .extra = {400, 1000}});
    auto* scroll = view->Add<ScrollView>();
    scroll->m_Content = Ref<Node>(content);
    YmUIButton* row = Button("row", {0, 0});
    row->GetNode()->SetParent(content);
    int moves = 0;
    auto heard = scroll->m_OnMoved.Add([&](glm::vec2) { ++moves; });

    Down(0, {0, -50});
    for (int y = -40; y <= 100; y += 10) Finger(0, Touch::Phase::Moved, {0, y});
    EXPECT_GT(scroll->Offset().y, 120);
    EXPECT_FALSE(YmUIButton::UIButtonTouched()); // the list took the finger
    Up(0, {0, 100});
    float before = scroll->Offset().y;
    Frame::For(0.5f);
    EXPECT_GT(scroll->Offset().y, before + 20); // it glides on
    for (auto& line : Told()) EXPECT_NE(line, "row tapped");

    scroll->SetNormalisedPosition({0, 1});
    Down(0, {0, -50});
    Finger(0, Touch::Phase::Moved, {0, 50});
    EXPECT_EQ(scroll->Offset().y, 100) << "a flick between two frames";
    Up(0, {0, 50});

    scroll->SetNormalisedPosition({0, 1});
    Down(0, {0, 0});
    Finger(0, Touch::Phase::Moved, {0, -20});
    Finger(0, Touch::Phase::Moved, {0, -100});
    EXPECT_LT(scroll->Offset().y, -10); // beyond the edge it follows slowly ...
    EXPECT_GT(scroll->Offset().y, -90);
    Up(0, {0, -100});
    Frame::For(1);
    EXPECT_NEAR(scroll->Offset().y, 0, 0.5f); // ... and springs back
    moves = 0;
    scroll->SetNormalisedPosition({0, 0});
    Frame::Steps(3);
    EXPECT_EQ(moves, 1);
    EXPECT_NEAR(scroll->Offset().y, 700, 0.01f);

    Down(0, {0, 0});
    Finger(0, Touch::Phase::Moved, {0, -20});
    Finger(0, Touch::Phase::Moved, {0, -100});
    scroll->SetOffset({0, 0}), scroll->m_Vertical = false; // rebuilt below the finger, so short that it scrolls no more
    Up(0, {0, -100});
    Frame::For(1);
    EXPECT_EQ(scroll->Offset().y, 0);

    scroll->m_Vertical = true;
    scroll->SetNormalisedPosition({0, 0}); // the row lies far above
    ScrollView::Reveal(*row->GetNode());
    EXPECT_TRUE(view->WorldArea().Holds(row->GetNode()->WorldArea().max));
    const glm::vec2 seen = scroll->Offset();
    ScrollView::Reveal(*Box("pinned", {0, 140}, {50, 50}, view)); // over the list's edge, not in the list
    EXPECT_EQ(scroll->Offset(), seen);
}

} // namespace

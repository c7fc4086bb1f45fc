/*
 * Moves the map's camera with touches, wheel and keys sent through Input, steps frames, and reads
 * back its position, its scale and the words that callbacks added to the story. Each test calls
 * Build for the camera, the map, a thing to tap and a hidden touch mask. Told returns the story
 * and empties it, so a check covers only what happened since the one before.
 */
#include "Await.h"
#include "engine/draw/Screen.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/input/Collider.h"
#include "engine/input/Input.h"
#include "engine/layout/Canvas.h"
#include "engine/layout/Image.h"
#include "map/camera/ActCameraController.h"
#include "map/camera/MapBackground.h"
#include "map/camera/MapInputController.h"
#include "map/camera/OverMapScrollRect.h"
#include "map/camera/SceneCameraController.h"
#include "map/camera/UIEventMask.h"
#include "map/camera/YmCameraRejectCount.h"
#include "map/camera/YmTouchAbleGameObject.h"
#include "spare/YmCameraZoomHandler.h"
#include "ui/touch/YmCanvasEvent.h"

#include <gtest/gtest.h>

namespace {
using Phase = Touch::Phase;

// A map of 60 × 16 units under a view of 14.4 × 7.2, with something to tap in its middle.
class MapCameraTest : public testing::Test {
protected:
    Node *eye = Node::New("camera"), *world = Node::New("world");
    YmCameraController* camera = nullptr;
    YmTouchAbleGameObject* thing = nullptr;
    std::string story;

    template <class Controller = SceneCameraController, class Background = SBackground>
    void Build(float width = 60) {
        eye->Add<Camera>(), eye->Add<YmCamera2DFit>(), eye->Add<SceneCamera>();
        camera = eye->Add<Controller>();
        eye->Add<NormalModeInputController>();
        Sprite(0, {width, 16})->GetNode()->Add<Background>();

        Node* node = Sprite(0, {1, 1})->GetNode();
        node->Add<Collider>();
        thing = node->Add<MapTouchAbleGameObject>();
        thing->SetTouchedCallbackAction(Tell("tap "));

        // Sheet returns the inner node; the mask goes on the canvas above it, so hiding that hides
        // both. No touch may leave it showing.
        Node* mask = Sheet({2000, 2000})->Parent();
        mask->Add<UIEventMask>();
        mask->SetActive(false);
        Frame::Steps(2);
    }
    SpriteRenderer* Sprite(float x, glm::vec2 size) {
        auto* sprite = Node::New("sprite", world)->Add<SpriteRenderer>();
        sprite->GetNode()->SetPosition(glm::vec2(x, 0));
        // Sizes are in pixels at 100 to the unit: a map of 60 × 16 becomes 6000 × 1600.
        sprite->m_Size = size * 100.f;
        return sprite;
    }
    static Node* Sheet(glm::vec2 size) {
        Node *canvas = Node::New("canvas"), *sheet = Node::New("sheet", canvas);
        canvas->Add<Canvas>()->m_SortingLayer = SortingLayer::UI;
        sheet->SetRect({.extra = size});
        sheet->Add<Image>();
        return sheet;
    }
    std::function<void()> Tell(std::string word) {
        return [=, this] { story += word; };
    }
    std::string Told() { return std::exchange(story, {}); }
    float X() const { return eye->Position().x; }

    // In pixels from the middle of the screen.
    static void Finger(Phase phase, float x, int finger = 0) {
        // The view of 14.4 × 7.2 units is 1440 × 720 pixels, which puts the middle at 720, 360.
        Input::SendTouch(finger, phase, {720 + x, 360});
        Frame::Step();
    }
    // Goes the way in ten equal steps of a frame each and leaves the finger down; the caller ends
    // the touch.
    static void Pull(float from, float to) {
        Finger(Phase::Began, from);
        for (int step = 1; step <= 10; ++step) Finger(Phase::Moved, from + (to - from) * step / 10);
    }
    // The pause after the tap decides whether the next one still belongs to the same series.
    static void Tap(float pause) {
        Finger(Phase::Began, 0), Finger(Phase::Ended, 0);
        Frame::For(pause);
    }
};

TEST_F(MapCameraTest, SticksToTheFingerSlidesOnAndSpringsBack) {
    Build();
    // The map reaches 30 units to the side and the view 7.2, so the camera may go 22.8 from the
    // middle; up and down it is 8 - 3.6 = 4.4.
    EXPECT_NEAR(camera->rightBound, 30 - 7.2, 0.001);
    EXPECT_NEAR(camera->bottomBound, -8 + 3.6, 0.001);
    Pull(0, -500);
    // The finger goes 500 pixels in steps of 50. One step is used up in turning the touch into a
    // drag, so 450 pixels, or 4.5 units, move the camera, against the finger's way.
    EXPECT_NEAR(X(), 4.5, 0.001); // the first step made it a drag
    Finger(Phase::Ended, -500);
    Frame::For(2);
    EXPECT_GT(X(), 6);
    EXPECT_EQ(Told(), "");

    for (bool springs : {true, false}) {
        camera->m_OutRect = springs;
        camera->SetCameraPosition({camera->leftBound, 0});
        Pull(0, 500);
        // With m_OutRect the camera follows the finger more than 4 units past its bound and then
        // springs back. Without it, it never gets that far. Either way it comes to rest on the
        // bound.
        EXPECT_EQ(X() < camera->leftBound - 4, springs);
        Finger(Phase::Ended, 500);
        Frame::For(2);
        EXPECT_NEAR(X(), camera->leftBound, 0.01);
    }
}

TEST_F(MapCameraTest, WheelAndArrowKeysMoveItAsFarOnASlowMachineAndNotUnderAPopup) {
    Build();
    auto roll = [&](float notches) {
        float before = X();
        Input::SendWheel(notches);
        Frame::For(1);
        return X() - before;
    };
    float way = roll(-2);
    EXPECT_GT(way, 2);
    // Longer frames must not change the distance: the same two notches back cover the same way to
    // within a fifth.
    Time::UseSteps(1 / 30.f);
    EXPECT_NEAR(roll(2), -way, way / 5);
    Time::UseSteps();

    Input::SendKey(Key::Left, true);
    Frame::For(5);
    Input::SendKey(Key::Left, false);
    Frame::For(2);
    EXPECT_NEAR(X(), camera->leftBound, 0.01);

    // A node with YmCanvasEvent stands for an open popup, and under it the wheel moves nothing.
    Node::New("popup")->Add<YmCanvasEvent>();
    EXPECT_NEAR(roll(-2), 0, 0.01);
}

TEST_F(MapCameraTest, ADragNeverEndsAsATap) {
    Build();
    // Ten pixels still make a tap and leave the camera where it is.
    Pull(0, 10), Finger(Phase::Ended, 10);
    Frame::For(1);
    EXPECT_EQ(Told(), "tap ");
    EXPECT_EQ(X(), 0);

    // One pixel more makes it a drag, which tells nothing at its end. Nor does a cancelled touch,
    // and neither may leave the mask behind.
    Finger(Phase::Began, 0), Finger(Phase::Moved, 11), Finger(Phase::Ended, 11);
    Pull(0, 20), Finger(Phase::Cancelled, 20);
    Frame::Step();
    EXPECT_EQ(Told(), "");
    EXPECT_FALSE(Scene::Find<UIEventMask>());
}

TEST_F(MapCameraTest, StandsStillUnderAPopupAndUnderAList) {
    Build();
    Node* popup = Node::New("popup");
    popup->Add<YmCanvasEvent>();
    Pull(0, 300), Finger(Phase::Ended, 300);
    EXPECT_EQ(X(), 0);
    popup->SetActive(false);

    Node *list = Sheet({600, 200}), *content = Node::New("content", list);
    content->SetRect({.extra = {200, 200}});
    list->Add<OverMapScrollRect>()->m_Content = content;
    Frame::Step();
    Pull(0, 300), Finger(Phase::Ended, 300);
    EXPECT_EQ(X(), 0);
    // The content is 200 wide and the list 600, so this pull starts beside the content, and there
    // the map does move.
    Pull(200, 500);
    EXPECT_LT(X(), -2);
}

TEST_F(MapCameraTest, GlidesSidewaysAsFarAsItMayAndTellsOnce) {
    Build();
    camera->EventEnable = false;
    // The target lies far past the left bound and off the middle line: x stops at the bound and y
    // stays 0.
    camera->MoveToLocation({-100, 3});
    OnEnd(camera->Arrival(), [&] {
        story += "left ";
        EXPECT_NEAR(X(), camera->leftBound, 0.1);
        // The next glide is asked for from within the first one's arrival, so each arrival must
        // tell once and in turn.
        camera->MoveToLocation({5, 0});
        OnEnd(camera->Arrival(), Tell("back "));
    });
    Frame::For(3);
    // While EventEnable is off the glide is held, not dropped; it goes on once the flag is set
    // again.
    EXPECT_EQ(X(), 0);
    camera->EventEnable = true;
    Frame::For(5);
    EXPECT_EQ(Told(), "left back ");
    EXPECT_NEAR(X(), 5, 0.1);
    EXPECT_EQ(eye->Position().y, 0);

    camera->FollowTarget(thing->GetNode(), true);
    Frame::For(3);
    EXPECT_NEAR(X(), 0, 0.01);
    Pull(0, 100);
    // A drag by the player ends the following, or the camera would be pulled back to its target.
    EXPECT_FALSE(camera->target);
}

TEST_F(MapCameraTest, AnActivityKeepsANarrowMapInTheMiddle) {
    Build<ActCameraController, ActBackground>(10);
    // This controller must not pass for the shared instance of the ordinary map.
    EXPECT_FALSE(YmCameraController::Instance());
    camera->SetCameraPosition({7, 3});
    // Set directly, x isn't held to any bound, though the map of 10 units is narrower than the
    // view. Only y is dropped. The drag below then brings the camera back to the middle.
    EXPECT_EQ(eye->Position(), glm::vec3(7, 0, 0));
    Pull(0, 300), Finger(Phase::Ended, 300);
    Frame::For(2);
    EXPECT_NEAR(X(), 0, 0.01);
}

TEST_F(MapCameraTest, TapsAreCounted) {
    Build();
    thing->SetTouchedDoubleCallbackAction(Tell("double "));
    thing->SetTouchedTrebleCallbackAction(Tell("treble "));
    // 0.35 s between taps is too long for a series, 0.2 s is not. Of the five quick taps, the
    // second adds a double and the third a treble, each told before its own tap; then the count
    // starts anew, so the fifth is a double again.
    Tap(0.35f), Tap(0.35f);
    EXPECT_EQ(Told(), "tap tap ");
    for (int i = 0; i < 5; ++i) Tap(0.2f);
    EXPECT_EQ(Told(), "tap double tap treble tap tap double tap ");

    thing->ResponseTouchEvent = false;
    Tap(0.5f);
    // ResponseTouchEvent keeps fingers out but not SimTouch. That swells the thing to 1.12 at once
    // and tells the tap later, within the half second below.
    thing->SimTouch();
    EXPECT_FLOAT_EQ(thing->GetNode()->Scale().x, 1.12f);
    EXPECT_EQ(Told(), "");
    Frame::For(0.5f);
    EXPECT_EQ(Told(), "tap ");
    EXPECT_EQ(thing->GetNode()->Scale().x, 1);
}

TEST_F(MapCameraTest, ALongPressBuildsUpAndEndsWithoutATap) {
    Build();
    int signals = 0;
    thing->SetTouchedLongTimeCallbackAction(Tell("long "));
    thing->SetTouchedLongTimeTriggerCallback([&] { ++signals; });
    Finger(Phase::Began, 0);
    Frame::For(1.5f);
    Finger(Phase::Ended, 0);
    EXPECT_EQ(Told(), "long ");
    // The trigger callback is called over and over while the finger rests, about 48 times here;
    // the long press then replaces the tap.
    EXPECT_NEAR(signals, 48, 1);

    // With a long press set up, a finger that moves off early tells the tap at once, before it is
    // lifted.
    Finger(Phase::Began, 0), Finger(Phase::Moved, 11);
    EXPECT_EQ(Told(), "tap ");
}

TEST_F(MapCameraTest, PinchAndWheelZoomWithinTheLimits) {
    Build();
    auto& zoom = YmCameraZoomHandler::Instance();
    // The zoom handler has to be handed the camera in each frame; this does so for as long as the
    // subscription lives.
    Subscription fed = Frame::On(Frame::Phase::Update, [&] { zoom.UpdateCamera(camera->CachedCamera()); });
    Input::SetHasTouch(true);
    for (float scale : {0.85f, 0.7f, 0.7f}) { // each pinch is measured by itself
        // The fingers go from 100 to 136 pixels apart. The first pinch brings the scale to 0.85,
        // the second to 0.7, and the third finds it at its lower limit.
        Finger(Phase::Began, 100), Finger(Phase::Began, 200, 1), Finger(Phase::Moved, 236, 1);
        Finger(Phase::Ended, 236, 1), Finger(Phase::Ended, 100);
        EXPECT_NEAR(camera->Fit()->CameraScale(), scale, 0.001);
    }
    Input::SetHasTouch(false);
    for (bool enabled : {false, true}) {
        zoom.SetEnbale(enabled);
        Input::SendWheel(-100);
        Frame::Step();
        // Switched off, the handler ignores the wheel and 0.7 stays; switched on, a roll this long
        // stops at the upper limit, 2.2.
        EXPECT_FLOAT_EQ(camera->Fit()->CameraScale(), enabled ? 2.2f : 0.7f);
    }
}

TEST_F(MapCameraTest, WhatIsFarAwayRestsAndIsBackInTheFrameOfAJump) {
    // At 17 a sprite is near enough to stay on, at 22 it is not. Of those at 22, one is exempt by
    // its component, one was off beforehand, and one lies outside the watched world.
    auto *close = Sprite(17, {1, 1}), *far = Sprite(22, {1, 1}), *exempt = Sprite(22, {1, 1}), *off = Sprite(22, {1, 1});
    auto* outside = Sprite(22, {1, 1});
    outside->GetNode()->SetParent(nullptr);
    exempt->GetNode()->Add<YmCameraRejectDisable>();
    off->SetEnabled(false);
    eye->Add<YmCameraRejectCount>()->m_World = world;
    Build();
    Frame::For(3);
    EXPECT_TRUE(close->Enabled() && exempt->Enabled() && outside->Enabled());
    EXPECT_FALSE(far->Enabled());

    camera->SetCameraPosition({22, 0});
    // One frame has to be enough, or a gap would be seen after a jump. What was off beforehand
    // must not be switched on with the rest.
    Frame::Step();
    EXPECT_TRUE(far->Enabled() && far->GetNode()->Get<YmCameraRejectShow>());
    EXPECT_FALSE(off->Enabled());
}
} // namespace

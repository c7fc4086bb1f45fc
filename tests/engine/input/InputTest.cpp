#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/input/Input.h"

#include <gtest/gtest.h>

TEST(InputTest, AClickCountsWhereItWasMadeAlthoughTheMouseMovedOnInTheSameFrame) {
    const glm::vec2 places[] = {{100, 100}, {700, 300}};
    for (auto place : places) Input::SendMouse(place), Input::SendButton(true), Input::SendMouse(place), Input::SendButton(false);
    Input::SendMouse({5, 5});
    for (auto place : places) {
        Frame::Step();
        EXPECT_TRUE(Input::MouseDown() && Input::MousePosition() == place);
        Frame::Step();
        EXPECT_TRUE(Input::MouseUp() && Input::MousePosition() == place);
    }
    Frame::Step();
    EXPECT_EQ(Input::MousePosition(), glm::vec2(5, 5));
}

TEST(InputTest, AFlickOfTheMouseBetweenTwoFramesMovesWhatItDragsBeforeItLetsGo) {
    Input::SendButton(true), Input::SendMouse({100, 0}), Input::SendMouse({300, 0}), Input::SendButton(false);
    Frame::Step();
    Frame::Step();
    EXPECT_TRUE(Input::MouseHeld() && Input::MousePosition() == glm::vec2(300, 0));
    Frame::Step();
    EXPECT_TRUE(Input::MouseUp());
}

// What happens between two frames is seen in full, one step a frame.
TEST(InputTest, FastFingersAreSeenInFull) {
    ResetEngine();
    Time::UseSteps();
    using enum Touch::Phase;
    auto phases = [] {
        std::vector<std::pair<int, Touch::Phase>> list;
        for (auto& touch : Input::Touches()) list.emplace_back(touch.finger, touch.phase);
        return list;
    };
    using List = std::vector<std::pair<int, Touch::Phase>>;

    Input::SendTouch(7, Began, {10, 20});
    Input::SendTouch(7, Moved, {15, 20});
    Input::SendTouch(7, Moved, {30, 20});
    Input::SendTouch(7, Ended, {30, 20});
    Input::SendTouch(8, Began, {5, 5});
    Input::SendTouch(7, Began, {1, 1}); // once more, before the first tap was seen
    Input::SendButton(true);
    Input::SendButton(false);

    Frame::Step();
    EXPECT_EQ(phases(), (List{{7, Began}, {8, Began}}));
    EXPECT_EQ(Input::MousePosition(), glm::vec2(10, 20));
    EXPECT_TRUE(Input::MouseDown() && Input::MouseHeld() && !Input::MouseUp());
    Frame::Step();
    EXPECT_EQ(phases(), (List{{7, Moved}, {8, Stationary}}));
    EXPECT_EQ(Input::Touches()[0].delta, glm::vec2(20, 0));
    EXPECT_TRUE(!Input::MouseDown() && !Input::MouseHeld() && Input::MouseUp());
    Frame::Step();
    EXPECT_EQ(phases(), (List{{7, Ended}, {8, Stationary}}));
    EXPECT_FALSE(Input::MouseUp());
    Frame::Step();
    EXPECT_EQ(phases(), (List{{8, Stationary}, {7, Began}}));
    ResetEngine();
}

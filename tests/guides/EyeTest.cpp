/*
 * Shows Eye taps with and without a visible answer, then popups with and without a cause, and
 * names the errors it must log.
 */
#include "guides/dev/player/Eye.h"

#include "engine/core/Log.h"
#include "engine/frame/Frame.h"
#include "engine/input/Input.h"
#include "engine/scene/Node.h"
#include "ExpectError.h"
#include "guides/dev/player/Finger.h"

#include <gtest/gtest.h>

namespace {

TEST(Eye, ItNoticesDeadButtonsAndPopupsThatNobodyAskedFor) {
    Eye eye;
    eye.Watch();
    auto look = [&] {
        for (int frame = 0; frame < 100; ++frame) Frame::Step();
    };
    Ref<Node> live(Node::New("btn_live")), dead(Node::New("btn_dead"));
    ExpectError("btn_dead do nothing");
    for (int i = 0; i < 3; ++i) {
        Finger::OnTap().Call(*live);
        // The new node is the visible answer; nothing on the scene changes after the tap on
        // btn_dead.
        Node::New("answer");
        look();
        Finger::OnTap().Call(*dead);
        look();
    }

    Input::SendKey(Key::Back, true);
    // One Back key covers both openings, but not the third one below.
    for (auto* line : {"Question over Page", "EventRules over Question"}) look(), Log::Info("opens: {}", line);
    look();
    ExpectError("nobody asked for Gift over EventRules");
    Log::Info("opens: Gift over EventRules");
    look();
}

} // namespace

#pragma once
#include "engine/core/Enum.h"

#include <glm/vec2.hpp>

#include <string>
#include <vector>

struct Touch {
    enum class Phase { Began, Moved, Stationary, Ended, Cancelled };
    int finger = 0; // stays the same while it is down
    Phase phase = Phase::Began;
    glm::vec2 position{0}, delta{0}; // screen pixels; delta since the last frame
};

// Back is the phone's back key, Escape on a keyboard.
#define KEYS(X) \
    X(Back, 0) X(Enter, 1) X(Backspace, 2) X(Delete, 3) X(Left, 4) X(Right, 5) X(Up, 6) X(Down, 7) X(Home, 8) X(End, 9) X(Tab, 10) X(Space, 11) X(Paste, 12) X(Debug, 13)
NAMED_ENUM(Key, KEYS)

// Fingers, mouse and keys as they are in this frame. Nothing here turns one into the other, but for the mouse's
// position, which follows the first finger.
class Input {
public:
    static const std::vector<Touch>& Touches(); // in the order in which they began; an ended one is listed for one frame
    static bool HasTouch();                     // the machine has a touch screen

    static glm::vec2 MousePosition();
    static bool MouseDown(int button = 0); // in this frame; 0 is the primary button
    static bool MouseHeld(int button = 0);
    static bool MouseUp(int button = 0); // in this frame
    static float Wheel();                // notches in this frame, up is positive

    static bool KeyDown(Key key); // in this frame; again while it is held
    static bool KeyHeld(Key key);
    static bool KeyUp(Key key);
    static const std::string& Typed(); // letters of this frame, while text is wanted
    static void WantText(bool wanted); // opens a phone's keyboard

    // What a test or a play does, as if from outside. It counts from the next frame on.
    static void SendTouch(int finger, Touch::Phase phase, glm::vec2 position);
    static void SendMouse(glm::vec2 position);
    static void SendButton(bool down, int button = 0);
    static void SendWheel(float notches);
    static void SendKey(Key key, bool down);
    static void SendText(std::string text);
    static void SetHasTouch(bool has);
};

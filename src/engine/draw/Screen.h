#pragma once
#include "engine/core/Object.h"
#include "engine/pictures/Pixels.h"
#include "engine/scene/Rect.h"

#include <glm/vec2.hpp>

class Picture;

// What the game is shown on. Points on it are counted in pixels from its lower left corner, upwards.
// Everything may change between two frames: a window is dragged, a phone is turned.
class Screen {
public:
    enum class Orientation { LandscapeLeft, LandscapeRight, Portrait };

    static glm::ivec2 Size(); // never 0: a minimised window keeps its last size
    static float Aspect();    // width / height
    static Orientation GetOrientation();
    static float Notch(); // how far the notch reaches in

    // What a test or a play wants to see. Resizes the window, if there is one.
    static void SetSize(glm::ivec2 size);
    static void SetOrientation(Orientation orientation);
    static void SetNotch(float pixels);

    static Pixels Shoot(float scale = 1); // what all cameras show, also without a window
    static Ref<Picture> Blurred();        // the same out of focus, to stand behind a popup; none when nothing is drawn
    static void ShootAt(float seconds, std::filesystem::path file); // writes it after so much game time, then the game quits

private:
    friend class Window;
    static void Take(glm::ivec2 size); // what the window has now
};

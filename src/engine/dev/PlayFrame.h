#pragma once
#include "engine/frame/Frame.h"

#include <functional>

// How a play takes a frame. Whoever wants to measure them sets another: play.Keep<PlayFrame>() = {...};
struct PlayFrame {
    std::function<void()> take = Frame::Step;
};

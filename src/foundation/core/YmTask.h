#pragma once
#include "engine/frame/Task.h"

struct YmTask {
    // Real time, whatever the game's speed. 0 goes on at once, 1 in a later frame.
    static Wait Delay(int milliseconds) { return Milliseconds(milliseconds); }
};

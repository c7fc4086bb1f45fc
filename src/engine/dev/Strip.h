#pragma once
#include "engine/pictures/Pixels.h"

// Moments of what moves on the screen, side by side in one picture. Steps the game through them; what never changes
// around them is cut off.
class Strip {
public:
    static Pixels Shoot(float seconds, int moments = 12);
};

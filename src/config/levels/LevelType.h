#pragma once
#include "engine/core/Enum.h"

// Which kind of play a level belongs to.
#define LEVEL_TYPES(X) \
    X(MainLine, 0) \
    X(Pink, 10) /* a finished level of the main line, played again */ \
    X(Yacht, 900) \
    X(DiningCar, 901) \
    X(Season, 902) \
    X(EndlessChallenge, 903) /* the star-chef show */
NAMED_ENUM(LevelType, LEVEL_TYPES)

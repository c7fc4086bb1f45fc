#pragma once
#include "engine/Enum.h"

// How a device starts to cook.
#define CF3_MODES(X) \
    X(手动, 0) /* the player starts each cooking */ \
    X(自动全部同时烹饪, 11) /* by itself, all slots at once */ \
    X(自动烹饪直到_设备ID1满, 12) /* by itself until device m1 is full */ \
    X(自动全部单独烹饪, 21) /* by itself, each slot on its own */
NAMED_ENUM(Enum_CF3_m, CF3_MODES)

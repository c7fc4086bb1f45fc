#pragma once
#include "engine/Enum.h"

// Where the speaker stands.
#define CD2_2_SIDES(X) \
    X(自动, 0) /* automatic */ \
    X(左, 1) /* left */ \
    X(右, 2) /* right */
NAMED_ENUM(Enum_CD2_2_d, CD2_2_SIDES)

// The kind of a line.
#define CD2_2_LINES(X) \
    X(默认对话, 0) /* dialogue */ \
    X(插图_插图ID1, 2) /* illustration, its id in p1 */
NAMED_ENUM(Enum_CD2_2_st, CD2_2_LINES)

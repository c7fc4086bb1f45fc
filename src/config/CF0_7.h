#pragma once
#include "engine/Enum.h"

#define CF0_7_KINDS(X) \
    X(未定义, 0) /* undefined */ \
    X(顾客默认配置, 1) /* customers everywhere */ \
    X(顾客配置, 2) /* customers of one kitchen */ \
    X(餐厅默认连击配置, 11) /* combos and prices everywhere */ \
    X(餐厅连击配置, 12) /* combos and prices of one kitchen */
NAMED_ENUM(Enum_CF0_7_t, CF0_7_KINDS)

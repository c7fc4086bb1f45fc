#pragma once
#include "engine/Enum.h"

#define CF2_2_KINDS(X) \
    X(店铺内顾客点菜, 1) /* a customer who already waits */ \
    X(默认烹饪设备内的食物, 2) /* a food that already lies in a device */ \
    X(固定顺序出现的顾客, 11) /* customers in a fixed order */
NAMED_ENUM(Enum_CF2_2_p, CF2_2_KINDS)

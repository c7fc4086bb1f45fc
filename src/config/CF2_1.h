#pragma once
#include "engine/Enum.h"

// What ends the day.
#define CF2_1_MODES(X) \
    X(顾客模式, 100001) /* a number of customers */ \
    X(时间模式, 100002) /* a time */
NAMED_ENUM(Enum_CF2_1_m, CF2_1_MODES)

// What has to be earned.
#define CF2_1_TARGETS(X) \
    X(获得一定金币, 100101) /* coins */ \
    X(获得一定点赞, 100102) /* likes */ \
    X(上一定的菜品, 100103) /* dishes */
NAMED_ENUM(Enum_CF2_1_t, CF2_1_TARGETS)

// Whether upgrades are recommended.
#define CF2_1_TIPS(X) \
    X(无, 0) /* none */ \
    X(提示, 1) /* show the tip */
NAMED_ENUM(Enum_CF2_1_up, CF2_1_TIPS)

// What loses the level.
#define CF2_1_LOSSES(X) \
    X(无, 0) /* nothing */ \
    X(生气, 1) /* a customer leaves angry */ \
    X(烤糊, 2) /* a food burns */ \
    X(垃圾, 3) /* a food is thrown away */ \
    X(生气_烤糊, 4) /* 1 or 2 */ \
    X(生气_垃圾, 5) /* 1 or 3 */ \
    X(烤糊_垃圾, 6) /* 2 or 3 */ \
    X(生气_烤糊_垃圾, 7) /* 1, 2 or 3 */ \
    X(随机一个, 11) /* one of 1 to 3, drawn */ \
    X(随机两个, 12) /* one of 4 to 6, drawn */ \
    X(全随机, 13) /* one of 1 to 7, drawn */
NAMED_ENUM(Enum_CF2_1_lc, CF2_1_LOSSES)

#define CF2_1_DIFFICULTIES(X) \
    X(主线关卡, 0) /* main line */ \
    X(主线困难关卡, 1) /* main line, hard */
NAMED_ENUM(Enum_CF2_1_lt, CF2_1_DIFFICULTIES)

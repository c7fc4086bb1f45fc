#pragma once
#include "engine/Enum.h"

#define CF1_KINDS(X) \
    X(关卡目标为上一定菜品时候每份菜的价格, 1) /* price of a dish when the goal is dishes */ \
    X(关卡目标为获得点赞的时候每份菜的价格, 2) /* price of a dish when the goal is likes */ \
    X(顾客刷新难度星级, 11) /* how customers arrive */ \
    X(首个顾客刷新时间配置, 12) /* when the first customer arrives */ \
    X(顾客速度配置, 13) /* how fast customers walk */ \
    X(顾客上菜手速间隔时间, 15) /* quick serving: within these milliseconds */ \
    X(顾客上菜触发手速效果耐心值, 16) /* quick serving: patience that triggers it */ \
    X(耐心值难度星级, 21) /* patience */ \
    X(烤糊难度星级, 22) /* seconds until done food burns */ \
    X(随机菜品池配置, 31) /* dish pool */ \
    X(顾客随机池配置, 32) /* customer pool */ \
    X(初始设备等级, 201) /* first level of a device */ \
    X(初始食物等级, 202) /* first level of a food */ \
    X(设备解锁后最低等级, 205) /* lowest level of a device once unlocked */ \
    X(食物解锁后最低等级, 206) /* lowest level of a food once unlocked */ \
    X(新菜品强引导, 290) /* new-dish guide, strong */ \
    X(新菜品弱引导, 291) /* new-dish guide, weak */ \
    X(智能提示_顾客点菜ID1_如果有菜ID2_提示点菜ID3, 301) \
    X(智能提示_顾客点菜ID1_如果有菜ID2_忽略提示当前点菜, 302) \
    X(智能提示_顾客点菜ID1_设备ID2没有空位_忽略提示当前点菜, 303) \
    X(智能提示_顾客点菜ID1_设备ID2有空位_提示点击设备ID3, 304) \
    X(智能提示_顾客点菜ID1_如果有菜ID2_提示点击设备ID3, 305) \
    X(智能提示_顾客点菜ID1_提示点击设备ID2, 399)
NAMED_ENUM(Enum_CF1_p, CF1_KINDS)

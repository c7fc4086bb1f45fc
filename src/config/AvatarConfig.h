#pragma once
#include "engine/Enum.h"

#define AVATAR_TYPES(X) \
    X(头像, 1001) /* avatar */ \
    X(头像框, 1002) /* frame */
NAMED_ENUM(Enum_AvatarConfig_Type, AVATAR_TYPES)

// How an avatar is unlocked.
#define AVATAR_UNLOCKS(X) \
    X(免费, 0) /* free */ \
    X(钻石解锁, 20001) /* bought with diamonds */ \
    X(金币解锁, 20002) /* bought with coins */ \
    X(关卡解锁, 20003) /* by a level */ \
    X(礼包解锁, 20004) /* by a pack */ \
    X(活动解锁, 20005) /* by an activity */
NAMED_ENUM(Enum_AvatarConfig_UnlockType, AVATAR_UNLOCKS)

// When it is locked again.
#define AVATAR_RESETS(X) \
    X(无, 0) /* never */ \
    X(每月1号0点重置, 3001) /* on the first of each month */
NAMED_ENUM(Enum_AvatarConfig_PurchaseResetType, AVATAR_RESETS)

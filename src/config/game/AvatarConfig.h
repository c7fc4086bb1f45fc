#pragma once
#include "engine/frame/DateTime.h"
#include "foundation/tables/Table.h"

#define AVATAR_TYPES(X) \
    X(头像, 1001)   /* avatar */ \
    X(头像框, 1002) /* frame */
NAMED_ENUM(Enum_AvatarConfig_Type, AVATAR_TYPES)

// How an avatar is unlocked.
#define AVATAR_UNLOCKS(X) \
    X(免费, 0)         /* free */ \
    X(钻石解锁, 20001) /* bought with diamonds */ \
    X(金币解锁, 20002) /* bought with coins */ \
    X(关卡解锁, 20003) /* by a level */ \
    X(礼包解锁, 20004) /* by a pack */ \
    X(活动解锁, 20005) /* by an activity */
NAMED_ENUM(Enum_AvatarConfig_UnlockType, AVATAR_UNLOCKS)

// When it is locked again.
#define AVATAR_RESETS(X) \
    X(无, 0)                /* never */ \
    X(每月1号0点重置, 3001) /* on the first of each month */
NAMED_ENUM(Enum_AvatarConfig_PurchaseResetType, AVATAR_RESETS)

// An avatar or a frame around it.
struct AvatarConfig {
    static constexpr int DefaultAvatar = 8010, DefaultFrame = 9010, FirstFrame = 9001;
    static std::string PictureOf(int id);

    int id = 0;
    Enum_AvatarConfig_Type Type_enum{};
    int diamon = 0, coin = 0; // prices
    std::string level;        // "12-3": unlocked by 3 stars in the world's level 12
    Enum_AvatarConfig_UnlockType UnlockType_enum{};
    int descrption1 = 0, descrption2 = 0; // texts: how to get it, and what is filled in there
    Enum_AvatarConfig_PurchaseResetType PurchaseResetType_enum{};
    std::string availableDate, expireDate; // first and last day, yyyyMMdd; empty: always
    void Describe(Fields& f) {
        f("id", &id), f("Type", &Type_enum), f("diamon", &diamon), f("coin", &coin), f("level", &level);
        f("UnlockType", &UnlockType_enum), f("descrption1", &descrption1).To("text"), f("descrption2", &descrption2).To("text");
        f("PurchaseResetType", &PurchaseResetType_enum), f("availableDate", &availableDate), f("expireDate", &expireDate);
    }

    bool IsUnlocked() const; // unlocks one whose level is reached, and locks a monthly one in a new month
    void Unlock() const;
    bool IsViewed() const;
    void SetViewed() const;
    bool isCurrencyLock() const; // it is bought with coins or diamonds
    bool IsInAvailableLevel() const;
    bool IsInAvailableDate() const;
    void UpdateAvatarUnlockedDateTime() const;
    DateTime GetAvatarUnlockedDateTime() const;
};

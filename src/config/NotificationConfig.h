#pragma once
#include "engine/Enum.h"

#define NOTIFICATION_KINDS(X) \
    X(日常通知, 201) /* daily */ \
    X(活动通知1, 202) /* activity */ \
    X(活动通知2, 203) /* activity */ \
    X(召回通知, 204) /* come back */
NAMED_ENUM(Enum_NotificationConfig_NoticeType, NOTIFICATION_KINDS)

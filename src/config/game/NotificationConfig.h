#pragma once
#include "foundation/tables/Table.h"

#define NOTIFICATION_KINDS(X) \
    X(日常通知, 201)  /* daily */ \
    X(活动通知1, 202) /* activity */ \
    X(活动通知2, 203) /* activity */ \
    X(召回通知, 204)  /* come back */
NAMED_ENUM(Enum_NotificationConfig_NoticeType, NOTIFICATION_KINDS)

// A message that the phone shows while the game is closed.
struct NotificationConfig {
    int id = 0;
    int title = 0, body = 0; // texts
    int weekday = 0, hourOfDay = 0;
    Enum_NotificationConfig_NoticeType NoticeType_enum{};
    int interval = 0, startTime = 0; // hours
    void Describe(Fields& f) {
        f("id", &id), f("title", &title).To("text"), f("body", &body).To("text"), f("weekday", &weekday), f("hourOfDay", &hourOfDay);
        f("NoticeType", &NoticeType_enum), f("interval", &interval), f("startTime", &startTime);
    }
};

#pragma once
#include "economy/calendar/Stamps.h"
#include "engine/core/Enum.h"

#define REFRESH_TYPES(X) \
    X(每天0点刷新, 1001)           /* daily */ \
    X(每周六0点刷新, 1002)         /* Saturday */ \
    X(每月1号0点刷新, 1003)        /* the first of a month */ \
    X(每天8点刷新, 1004)           /* daily at eight */ \
    X(每周一0点刷新, 1005)         /* Monday */ \
    X(每周日0点刷新, 1006)         /* Sunday */ \
    X(每周四0点刷新, 1007)         /* Thursday */ \
    X(每周三0点刷新, 1008)         /* Wednesday */ \
    X(三天后刷新, 1009)            /* after three whole days */ \
    X(每24小时刷新, 1010)          /* every 24 hours */ \
    X(每周五0点刷新, 1011)         /* Friday */ \
    X(每周二周六0点刷新, 1012)     /* Tuesday and Saturday */ \
    X(每周二周天0点刷新, 1013)     /* Tuesday and Sunday */ \
    X(每周一周五0点刷新, 1014)     /* Monday and Friday */ \
    X(每周一周三0点刷新, 1015)     /* Monday and Wednesday */ \
    X(每7天刷新, 1016)             /* every seven days */ \
    X(每周三周六0点刷新, 1017)     /* Wednesday and Saturday */ \
    X(每月第一个周五0点刷新, 1018) /* a month's first Friday */
NAMED_ENUM(Enum_PopupDataConfig_DisplayRefreshType, REFRESH_TYPES)

// When a row whose time has run out begins again.
struct RefreshCycle {
    using Stamp = Stamps::Stamp;
    enum class Rule {
        Days,        // so many calendar days later, from an hour on
        Weekday,     // at the next such midnight
        Weekdays,    // when whole periods of 24 hours have led onto one of them
        Month,       // in another month
        FirstFriday, // of a month
        FullDay,     // 24 hours later
    };
    enum class Meanwhile { Holds, Open, Closed }; // what the row is until then; one that holds is open only before its first start

    Enum_PopupDataConfig_DisplayRefreshType type;
    Rule rule;
    unsigned weekdays = 0;
    int days = 0, hour = 0;
    bool endsFinish = false; // a finished mark expires by the same rule
    Meanwhile meanwhile = Meanwhile::Holds;

    static const RefreshCycle* Of(Enum_PopupDataConfig_DisplayRefreshType type); // none for a row that runs once
    bool HasCome(Stamp since, Stamp now) const;
    Stamp AlignedStart(Stamp now) const; // the refresh moment that now belongs to
};

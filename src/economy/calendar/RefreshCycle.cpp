/*
 * Holds the refresh rules as a table and answers two questions about them: whether a row that
 * began at `since` may begin again, and which refresh moment `now` belongs to. A caller looks up
 * its rule with `Of` and then asks that entry. The answers are computed from the arguments and the
 * constant table alone, so nothing needs to be reset between calls.
 */
#include "economy/calendar/RefreshCycle.h"

#include <algorithm>

using namespace Stamps;
using enum Enum_PopupDataConfig_DisplayRefreshType;
using enum RefreshCycle::Rule;

// An entry with a weekday rule needs at least one bit in `weekdays`, or the search in Stamps finds
// no day to stop at.
static constexpr RefreshCycle cycles[] = {
    {.type = 每天0点刷新, .rule = Days, .days = 1, .endsFinish = true},
    {.type = 每天8点刷新, .rule = Days, .days = 1, .hour = 8},
    {.type = 三天后刷新, .rule = Days, .days = 4},
    {.type = 每7天刷新, .rule = Days, .days = 7},
    {.type = 每周一0点刷新, .rule = Weekday, .weekdays = Monday, .endsFinish = true},
    {.type = 每周三0点刷新, .rule = Weekday, .weekdays = Wednesday},
    {.type = 每周四0点刷新, .rule = Weekday, .weekdays = Thursday, .endsFinish = true},
    {.type = 每周五0点刷新, .rule = Weekday, .weekdays = Friday, .endsFinish = true},
    {.type = 每周六0点刷新, .rule = Weekday, .weekdays = Saturday, .endsFinish = true},
    {.type = 每周日0点刷新, .rule = Weekday, .weekdays = Sunday},
    {.type = 每周二周六0点刷新, .rule = Weekdays, .weekdays = Tuesday | Saturday, .endsFinish = true},
    {.type = 每周二周天0点刷新, .rule = Weekdays, .weekdays = Tuesday | Sunday, .endsFinish = true},
    {.type = 每周一周五0点刷新, .rule = Weekdays, .weekdays = Monday | Friday, .endsFinish = true},
    {.type = 每周一周三0点刷新, .rule = Weekdays, .weekdays = Monday | Wednesday},
    {.type = 每周三周六0点刷新, .rule = Weekdays, .weekdays = Wednesday | Saturday},
    {.type = 每月1号0点刷新, .rule = Month, .endsFinish = true, .meanwhile = RefreshCycle::Meanwhile::Open},
    {.type = 每月第一个周五0点刷新, .rule = FirstFriday, .meanwhile = RefreshCycle::Meanwhile::Closed},
    {.type = 每24小时刷新, .rule = FullDay, .meanwhile = RefreshCycle::Meanwhile::Open},
};

const RefreshCycle* RefreshCycle::Of(Enum_PopupDataConfig_DisplayRefreshType type) {
    auto found = std::ranges::find(cycles, type, &RefreshCycle::type);
    return found == std::end(cycles) ? nullptr : found;
}

bool RefreshCycle::HasCome(Stamp since, Stamp now) const {
    switch (rule) {
    case Days: return DayNumber(now) - DayNumber(since) >= days && now - Midnight(now) >= hour * Hour;
    case Weekday: return now > FirstAfter(weekdays, since);
    // From Tuesday 18:00 with Tuesday and Saturday, the next such day is 4 days on, so 4 full
    // periods must pass: it comes on Saturday at 18:00, not at midnight.
    case Weekdays: return (now - since) / Day >= DayNumber(FirstAfter(weekdays, since)) - DayNumber(since);
    case Month: return since < FirstOfMonth(now);
    case FirstFriday: return since < AlignedStart(now) && now >= AlignedStart(now);
    case FullDay: return now >= since + Day;
    }
    return false;
}

// The result can lie ahead of `now`: at 7:00 with hour 8 it is 8:00 of the same day.
Stamp RefreshCycle::AlignedStart(Stamp now) const {
    switch (rule) {
    case Days: return Midnight(now) + hour * Hour;
    case Weekday:
    case Weekdays: return Latest(weekdays, now);
    case Month: return FirstOfMonth(now);
    // `FirstAfter` starts looking on the following day, so the step back lets the 1st itself be
    // the Friday.
    case FirstFriday: return FirstAfter(Friday, FirstOfMonth(now) - Day);
    case FullDay: break;
    }
    return now;
}

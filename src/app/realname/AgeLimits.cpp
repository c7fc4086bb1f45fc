/*
 * Finds the limits of an age band, and works out from a given time how long minors may still play
 * and when they may next start.
 */
#include "app/realname/AgeLimits.h"

#include <algorithm>

namespace {
using enum AgeState;
constexpr int Begins = 20, Ends = 21;
constexpr AgeLimits limits[] = {
    {未认证, false, false, AgeLimits::NoLimit, AgeLimits::NoLimit, ""},
    {成年, false, true, AgeLimits::NoLimit, AgeLimits::NoLimit, ""},
    {年龄16到18, true, true, 10000, 40000, "16周岁-18周岁"},
    {年龄8到16, true, true, 5000, 20000, "8周岁-16周岁"},
    {年龄8岁以下, true, false, 0, 0, "未满8周岁"},
};
} // namespace

// The result is used unchecked, so each band passed in needs its row above.
const AgeLimits& AgeLimits::Of(AgeState band) { return *std::ranges::find(limits, band, &AgeLimits::band); }

bool AgeLimits::BetweenPM20To21(DateTime now) { return now >= now.Date().AddHours(Begins) && now <= now.Date().AddHours(Ends); }

// At 20:15 on a Friday this gives 45 * 60 = 2700.
std::int64_t AgeLimits::GetPlayedLastSeconds18(DateTime now) {
    return InPlayWindow(now) ? std::int64_t((now.Date().AddHours(Ends) - now).TotalSeconds()) : 0;
}

// Friday 19:00 gives 20:00 that day, Friday 20:30 gives 20:30 itself, and Sunday 21:00 gives
// Friday 20:00.
DateTime AgeLimits::GetNextPlayTime18(DateTime now) {
    if (IsHoliday18(now) && now.Hour() < Ends) return std::max(now, now.Date().AddHours(Begins));
    DateTime day = now.Date().AddDays(1);
    while (!IsHoliday18(day)) day = day.AddDays(1);
    return day.AddHours(Begins);
}

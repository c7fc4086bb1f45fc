#pragma once
#include "engine/frame/DateTime.h"

// The popup table's reckoning with time stamps: whole seconds from 1970 to a local time.
namespace Stamps {

using Stamp = std::int64_t;
constexpr Stamp Hour = 3600, Day = 24 * Hour;

// Days of the week as bits, so that a set of them is one number.
enum : unsigned { Sunday = 1, Monday = 2, Tuesday = 4, Wednesday = 8, Thursday = 16, Friday = 32, Saturday = 64, EveryDay = 127 };

constexpr Stamp DayNumber(Stamp stamp) { return stamp / Day; }
constexpr Stamp Midnight(Stamp stamp) { return DayNumber(stamp) * Day; }
constexpr bool IsOn(unsigned weekdays, Stamp stamp) { return weekdays >> (DayNumber(stamp) + 4) % 7 & 1; } // 1970 began on a Thursday

// Midnight of the last such day up to this one, and of the first one after it.
constexpr Stamp Latest(unsigned weekdays, Stamp stamp) { return IsOn(weekdays, stamp) ? Midnight(stamp) : Latest(weekdays, stamp - Day); }
constexpr Stamp FirstAfter(unsigned weekdays, Stamp stamp) {
    return IsOn(weekdays, stamp + Day) ? Midnight(stamp + Day) : FirstAfter(weekdays, stamp + Day);
}

inline DateTime DateOf(Stamp stamp) { return DateTime(1970, 1, 1) + TimeSpan{stamp * TimeSpan::TicksASecond}; }
inline Stamp Of(DateTime date) { return (date - DateTime(1970, 1, 1)).ticks / TimeSpan::TicksASecond; }
inline Stamp FirstOfMonth(Stamp stamp) { return Midnight(stamp) - (DateOf(stamp).Day() - 1) * Day; }

} // namespace Stamps

#pragma once
#include "app/realname/YmIDCard.h"

// What a player of an age may do. Amounts are in fen.
struct AgeLimits {
    static constexpr int NoLimit = -1;

    AgeState band;
    bool minor, canPay;
    int once, month;
    const char* name; // as the notices call it

    static const AgeLimits& Of(AgeState band);

    // ---- minors play on Fridays, Saturdays and Sundays, from 20:00 to 21:00
    static bool IsHoliday18(DateTime now) { return now.DayOfWeek() == 5 || IsHoliday(now); }
    static bool BetweenPM20To21(DateTime now);
    static bool InPlayWindow(DateTime now) { return IsHoliday18(now) && BetweenPM20To21(now); }
    static std::int64_t GetPlayedLastSeconds18(DateTime now); // 0 outside the hour
    static DateTime GetNextPlayTime18(DateTime now);

    static bool IsHoliday(DateTime now) { return now.DayOfWeek() == 6 || now.DayOfWeek() == 0; }
    static bool BetweenPM22ToAm8(DateTime now) { return now.TimeOfDay() > TimeSpan::Hours(22) || now.Hour() < 8; }
    static bool IsPlayedYesterday(DateTime time, DateTime now) { return time <= now.Date(); }
};

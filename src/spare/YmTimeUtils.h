/*
 * Turns dates into seconds since 1970 and back by plain subtraction and addition, without
 * converting zones. DefaultDate is the zero for both ways, so the two undo each other.
 */
#pragma once
#include "engine/frame/Time.h"

// Seconds since 1970 as plain dates: local time counts as it is shown.
class YmTimeUtils {
public:
    static DateTime DefaultDate() { return DateTime(1970, 1, 1); }

    static double GetCurrentUnixTimestamp() { return Seconds(Time::Clock()); }
    // Weeks are counted into the days: 1 week and 2 days add 9 days.
    static double GetCurrentUnixTimestampWithExtraTime(int weeks, int days, int hours, int minutes, int seconds) {
        return Seconds(Time::Clock().AddDays(weeks * 7 + days).AddHours(hours).AddMinutes(minutes).AddSeconds(seconds));
    }
    // Takes off hours, minutes and seconds: 14:30:15.250 becomes 00:00:00.250.
    static double GetCurrentDayUnixTimestamp() { // its milliseconds stay
        DateTime now = Time::Clock();
        return Seconds(now.AddHours(-now.Hour()).AddMinutes(-now.Minute()).AddSeconds(-now.Second()));
    }
    static double GetUnixTimestampFromDateTime(DateTime target) { return Seconds(target); }
    static DateTime GetDateTimeFromUnixTime(double seconds) { return DefaultDate().AddSeconds(seconds); }

private:
    // Keeps fractions, and is negative before 1970.
    static double Seconds(DateTime time) { return (time - DefaultDate()).TotalSeconds(); }
};

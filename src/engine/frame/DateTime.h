#pragma once
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// A length of time in ticks of 100 ns.
struct TimeSpan {
    static constexpr std::int64_t TicksASecond = 10'000'000;
    std::int64_t ticks = 0;

    static constexpr TimeSpan Seconds(double seconds) { return {std::int64_t(seconds * TicksASecond)}; }
    static constexpr TimeSpan Minutes(double minutes) { return Seconds(minutes * 60); }
    static constexpr TimeSpan Hours(double hours) { return Seconds(hours * 3600); }
    static constexpr TimeSpan Days(double days) { return Seconds(days * 86400); }
    constexpr double TotalSeconds() const { return double(ticks) / TicksASecond; }
    constexpr double TotalHours() const { return TotalSeconds() / 3600; }
    constexpr int Days() const { return int(ticks / TicksASecond / 86400); }
    constexpr int Hours() const { return int(ticks / TicksASecond / 3600 % 24); }
    constexpr int Minutes() const { return int(ticks / TicksASecond / 60 % 60); }
    constexpr int Seconds() const { return int(ticks / TicksASecond % 60); }
    auto operator<=>(const TimeSpan&) const = default;
    constexpr TimeSpan operator+(TimeSpan other) const { return {ticks + other.ticks}; }
    constexpr TimeSpan operator-(TimeSpan other) const { return {ticks - other.ticks}; }
    constexpr TimeSpan operator-() const { return {-ticks}; }
};

// A date and time of day in ticks of 100 ns since the first of January of year 1: local, UTC, or neither.
struct DateTime {
    enum class Zone { None, Utc, Local };
    std::int64_t ticks = 0;
    Zone zone = Zone::None;

    DateTime() = default;
    constexpr DateTime(std::int64_t ticks, Zone zone) : ticks(ticks), zone(zone) {}
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0, Zone zone = Zone::None);

    static DateTime FromUnix(double seconds); // UTC
    double ToUnix() const;                    // local time counts as this machine's

    int Year() const;
    int Month() const;
    int Day() const;
    int Hour() const;
    int Minute() const;
    int Second() const;
    int Millisecond() const;
    int DayOfWeek() const; // 0 is Sunday
    int DayOfYear() const;
    int WeekOfYear() const; // weeks start on Monday, week 1 holds 1 January
    DateTime Date() const;  // its midnight
    TimeSpan TimeOfDay() const;
    DateTime AddYears(int years) const;
    DateTime AddMonths(int months) const;
    DateTime AddDays(double days) const { return *this + TimeSpan::Days(days); }
    DateTime AddHours(double hours) const { return *this + TimeSpan::Hours(hours); }
    DateTime AddMinutes(double minutes) const { return *this + TimeSpan::Minutes(minutes); }
    DateTime AddSeconds(double seconds) const { return *this + TimeSpan::Seconds(seconds); }
    DateTime ToLocal() const;
    DateTime ToUtc() const;

    // Patterns of yyyy MM dd HH mm ss and anything between them, such as "yyyyMMdd_HHmmss".
    std::string Text(std::string_view pattern = "yyyy-MM-dd HH:mm:ss") const;
    static std::optional<DateTime> Parse(std::string_view text, std::string_view pattern, Zone zone = Zone::None);
    static int DaysInMonth(int year, int month);

    // Compared by their ticks alone, whatever their zone.
    bool operator==(const DateTime& other) const { return ticks == other.ticks; }
    auto operator<=>(const DateTime& other) const { return ticks <=> other.ticks; }
    DateTime operator+(TimeSpan span) const { return {ticks + span.ticks, zone}; }
    DateTime operator-(TimeSpan span) const { return {ticks - span.ticks, zone}; }
    TimeSpan operator-(const DateTime& other) const { return {ticks - other.ticks}; }
};

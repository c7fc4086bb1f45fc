#include "engine/frame/DateTime.h"

#include <fmt/format.h>
#include <algorithm>
#include <chrono>
#include <cmath>
#include <ctime>

namespace {

constexpr std::int64_t SecondTicks = TimeSpan::TicksASecond, DayTicks = 86400 * SecondTicks;
constexpr std::int64_t UnixDay = 719162; // days from year 1 to 1970

std::chrono::year_month_day Calendar(std::int64_t ticks) { return std::chrono::sys_days(std::chrono::days(ticks / DayTicks - UnixDay)); }
std::int64_t DayNumber(int year, int month, int day) {
    using namespace std::chrono;
    return sys_days(std::chrono::year(year) / month / day).time_since_epoch().count() + UnixDay;
}
std::int64_t OffsetAt(std::time_t unixTime) { // of local time from UTC, in seconds
    std::tm local{};
    localtime_r(&unixTime, &local);
    return local.tm_gmtoff;
}
std::int64_t UnixSeconds(std::int64_t ticks) { return ticks / SecondTicks - UnixDay * 86400; }

} // namespace

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, Zone zone)
    : ticks(DayNumber(year, month, day) * DayTicks + (hour * 3600ll + minute * 60 + second) * SecondTicks), zone(zone) {}

DateTime DateTime::FromUnix(double seconds) {
    double whole = std::floor(seconds);
    return {(std::int64_t(whole) + UnixDay * 86400) * SecondTicks + std::int64_t((seconds - whole) * SecondTicks), Zone::Utc};
}
double DateTime::ToUnix() const {
    DateTime utc = zone == Zone::Local ? ToUtc() : *this;
    return double(utc.ticks - UnixDay * DayTicks) / SecondTicks;
}

int DateTime::Year() const { return int(Calendar(ticks).year()); }
int DateTime::Month() const { return int(unsigned(Calendar(ticks).month())); }
int DateTime::Day() const { return int(unsigned(Calendar(ticks).day())); }
int DateTime::Hour() const { return int(ticks / SecondTicks / 3600 % 24); }
int DateTime::Minute() const { return int(ticks / SecondTicks / 60 % 60); }
int DateTime::Second() const { return int(ticks / SecondTicks % 60); }
int DateTime::Millisecond() const { return int(ticks / (SecondTicks / 1000) % 1000); }
int DateTime::DayOfWeek() const { return int((ticks / DayTicks + 1) % 7); }
int DateTime::DayOfYear() const { return int(ticks / DayTicks - DayNumber(Year(), 1, 1)) + 1; }
int DateTime::WeekOfYear() const {
    int firstWeekday = (DateTime(Year(), 1, 1).DayOfWeek() + 6) % 7; // 0 is Monday
    return (DayOfYear() - 1 + firstWeekday) / 7 + 1;
}
DateTime DateTime::Date() const { return {ticks / DayTicks * DayTicks, zone}; }
TimeSpan DateTime::TimeOfDay() const { return {ticks % DayTicks}; }

int DateTime::DaysInMonth(int year, int month) {
    using namespace std::chrono;
    return int(unsigned((std::chrono::year(year) / month / last).day()));
}
DateTime DateTime::AddMonths(int months) const {
    int month = Year() * 12 + Month() - 1 + months, year = month / 12;
    month = month % 12 + 1;
    int day = std::min(Day(), DaysInMonth(year, month)); // 31 January and a month is the end of February
    return {DayNumber(year, month, day) * DayTicks + ticks % DayTicks, zone};
}
DateTime DateTime::AddYears(int years) const { return AddMonths(years * 12); }

DateTime DateTime::ToLocal() const {
    if (zone == Zone::Local) return *this;
    return {ticks + OffsetAt(UnixSeconds(ticks)) * SecondTicks, Zone::Local};
}
DateTime DateTime::ToUtc() const {
    if (zone == Zone::Utc) return *this;
    std::time_t shown = UnixSeconds(ticks);
    std::time_t guess = shown - OffsetAt(shown);
    return {ticks - OffsetAt(guess) * SecondTicks, Zone::Utc};
}

std::string DateTime::Text(std::string_view pattern) const {
    std::string text;
    for (std::size_t i = 0; i < pattern.size();) {
        char c = pattern[i];
        std::size_t end = std::min(pattern.find_first_not_of(c, i), pattern.size());
        int width = int(end - i);
        const struct {
            char letter;
            int value;
        } parts[] = {{'y', Year()}, {'M', Month()}, {'d', Day()}, {'H', Hour()}, {'m', Minute()}, {'s', Second()}, {'f', Millisecond()}};
        auto* part = std::ranges::find(parts, c, [](auto& part) { return part.letter; });
        if (part == std::end(parts)) text.append(pattern.substr(i, width));
        else if (c == 'y' && width == 2) text += fmt::format("{:02}", part->value % 100);
        else text += fmt::format("{:0{}}", part->value, width);
        i = end;
    }
    return text;
}

std::optional<DateTime> DateTime::Parse(std::string_view text, std::string_view pattern, Zone zone) {
    int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0, millisecond = 0;
    const struct {
        char letter;
        int* value;
    } parts[] = {{'y', &year}, {'M', &month}, {'d', &day}, {'H', &hour}, {'m', &minute}, {'s', &second}, {'f', &millisecond}};
    std::size_t at = 0;
    for (std::size_t i = 0; i < pattern.size();) {
        char c = pattern[i];
        std::size_t end = std::min(pattern.find_first_not_of(c, i), pattern.size()), width = end - i;
        if (at + width > text.size()) return std::nullopt;
        auto* part = std::ranges::find(parts, c, [](auto& part) { return part.letter; });
        if (part == std::end(parts)) {
            if (text.substr(at, width) != pattern.substr(i, width)) return std::nullopt;
        } else {
            *part->value = 0;
            for (char digit : text.substr(at, width)) {
                if (digit < '0' || digit > '9') return std::nullopt;
                *part->value = *part->value * 10 + digit - '0';
            }
        }
        at += width;
        i = end;
    }
    if (at != text.size() || year < 1 || month < 1 || month > 12 || day < 1 || day > DaysInMonth(year, month) || hour > 23 || minute > 59 ||
        second > 59)
        return std::nullopt;
    DateTime time(year, month, day, hour, minute, second, zone);
    time.ticks += millisecond * (SecondTicks / 1000);
    return time;
}

#pragma once
#include "engine/frame/DateTime.h"
#include "engine/scene/Component.h"

#include <deque>

// The game's clock in the forms that its rules and saves use, and its count-downs.
// A time stamp is the whole seconds from 1970 to the local time, not to UTC.
class YmTimeSystem final : public Component {
    COMPONENT(YmTimeSystem)
public:
    static constexpr std::int64_t SecondsPerDay = 86400, SecondsPerHour = 3600, SecondsPerMinute = 60, MinutesPerHour = 60;
    static YmTimeSystem& Instance();

    // ---- now; `netTime` changes nothing
    static std::int64_t GetTimeStamp(bool netTime = false);
    static std::int64_t GetNetworkTimeStamp(bool netTime = false) { return GetTimeStamp(netTime); }
    static std::string GetTimeStampString() { return std::to_string(GetTimeStamp()); }
    static std::int64_t GetTodayTimeStamp(bool netTime = false); // of midnight
    static std::string GetTodayTimeStampString() { return std::to_string(GetTodayTimeStamp()); }
    static std::int64_t GetTomorrowTimeStamp() { return GetTodayTimeStamp() + SecondsPerDay; }
    static std::string GetAfterOnyDayTimeStamp() { return std::to_string(GetTimeStamp() + SecondsPerDay); }
    static std::int64_t GetTimeStamp(int year, int month, int day, int hour, int minute, int second); // of a time in UTC
    static std::int64_t GetTimeStampRuntime();                                                        // seconds since the game started
    static bool IsNetworkTimeValid();
    static DateTime GetCurrentUtc();

    // Whether the clock can be trusted: the server's time has come, or was silent for half a minute. Until then nothing that
    // belongs to the player begins, ends, empties, resets or is voided. Nor while lost values may yet come back.
    static bool IsSettled();
    bool m_SaveMayReturn = false;                    // from the cloud
    Listeners<>& OnSettled() { return m_OnSettled; } // it can be now, or the server's time has come after its silence
    static DateTime GetCurrentDateTime(bool netTime = false);
    static DateTime GetCurrentDayStartDateTime() { return GetCurrentDateTime().Date(); }
    static std::int64_t GetCurrentDayStartTimestamp(bool netTime = false) { return GetTodayTimeStamp(netTime); }
    static std::int64_t GetCurrentTimeSpan(bool netTime = false); // ticks since 1970

    // ---- once a day: days are those of the local calendar
    // From a stamp's day to today. 0 also for tomorrow, which is what a flight west leaves behind. A day further ahead was
    // written by a clock that was wrong, and counts as long ago.
    static int DaysSince(std::int64_t stamp);
    static bool WasToday(std::int64_t stamp) { return DaysSince(stamp) == 0; }

    // ---- dates that count from 1970 instead of year 1
    static DateTime TimeSince1970(DateTime time);
    static DateTime OrignalDateTime(DateTime since1970);
    static DateTime GetCurrentDateTimeSince1970(bool netTime = false); // whole seconds
    static DateTime GetCurrentDayStartDateTimeSince1970() { return TimeSince1970(GetCurrentDayStartDateTime()); }

    // ---- weeks, from Monday to Sunday
    static int GetWeekOfYear(bool netTime = false) { return GetCurrentDateTime(netTime).WeekOfYear(); }
    static bool DayIsWeekend(bool netTime = false) { return DayOfWeekRange(6, 7, netTime); }
    static bool DayOfWeekRange(int day1, int day2, bool netTime = false); // 1 Monday to 7 Sunday
    static int DayIndexOfWeek(int week) { return week >= 0 && week <= 6 ? week : 0; }
    static std::string GetWeekendTimeStamp(bool netTime = false);            // the next Saturday
    static std::string GetWeekendTimeStamp(int week, bool netTime = false);  // the Saturday of a week of the year
    static std::string GetWeekdaysTimeStamp(int week, bool netTime = false); // its Monday
    static std::string GetWeekSomeDayTiemStamp(int week, int day, bool netTime = false);

    static std::string TimeSpanFormat(std::int64_t seconds); // "01:05", "02:00:00", "3d 4h"

    // ---- count-downs in whole seconds of real time; one with an owner ends with it
    using Step = std::function<void(std::int64_t left)>;
    int OpenCountdown(std::int64_t interval, std::function<void()> complete, Step step = nullptr, Object* owner = nullptr);
    int SetTimeout(std::int64_t interval, std::function<void()> complete, Step step = nullptr, Object* owner = nullptr) {
        return OpenCountdown(interval, std::move(complete), std::move(step), owner);
    }
    void CloseCountdown(int timer);
    void ClearTimeout(int timer) { CloseCountdown(timer); }
    void UpdateCountdown(int timer, std::int64_t interval);
    void PauseCountdown(int timer);
    void ResumeCountdown(int timer);
    int CountdownCount() const { return int(m_Timers.size()); }

    void Update() override;

private:
    struct Timer {
        int id;
        std::int64_t left;
        std::function<void()> complete;
        Step step;
        bool paused = false, closed = false;
    };
    std::deque<Timer> m_Timers; // by id; stays in place while its callbacks open others
    int m_LastId = 0;
    bool m_AnyClosed = false;
    double m_LastTick = 0, m_Time = 0;
    int m_Trust = 0; // none, the phone's clock, the server's
    Listeners<> m_OnSettled;

    void OnAdded() override;
    void OnDestroy() override;
    Timer* Find(int id);
    void Close(Timer& timer);
};

/*
 * Turns the phone's time into local stamps, days and week dates, and runs count-downs in whole
 * seconds. Update measures real time, lowers the timers by the seconds that are full and calls
 * their steps and completions. Closing only marks a timer, and marked ones are removed after the
 * loop, so callbacks may open and close count-downs freely. Update also tells the listeners when
 * the clock becomes more trustworthy.
 */
#include "platform/clock/YmTimeSystem.h"

#include "config/game/Player.h"
#include "engine/frame/Time.h"
#include "platform/phone/GameServices.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "ui/words/TextId.h"

namespace {
const TextId DaysAndHours{9600003};
constexpr std::int64_t Ticks1970 = 621'355'968'000'000'000;

// Times before 1970 become 0, and parts of a second are dropped.
std::int64_t StampOf(DateTime time) { return std::max<std::int64_t>(0, (time.ticks - Ticks1970) / TimeSpan::TicksASecond); }
int DayNumber(DateTime time) { return time.DayOfWeek() ? time.DayOfWeek() : 7; } // Monday is 1
struct TheTablesClock final : PlayerClock {
    DateTime GetCurrentDateTime(bool netTime) override { return YmTimeSystem::GetCurrentDateTime(netTime); }
};
std::string StampInDays(DateTime today, int days) { return std::to_string(StampOf(today.Date().AddDays(days))); }
} // namespace

YmTimeSystem& YmTimeSystem::Instance() { return GameService<YmTimeSystem>(); }

void YmTimeSystem::OnAdded() {
    Service<YmTimeSystem>::Set(this);
    Service<PlayerClock>::Set(&Instances::Of<TheTablesClock>());
    // Without this the first Update would count all the time since the game started.
    m_LastTick = Time::RealSeconds();
}
void YmTimeSystem::OnDestroy() {
    // Another clock may have been set since, and that one must stay.
    if (Service<YmTimeSystem>::Get() == this) Service<YmTimeSystem>::Set(nullptr);
}

// ---------------------------------------------------------------- dates

std::int64_t YmTimeSystem::GetTimeStamp(bool netTime) { return StampOf(YmBaseSDKManager::GetCurrentTime(netTime)); }
std::int64_t YmTimeSystem::GetTodayTimeStamp(bool netTime) { return StampOf(YmBaseSDKManager::GetCurrentTime(netTime).Date()); }
std::int64_t YmTimeSystem::GetTimeStamp(int year, int month, int day, int hour, int minute, int second) {
    // Made local first, so it can be compared with the other stamps: two hours east of UTC,
    // 1970-01-01 00:00 gives 7200.
    return StampOf(DateTime(year, month, day, hour, minute, second, DateTime::Zone::Utc).ToLocal());
}
std::int64_t YmTimeSystem::GetTimeStampRuntime() { return std::int64_t(Time::RealSeconds()); }
bool YmTimeSystem::IsNetworkTimeValid() { return YmBaseSDKManager::NetworkTimeValid(); }
bool YmTimeSystem::IsSettled() {
    auto* clock = Service<YmTimeSystem>::Get();
    return !(clock && clock->m_SaveMayReturn) && (IsNetworkTimeValid() || YmBaseSDKManager::PhoneCounts());
}
DateTime YmTimeSystem::GetCurrentUtc() { return YmBaseSDKManager::GetCurrentTimeUtc(); }
DateTime YmTimeSystem::GetCurrentDateTime(bool netTime) { return YmBaseSDKManager::GetCurrentTime(netTime); }
std::int64_t YmTimeSystem::GetCurrentTimeSpan(bool netTime) { return TimeSince1970(YmBaseSDKManager::GetCurrentTime(netTime)).ticks; }

int YmTimeSystem::DaysSince(std::int64_t stamp) {
    // Both are cut down to day numbers, so hours don't matter. With today as day 20000, the stamp
    // 1727999999 lies in day 19999 and gives 1; day 20001 gives 0, day 20002 INT_MAX.
    const std::int64_t days = GetTodayTimeStamp() / SecondsPerDay - stamp / SecondsPerDay;
    return days < -1 ? INT_MAX : int(std::max<std::int64_t>(days, 0));
}

DateTime YmTimeSystem::TimeSince1970(DateTime time) { return {std::max<std::int64_t>(0, time.ticks - Ticks1970), time.zone}; }
DateTime YmTimeSystem::OrignalDateTime(DateTime since1970) {
    return {std::max<std::int64_t>(0, since1970.ticks + Ticks1970), since1970.zone};
}
DateTime YmTimeSystem::GetCurrentDateTimeSince1970(bool netTime) {
    return {GetTimeStamp(netTime) * TimeSpan::TicksASecond, DateTime::Zone::Local};
}

bool YmTimeSystem::DayOfWeekRange(int day1, int day2, bool netTime) {
    int day = DayNumber(GetCurrentDateTime(netTime));
    return day1 <= day && day <= day2;
}
std::string YmTimeSystem::GetWeekendTimeStamp(bool netTime) {
    DateTime now = GetCurrentDateTime(netTime);
    // Sunday is 0 here, so it leads to the Saturday six days ahead; a Saturday gives its own
    // midnight.
    return StampInDays(now, 6 - now.DayOfWeek());
}
std::string YmTimeSystem::GetWeekSomeDayTiemStamp(int week, int day, bool netTime) {
    DateTime now = GetCurrentDateTime(netTime);
    // From Wednesday of week 10 to day 1 of week 12: 2 * 7 + 1 - 3 = 12 days ahead, a Monday.
    // Earlier weeks give negative offsets.
    return StampInDays(now, (week - now.WeekOfYear()) * 7 + day - DayNumber(now));
}
std::string YmTimeSystem::GetWeekendTimeStamp(int week, bool netTime) { return GetWeekSomeDayTiemStamp(week, 6, netTime); }
std::string YmTimeSystem::GetWeekdaysTimeStamp(int week, bool netTime) { return GetWeekSomeDayTiemStamp(week, 1, netTime); }

std::string YmTimeSystem::TimeSpanFormat(std::int64_t seconds) {
    seconds = std::max<std::int64_t>(seconds, 0);
    auto days = seconds / SecondsPerDay, hours = seconds / SecondsPerHour % 24, minutes = seconds / SecondsPerMinute % 60;
    // From one day on, minutes and seconds are left out: 93784 seconds give 1 day and 2 hours.
    if (days) return DaysAndHours(days, hours);
    return (hours ? fmt::format("{:02}:", hours) : "") + fmt::format("{:02}:{:02}", minutes, seconds % 60);
}

// ---------------------------------------------------------------- count-downs

int YmTimeSystem::OpenCountdown(std::int64_t interval, std::function<void()> complete, Step step, Object* owner) {
    // Ids only grow and timers are added at the end, which keeps the deque sorted for the binary
    // search in Find.
    int id = ++m_LastId;
    if (owner)
        owner->Own(Subscription([id] {
            // Looked up by id when the owner ends, since the clock or the timer may be gone by
            // then.
            if (auto* clock = Service<YmTimeSystem>::Get()) clock->CloseCountdown(id);
        }));
    m_Timers.push_back({id, interval, std::move(complete), step});
    // The first step comes at once with the full interval, before the caller has the id.
    if (step) step(interval);
    return id;
}

YmTimeSystem::Timer* YmTimeSystem::Find(int id) {
    auto timer = std::ranges::lower_bound(m_Timers, id, {}, &Timer::id);
    // A closed timer counts as missing, though it stays in the deque until Update removes it.
    return timer != m_Timers.end() && timer->id == id && !timer->closed ? &*timer : nullptr;
}
void YmTimeSystem::Close(Timer& timer) { timer.closed = m_AnyClosed = true; }
void YmTimeSystem::CloseCountdown(int id) {
    if (Timer* timer = Find(id)) Close(*timer);
}
void YmTimeSystem::UpdateCountdown(int id, std::int64_t interval) {
    if (Timer* timer = Find(id)) timer->left = interval;
}
void YmTimeSystem::PauseCountdown(int id) {
    if (Timer* timer = Find(id)) timer->paused = true;
}
void YmTimeSystem::ResumeCountdown(int id) {
    if (Timer* timer = Find(id)) timer->paused = false;
}

void YmTimeSystem::Update() {
    const int trust = !IsSettled() ? 0 : IsNetworkTimeValid() ? 2 : 1;
    // Calls on a rise only, from 0 to 1 or 2 and from 1 to 2. A fall is just stored, so the next
    // rise calls again.
    if (trust > std::exchange(m_Trust, trust)) m_OnSettled.Call();

    m_Time += Time::RealSeconds() - m_LastTick;
    m_LastTick = Time::RealSeconds();
    auto whole = std::int64_t(m_Time + 1e-9); // sixty frames make a second
    // The fraction is kept: 2.4 seconds take 2 off and leave 0.4. All timers share it, so one
    // opened at 0.9 has its first step a tenth of a second later.
    m_Time -= double(whole);

    for (size_t i = 0, count = m_Timers.size(); i < count; ++i) { // those opened meanwhile wait for the next frame
        Timer& timer = m_Timers[i];
        if (timer.closed || timer.paused) continue;
        if (whole > 0) {
            // A long frame takes off several seconds in a single step, and never goes below 0.
            timer.left = std::max<std::int64_t>(timer.left - whole, 0);
            if (timer.step) Safely("count-down", [&] { timer.step(timer.left); });
        }
        // Checked in frames without a full second too, so an interval of 0 completes at the next
        // Update. The step may have closed the timer, and then it doesn't complete.
        if (timer.left >= 1 || timer.closed) continue;
        // Closed before its callback, which therefore finds the id gone and can't make it complete
        // twice.
        Close(timer);
        if (timer.complete) Safely("count-down", [&] { timer.complete(); });
    }
    if (std::exchange(m_AnyClosed, false)) std::erase_if(m_Timers, [](const Timer& timer) { return timer.closed; });
}

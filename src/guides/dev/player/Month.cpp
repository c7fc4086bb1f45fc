#include "guides/dev/player/Month.h"

#include "app/boot/SMainStart.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/files/Files.h"
#include "engine/frame/Time.h"
#include "guides/overlay/Ym_Guide.h"
#include "userdata/dev/Restart.h"
#include "userdata/map/MapDataManager.h"

#include <fmt/ranges.h>

namespace {

constexpr int Morning = 8, Evening = 19, LinesKept = 14;
constexpr float LongestBoot = 60, SecondsToStartAgain = 10;
constexpr const char *Zone = "CET-1CEST,M3.5.0,M10.5.0/3", *DayPattern = "yyyy-MM-dd"; // one with summer time

constexpr const char* NextDayFile = "bot-next-day.txt";

} // namespace

Month::Month(Plan plan) : m_Plan(plan), m_LessonsBefore(Ym_Guide::Enable) {
    Time::SetZone(Zone);
    m_Plan.manner.bought = &m_Bought;
    m_Today = plan.firstDay.value_or(NextDay(Files::DataFolder()));
    m_Listener = Log::Listen([this](Log::Level level, std::string_view text) {
        if (!m_Error.empty()) return;
        if (level == Log::Level::Error) m_Error = text;
        m_LastLines.emplace_back(text);
        if (m_LastLines.size() > LinesKept) m_LastLines.pop_front();
    });
}

Month::~Month() {
    Log::Unlisten(m_Listener);
    Ym_Guide::Enable = m_LessonsBefore;
}

const Diary::Day& Month::PlayDay() {
    try {
        if (m_Plan.restarts || m_Diary.m_Days.empty()) StartGame();
        else ComeBack(Morning), m_Diary.BeginDay();
        Sit();
        ComeBack(Evening);
        Sit();
    } catch (const std::exception& error) {
        throw std::runtime_error(fmt::format("{}: {}\n  the last lines of the log:\n    {}", Time::Clock().Text(), error.what(),
                                             fmt::join(m_LastLines, "\n    ")));
    }
    m_Today = m_Today.AddDays(1);
    Files::Replace(Files::DataFolder() / NextDayFile, m_Today.Text(DayPattern));
    return m_Diary.m_Days.back();
}

DateTime Month::NextDay(const Files::Path& dataFolder) {
    return DateTime::Parse(Files::Read(dataFolder / NextDayFile).value_or(""), DayPattern).value_or(DateTime(2026, 5, 4));
}

DateTime Month::At(int hour) const { return DateTime(m_Today.AddHours(hour).ticks, DateTime::Zone::Local).ToUtc(); }

void Month::StartGame() {
    const bool first = m_Diary.m_Days.empty();
    Restart::Quit();
    Ym_Guide::Enable = true;
    Restart::Start({.time = At(Morning), .seed = std::uint64_t(m_Plan.seed) * 1000 + std::uint64_t(m_Today.DayOfYear())});
    m_Diary.BeginDay();
    Boot();
    AwaitTitle();
    if (first) m_Books.Open();
}

void Month::Kill(std::function<void()> putBack) {
    m_Sits = false;
    m_PutBack = std::move(putBack);
    m_BeginsAnew = MapDataManager::Instance().GetLevelStarNum(1, 1, 2) == 0;
    m_Books.Close();
    m_Diary.Close();
}

void Month::StartAfterKill() {
    Restart::Kill({.between = std::exchange(m_PutBack, {}),
                   .time = Time::ClockUtc().AddSeconds(SecondsToStartAgain),
                   .seed = Random::Shared().Next()});
    Boot();
    if (!m_BeginsAnew) return; // the boot may be killed too
    AwaitTitle();
    m_Books.Open();
    m_Wins = 0;
}

void Month::Boot() {
    m_Books.Listen();
    m_Ear.Listen();
    m_Eye.Watch();
    SMainStart::Open().Forget();
}

void Month::AwaitTitle() {
    Finger eye;
    for (double end = Time::Now() + LongestBoot; !eye.Find("btn_play/btn_play") && Time::Now() < end; eye.Look()) Frame::Steps(10);
}

void Month::ComeBack(int hour) {
    Lifecycle::Pause(true);
    Time::Pass(std::max(0.0, (At(hour) - Time::ClockUtc()).TotalSeconds()));
    Lifecycle::Pause(false);
}

void Month::Sit() {
    for (PlayerBot::Manner left = m_Plan.manner; SitUntilKilled(left);) StartAfterKill();
}

bool Month::SitUntilKilled(PlayerBot::Manner& left) {
    PlayerBot player(left);
    PlayerBot::Tally before;
    m_Diary.Watch(player);
    for (m_Sits = true; m_Sits && !player.Done() && !Frame::Quits();) {
        before = player.Count();
        player.Step();
        m_Ear.Step();
        if (m_AfterFrame) m_AfterFrame();
        if (!m_Error.empty()) throw std::runtime_error("an error in the log: " + m_Error);
        if (m_Sits && player.Count().levels > before.levels) m_Books.Check();
    }
    const bool killed = !std::exchange(m_Sits, false);
    m_Diary.EndSitting(player);
    if (!killed) m_Books.Check();

    const int paid = m_Books.Bookings("level won");
    const bool cutShort = m_PutBack && paid == m_Wins + before.wins; // a win of that very frame was neither booked nor shown
    m_Wins += cutShort ? before.wins : player.Count().wins;
    if (paid != m_Wins) throw std::runtime_error(fmt::format("{} wins, {} paid", m_Wins, paid));
    left.levels -= player.Count().levels;
    return killed;
}

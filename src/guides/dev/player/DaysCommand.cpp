// ./play --headless --days 30 --seed 7
#include "engine/core/Command.h"
#include "engine/core/Log.h"
#include "engine/draw/Screen.h"
#include "engine/frame/Time.h"
#include "guides/dev/player/Month.h"
#include "guides/dev/player/Promises.h"
#include "userdata/saves/YmSaveManager.h"

namespace {

constexpr int DaysOfAMonth = 30;

const Command pace("--pace", "N", "with --days: so many times eight levels at each sitting");
const Command spender("--spender", "", "with --days: the player buys, and watches videos");
const Command date("--date", "YYYY-MM-DD", "with --days: the first one");

std::optional<Month::Plan> ReadPlan(const Arguments& arguments) {
    Month::Plan plan{.seed = arguments.Number("--seed", 1), .firstDay = DateTime::Parse(arguments.Get("--date"), "yyyy-MM-dd")};
    const int pace = arguments.Number("--pace", 1);
    plan.manner.skill = BotSkill::Find(arguments.Get("--bot"));
    plan.manner.levels *= pace, plan.manner.sceneLevels *= pace;
    plan.manner.spender = arguments.Has("--spender");
    const bool sound = plan.manner.skill && pace > 0 && arguments.Number("--days", 0) > 0 && (plan.firstDay || !arguments.Has("--date"));
    return sound ? std::optional(plan) : std::nullopt;
}

// One of which something is promised.
bool IsSteadyMonth(const Arguments& arguments) {
    return arguments.Number("--days", 0) == DaysOfAMonth && arguments.Number("--pace", 1) == 1 && !arguments.Has("--spender") &&
           !arguments.Has("--data") && !Frame::Quits();
}

void PrintSummary(const Month& month) {
    fmt::print("\n{}\n", month.GetBooks().Text());
    for (auto& [row, event] : month.GetDiary().m_Events) {
        std::string points;
        for (const Diary::Round& round : event.rounds) points += round.points ? fmt::format(" {}", round.points) : "";
        fmt::print("{:<28} {:>2} rounds, {:>2} finished, {:>3} gifts{}{}\n", row, event.rounds.size(), event.Count(&Diary::Round::finished),
                   event.Gifts(), points.empty() ? "" : ", points", points);
    }
    for (auto& [id, kitchen] : month.GetDiary().m_Kitchens)
        fmt::print("kitchen {}-{}: its keys paid {} coins, its advised upgrades took {}\n", id.first, id.second, kitchen.earned,
                   kitchen.upgrades);
}

int PlayDays(const Arguments& arguments) {
    auto plan = ReadPlan(arguments);
    if (!plan) return fmt::print(stderr, "it is written like: --days 30 --bot good --pace 2 --date 2027-12-15\n"), 2;
    if (!YmSaveManager::StartGame(arguments)) return 1;
    if (!arguments.Has("--verbose")) Log::PrintFrom(Log::Level::Error);
    Month month(*plan);
    try {
        for (int day = 0; day < arguments.Number("--days", 0) && !Frame::Quits(); ++day) {
            fmt::print("{}\n", month.PlayDay().Line());
            std::fflush(stdout);
        }
    } catch (const std::exception& error) {
        const auto shot = std::filesystem::temp_directory_path() / "days-failed.png";
        fmt::print(stderr, "{}\n{}", error.what(), Screen::Shoot().WritePng(shot) ? "  how it looked: " + shot.string() + "\n" : "");
        return 1;
    }
    PrintSummary(month);
    std::fflush(stdout);
    if (!IsSteadyMonth(arguments)) return 0;
    const auto broken = BrokenPromises(month.GetDiary(), plan->manner.skill->name);
    for (auto& line : broken) fmt::print(stderr, "broken promise: {}\n", line);
    return broken.empty() ? 0 : 1;
}

const Command days("--days", "N", "a bot plays the whole game for so many days, twice a day", PlayDays);

} // namespace

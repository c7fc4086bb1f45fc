#include "guides/dev/player/Promises.h"

#include "guides/dev/player/BotHabit.h"
#include "guides/dev/player/Diary.h"

#include <fmt/format.h>

namespace {

using Lines = std::vector<std::string>;

// Levels that a player loses a day, of sixteen, on the way to the last key; how many of them were nearly won; and how many it still
// loses with all keys.
struct Stakes {
    std::string_view player;
    float least, most, nearly, later;
};
constexpr Stakes stakes[] = {
    {"slow", 2, 9, 0.5f, 0}, {"new", 2, 6, 0.5f, 0}, {"average", 1.5f, 3.5f, 0.7f, 1}, {"good", 0.5f, 2.5f, 0, 0.2f}};
constexpr std::size_t Week = 7;
constexpr int FromSecondKitchen = 1; // kitchens that were open in the morning

constexpr int MostPopups = 2, MostDaysWithoutLives = 3;
constexpr float UpgradesShare = 0.95f;
constexpr int MostUnspent = 25000;                                    // coins, on the way to the last key
constexpr int FromKitchen = 3, LeastDiamonds = 25, MostDiamonds = 60; // a day
constexpr int DaysForAGift = 2;                                       // an event that came later may still owe it

// Over the days for which it gives a number.
template <class Number>
float Average(const Diary& diary, Number number) {
    int sum = 0, days = 0;
    for (const Diary::Day& day : diary.m_Days)
        if (std::optional<int> today = number(day)) sum += *today, ++days;
    return float(sum) / float(std::max(1, days));
}

void CheckStakes(const Diary& diary, const Stakes& aim, Lines& broken) {
    auto average = [&](auto number, bool allKeys = false) {
        return Average(diary, [&](auto& day) {
            return day.kitchen > FromSecondKitchen && day.allKeys == allKeys ? std::optional(number(day)) : std::nullopt;
        });
    };
    auto losses = [](const Diary::Day& day) { return day.levels - day.wins; };
    const float lost = average(losses), later = average(losses, true);
    const float nearly = average([](const Diary::Day& day) { return day.nearly; });
    if (lost < aim.least || lost > aim.most) broken.push_back(fmt::format("it lost {:.1f} levels a day", lost));
    if (nearly < aim.nearly) broken.push_back(fmt::format("it nearly won {:.1f} levels a day", nearly));
    if (diary.m_Days.back().allKeys && later < aim.later) broken.push_back(fmt::format("with all keys it lost {:.1f} levels a day", later));
    if (diary.m_Days.back().level.starts_with("1-")) broken.push_back("it stayed in the first world");
    for (std::size_t day = Week; day < diary.m_Days.size(); ++day)
        if (const Diary::Day& today = diary.m_Days[day]; !today.allKeys && today.level == diary.m_Days[day - Week].level)
            broken.push_back(fmt::format("it has been at {} for a week", today.level));
}

void CheckMoney(const Diary& diary, Lines& broken) {
    for (auto& [id, kitchen] : diary.m_Kitchens)
        if (float(kitchen.upgrades) > UpgradesShare * float(kitchen.earned))
            broken.push_back(fmt::format("kitchen {}-{}: its keys paid {} coins, its advised upgrades cost {}", id.first, id.second,
                                         kitchen.earned, kitchen.upgrades));
    for (const Diary::Day& day : diary.m_Days) {
        if (day.shortOfCoins) broken.push_back(fmt::format("before {} it lost for want of coins for the advised upgrade", day.level));
        if (day.coins > MostUnspent && !day.allKeys) broken.push_back(fmt::format("at {} it kept {} coins", day.level, day.coins));
    }
    const float diamonds =
        Average(diary, [](auto& day) { return day.kitchen >= FromKitchen ? std::optional(day.diamondsGained) : std::nullopt; });
    if (diamonds < LeastDiamonds || diamonds > MostDiamonds) broken.push_back(fmt::format("it got {:.0f} diamonds a day", diamonds));
}

void CheckGifts(const Diary& diary, const BotHabit& habit, const Diary::Event& event, Lines& broken) {
    const bool hadTime = event.firstDay + DaysForAGift <= int(diary.m_Days.size());
    if (hadTime && !habit.gifts.empty() && !habit.luck && event.Gifts() == 0) broken.push_back(fmt::format("{} gave nothing", habit.row));
}

void CheckScores(const Diary& diary, const BotHabit& habit, const Diary::Event& event, Lines& broken) {
    const int prizes = event.Count(&Diary::Round::prize), ended = int(event.rounds.size()) - 1; // the last may still run
    if (float(prizes) < habit.prizeShare * float(ended))
        broken.push_back(fmt::format("{}: {} prizes in {} rounds", habit.row, prizes, ended));

    const std::string row(habit.row);
    const float points =
        Average(diary, [&](auto& day) { return day.points.contains(row) ? std::optional(day.points.at(row)) : std::nullopt; });
    if (points < float(habit.pointsADay)) broken.push_back(fmt::format("{}: {:.0f} points a day", habit.row, points));
}

} // namespace

Lines BrokenPromises(const Diary& diary, std::string_view player) {
    Lines broken;
    CheckStakes(diary, *std::ranges::find(stakes, player, &Stakes::player), broken);
    for (const BotHabit& habit : BotHabit::All())
        if (auto event = diary.m_Events.find(habit.row); event != diary.m_Events.end()) {
            if (player != "slow") CheckGifts(diary, habit, event->second, broken); // Endless Party asks for ten wins a day
            if (player == "average") CheckScores(diary, habit, event->second, broken);
        }
    if (player != "average") return broken;
    if (diary.m_LongestQueue > MostPopups) broken.push_back(fmt::format("{} popups opened in a row", diary.m_LongestQueue));
    if (auto days = std::ranges::count(diary.m_Days, true, &Diary::Day::outOfLives); days > MostDaysWithoutLives)
        broken.push_back(fmt::format("its lives ran out on {} days", days));
    CheckMoney(diary, broken);
    return broken;
}

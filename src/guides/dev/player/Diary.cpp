#include "guides/dev/player/Diary.h"

#include "economy/booking/Booking.h"
#include "economy/icons/Competition.h"
#include "economy/popups/PopupEntry.h"
#include "economy/popups/PopupManager.h"
#include "economy/services/PassScore.h"
#include "engine/frame/Time.h"
#include "guides/dev/player/BotHabit.h"
#include "userdata/map/MapDataManager.h"

#include <fmt/ranges.h>

std::string Diary::Day::Line() const {
    constexpr const char* weekdays[] = {"Sun", "Mon", "Tue", "Wed", "Thu", "Fri", "Sat"};
    auto list = [](const char* what, auto& names) { return names.empty() ? "" : fmt::format(" | {} {}", what, fmt::join(names, " ")); };
    return fmt::format("{} {}  {:<6} won {:>2}/{:<2} {:>4} diamonds (+{:<3}) {:>6} coins{}{}{}{}", weekdays[date.DayOfWeek()],
                       date.Text("yyyy-MM-dd"), level, wins, levels, diamonds, diamondsGained, coins, outOfLives ? " | out of lives" : "",
                       list("new", joined), list("finished", finished), list("popups", popups));
}

void Diary::BeginDay() { m_Days.push_back({.date = Time::Clock(), .kitchens = int(m_Kitchens.size())}); }

void Diary::Watch(PlayerBot& player) {
    m_Listening.push_back(player.OnVisit.Add([this](PopupDataConfig& row) { See(row); }));
    m_Listening.push_back(Frame::On(Frame::Phase::End, [this] { WatchQueue(); }));
    m_Listening.push_back(Booking::OnBooked().Add([this](const Receipt& receipt) { Enter(receipt); }));
}

void Diary::EndSitting(const PlayerBot& player) {
    m_Listening.clear();
    if (!m_Twice.empty()) throw std::runtime_error(m_Twice);
    for (PopupDataConfig& row : PopupManager::Instance().PopupDataConfigs())
        if (auto* race = row.Entry().As<Competition>(); race && m_LastSeen.contains(row.resourceName) && row.IsAvailable())
            if (int rank = race->GetStanding(row).rank) RoundOf(row).rank = rank;

    Day& day = m_Days.back();
    const MapDataManager& map = MapDataManager::Instance();
    day.level = fmt::format("{}-{}-{}", map.GetLatestWorld(), map.GetLatestKitchen(), map.GetLatestLevel());
    day.levels += player.Count().levels, day.wins += player.Count().wins, day.shortOfCoins += player.Count().shortOfCoins;
    day.outOfLives |= player.Count().outOfLives;
    day.diamonds = Balances::Now().diamonds, day.coins = Balances::Now().coins;
}

// ---------------------------------------------------------------- events

Diary::Round& Diary::RoundOf(PopupDataConfig& row) {
    auto [round, begins] = m_Rounds[row.resourceName].try_emplace(row.DatesBegin().value_or(row.GetCountDownStartTime()));
    if (begins) m_Days.back().joined.insert(row.resourceName);
    return round->second;
}

void Diary::See(PopupDataConfig& row) {
    m_LastSeen[row.resourceName] = ++m_Sightings;
    RoundOf(row);
}

void Diary::WatchQueue() {
    const PopupManager::Rows& queue = PopupManager::Instance().DisplayData();
    if (std::exchange(m_Queued, !queue.empty())) return;
    m_LongestQueue = std::max(m_LongestQueue, int(queue.size()));
    for (PopupDataConfig* row : queue) {
        m_Days.back().popups.push_back(row->resourceName);
        See(*row);
    }
}

void Diary::Enter(const Receipt& receipt) {
    const MapDataManager& map = MapDataManager::Instance();
    Kitchen& kitchen = m_Kitchens[{map.GetLatestWorld(), map.GetLatestKitchen()}];
    if (receipt.reason == "level won" && map.CurrentMapWorldConfig()) kitchen.paid += receipt.given.coins;
    if (receipt.reason == "upgrade") kitchen.upgrades += receipt.paid.coins;
    m_Days.back().diamondsGained += receipt.given.diamonds;

    const BotHabit* giver = nullptr; // events of one kind share a reason
    auto seen = [&](const BotHabit* habit) {
        return habit && m_LastSeen.contains(std::string(habit->row)) ? m_LastSeen[std::string(habit->row)] : 0;
    };
    for (const BotHabit& habit : BotHabit::All())
        if (!habit.gifts.empty() && receipt.reason.starts_with(habit.gifts) && (!giver || seen(&habit) > seen(giver))) giver = &habit;
    if (giver) EnterGift(*giver, receipt.reason);
}

void Diary::EnterGift(const BotHabit& habit, const std::string& reason) {
    PopupDataConfig* row = PopupManager::Instance().GetPopupDataConfigByResourceName(habit.row);
    if (!row) return;
    Round& round = RoundOf(*row);
    const bool again = !round.reasons.insert(reason).second && std::isdigit(reason.back()); // a table's row names itself
    if (++round.gifts == habit.steps) round.finished = true, m_Days.back().finished.insert(row->resourceName);
    if (habit.steps && (again || round.gifts > habit.steps))
        m_Twice = fmt::format("{} has paid twice: \"{}\" is its gift {} of {}", habit.row, reason, round.gifts, habit.steps);
}

bool Diary::Finished(const std::string& row) const {
    return m_Rounds.contains(row) && std::ranges::any_of(m_Rounds.at(row), [](auto& round) { return round.second.finished; });
}

// ---------------------------------------------------------------- the economy's promises

std::vector<std::string> Diary::BrokenPromises() const { return {}; }

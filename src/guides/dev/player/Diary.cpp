#include "guides/dev/player/Diary.h"

#include "economy/booking/Booking.h"
#include "economy/calendar/PopupManager.h"
#include "economy/icons/FloatItem.h"
#include "economy/shop/ShopDataConfig.h"
#include "economy/shop/YmIAPManager.h"
#include "engine/frame/Time.h"
#include "engine/scene/Scene.h"
#include "guides/dev/player/BotHabit.h"
#include "level/control/Ym_FightManager.h"
#include "userdata/map/MapDataManager.h"

#include <fmt/ranges.h>

namespace {

PopupDataConfig* RowOf(const BotHabit& habit) { return PopupManager::Instance().GetPopupDataConfigByResourceName(habit.row); }
bool Begins(const std::string& reason, std::string_view start) { return !start.empty() && reason.starts_with(start); }

} // namespace

std::string Diary::Day::Line() const {
    constexpr const char* weekdays[] = {"Sun", "Mon", "Tue", "Wed", "Thu", "Fri", "Sat"};
    std::vector<std::string> opened;
    for (auto& [row, times] : popups) opened.push_back(times > 1 ? fmt::format("{}×{}", row, times) : row);
    auto list = [](const char* what, auto& names) { return names.empty() ? "" : fmt::format(" | {} {}", what, fmt::join(names, " ")); };
    return fmt::format("{} {}  {:<6} won {:>2}/{:<2} ({} nearly) idle {:>2.0f} % {:>4} diamonds (+{:<3}) {:>6} coins{}{}{}{}",
                       weekdays[date.DayOfWeek()], date.Text("yyyy-MM-dd"), level, wins, levels, nearly,
                       100 * idle / std::max(1.0f, seconds), diamonds, diamondsGained, coins, outOfLives ? " | out of lives" : "",
                       list("joined", joined), list("finished", finished), list("popups", opened));
}

int Diary::Event::Count(bool Round::* what) const { return int(std::ranges::count(rounds, true, what)); }

int Diary::Event::Gifts() const {
    int gifts = Count(&Round::prize);
    for (const Round& round : rounds) gifts += round.gifts;
    return gifts;
}

// ---------------------------------------------------------------- a sitting

void Diary::BeginDay() {
    Day& day = m_Days.emplace_back();
    day.date = Time::Clock();
    day.kitchen = int(m_Kitchens.size());
}

void Diary::Watch(PlayerBot& player) {
    m_Listening.push_back(player.OnVisit.Add([this](PopupDataConfig& row) { See(row); }));
    m_Listening.push_back(PopupManager::Instance().OnQueue.Add([this](const auto& queue) { Enter(queue); }));
    m_Listening.push_back(Booking::OnBooked().Add([this, &player](const Receipt& receipt) { Enter(receipt, player); }));
    m_Listening.push_back(YmIAPManager::Instance().Delegate.Add([this](const PayResult& result) {
        for (const ShopDataConfig* product : result.delivered) m_Products.insert(product->product_id_internal);
    }));
    m_Listening.push_back(Ym_FightManager::Instance().OnStarting.Add([this](const LevelStart& start) {
        m_LevelForKeys = start.params.type == LevelType::MainLine && !MapDataManager::Instance().IsAllWorldComplete();
    }));
}

void Diary::EndSitting(const PlayerBot& player) {
    Close();
    if (!m_PaidTwice.empty()) throw std::runtime_error(m_PaidTwice);
    for (const BotHabit& habit : BotHabit::All()) CountPoints(habit);

    Day& day = m_Days.back();
    const MapDataManager& map = MapDataManager::Instance();
    day.level = fmt::format("{}-{}-{}", map.GetLatestWorld(), map.GetLatestKitchen(), map.GetLatestLevel());
    day.levels += player.Count().levels, day.wins += player.Count().wins, day.nearly += player.Count().nearly;
    day.seconds += player.Cook().Cooked(), day.idle += player.Cook().Idle();
    day.shortOfCoins += player.Count().shortOfCoins;
    day.allKeys = MapDataManager::Instance().IsAllWorldComplete();
    day.outOfLives |= player.Count().outOfLives;
    day.diamonds = Balances::Now().diamonds, day.coins = Balances::Now().coins;
}

// ---------------------------------------------------------------- events

// The one that was seen last: what comes after its end still belongs to it.
Diary::Round& Diary::RoundOf(PopupDataConfig& row) {
    if (!m_Events.contains(row.resourceName)) See(row);
    return m_Events[row.resourceName].rounds.back();
}

void Diary::See(PopupDataConfig& row) {
    Event& event = m_Events[row.resourceName];
    event.seenAt = Time::ClockUtc().ToUnix();
    const auto start = row.DatesBegin().value_or(row.IsCountDownProduct() ? row.GetCountDownStartTime() : 0);
    if (event.rounds.empty()) event.firstDay = int(m_Days.size());
    else if (auto& known = event.rounds.back().start; start == 0 || known == 0 || start == known)
        return void(known = std::max(known, start));
    event.rounds.emplace_back().start = start;
    m_Days.back().joined.insert(row.resourceName);
}

void Diary::Enter(const std::vector<PopupDataConfig*>& queue) {
    m_LongestQueue = std::max(m_LongestQueue, int(queue.size()));
    for (PopupDataConfig* row : queue) {
        ++m_Days.back().popups[row->resourceName];
        See(*row);
    }
}

void Diary::CountPoints(const BotHabit& habit) {
    if (!habit.points || !m_Events.contains(habit.row)) return;
    int& best = RoundOf(*RowOf(habit)).points; // a round that is over shows none
    const int gained = std::max(0, habit.points() - best);
    best += gained;
    m_Days.back().points[std::string(habit.row)] += gained;
}

void Diary::Enter(const Receipt& receipt, const PlayerBot& player) {
    const MapDataManager& map = MapDataManager::Instance();
    const LevelId& level = Ym_FightManager::Instance().Current().id;
    if (receipt.reason == "level won" && m_LevelForKeys) m_Kitchens[{level.world, level.kitchen}].earned += receipt.given.coins;
    if (receipt.reason == "upgrade" && player.TakesAdvice())
        m_Kitchens[{map.GetLatestWorld(), map.GetLatestKitchen()}].upgrades += receipt.paid.coins;
    m_Days.back().diamondsGained += receipt.given.diamonds;

    if (receipt.Empty()) return;
    for (FloatItem* icon : Scene::FindAll<FloatItem>(Search::All)) // a lesson may have tapped it for the player
        if (icon->Config() && !m_Events.contains(icon->Config()->resourceName)) See(*icon->Config());

    auto seenAt = [&](const BotHabit& habit) { return m_Events.contains(habit.row) ? m_Events.find(habit.row)->second.seenAt : 0; };
    const BotHabit* giver = nullptr; // where events of a kind share a reason, the one that was seen last
    for (const BotHabit& habit : BotHabit::All()) {
        if (Begins(receipt.reason, habit.prize) && RowOf(habit)) RoundOf(*RowOf(habit)).prize = true;
        if (Begins(receipt.reason, habit.gifts) && RowOf(habit) && (!giver || seenAt(habit) > seenAt(*giver))) giver = &habit;
    }
    if (giver) EnterGift(*giver, receipt);
}

void Diary::EnterGift(const BotHabit& habit, const Receipt& receipt) {
    const std::string& reason = receipt.reason;
    Round& round = RoundOf(*RowOf(habit));
    const bool again = !round.reasons.insert(reason).second && std::isdigit(reason.back()); // a table's row names itself
    if (++round.gifts == habit.steps || (habit.best && habit.best(receipt) && !round.finished)) {
        round.finished = true;
        m_Days.back().finished.emplace(habit.row);
    }
    if (habit.steps && !habit.more && (again || round.gifts > habit.steps))
        m_PaidTwice = fmt::format("{} has paid twice: \"{}\" is its gift {} of {}", habit.row, reason, round.gifts, habit.steps);
}

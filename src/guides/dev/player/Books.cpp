#include "guides/dev/player/Books.h"

#include "economy/booking/Booking.h"
#include "economy/lives/Lives.h"
#include "engine/frame/Time.h"
#include "level/control/Ym_FightManager.h"
#include "userdata/map/MapDataManager.h"
#include "userdata/player/GUserData.h"

namespace {

using SaveKey = GUserData::Key;
using Item = Reward::Item;
constexpr int FirstItem = 109100, LastItem = 109299;
constexpr int Rounding = 2; // of the seconds that run
const std::string Diamonds = "diamonds", Hearts = "lives", UsedInALevel = "used in a level", RanOut = "ran out";

GUserData& Save() { return GUserData::Instance(); }
std::int64_t Clock() { return std::int64_t(Time::ClockUtc().ToUnix()); }
std::string Coins(int world) { return fmt::format("coins {}", world); }

bool RunsByTheClock(Item item) { return item == Reward::UnlimitedLives || (Reward::IsTimed(item) && !GUserData::IsBufItem(item)); }
bool RunsByTheClock(const std::string& thing) { return std::isdigit(thing[0]) && RunsByTheClock(Item(std::stoi(thing))); }

int Held(Item item) {
    if (item == Reward::UnlimitedLives) return Save().GetIthewTimeSeconds();
    const bool timed = RunsByTheClock(item) || GUserData::IsBufItem(item);
    return timed ? std::max(0, Save().GetItemBufSeconds(item)) : Save().GetItemCount(item);
}

} // namespace

void Books::Open() {
    m_Accounts.clear();
    m_Taken.clear();
    m_Expected = Saved();
    m_Staked = Save().GetTempThewCostValue(), m_MostLives = Lives::Most(), m_Clock = Clock();
}

// A level lies below the economy, and takes its life and its boosters by itself.
void Books::Listen() {
    Ym_FightManager& level = Ym_FightManager::Instance();
    m_Listening.clear();
    m_Listening.push_back(Booking::OnBooked().Add([this](const Receipt& receipt) { Enter(receipt); }));
    m_Listening.push_back(level.OnStarting.Add([this](const LevelStart& start) { m_LevelStarts = start.CostsLife(); }));
    m_Listening.push_back(level.OnStarted.Add([this](const LevelStart&) { EnterStake(); }));
    m_Listening.push_back(Save().OnBalanceChanged().Add([this, &level](const BalanceChange& change) {
        const bool used =
            (change.key == SaveKey::S_道具数量 && change.change == -1) || (change.key == SaveKey::道具限时参数 && change.after == 0);
        if (used && level.FightData()) m_Taken[change.sub] += change.before - change.after;
    }));
}

void Books::Close() {
    EnterStake();
    m_Listening.clear();
}

// ---------------------------------------------------------------- entries

void Books::Enter(const Receipt& receipt) {
    EnterWhatRanOut();
    Account& account = m_Accounts[receipt.reason.substr(0, receipt.reason.find_last_not_of("0123456789") + 1)]; // without a row's id
    ++account.bookings;
    Add(account, Diamonds, receipt.given.diamonds + int(receipt.ownedAvatars.size()) * Receipt::DiamondsForOwnedAvatar);
    Add(account, Diamonds, -receipt.paid.diamonds);
    Add(account, Coins(receipt.given.world), receipt.given.coins);
    Add(account, Coins(receipt.paid.world), -receipt.paid.coins);
    for (auto [item, count] : receipt.given.items)
        Add(account, std::to_string(int(item)), item == Reward::UnlimitedLives ? count * 60 : count);
    for (auto [item, count] : receipt.paid.items) {
        Add(account, std::to_string(int(item)), -count);
        if (count == 1 && m_Taken[int(item)] > 0) --m_Taken[int(item)];
    }
    EnterLives(account, receipt);
}

// A life counts as gone from the start of its level.
void Books::EnterLives(Account& account, const Receipt& receipt) {
    const int most = Lives::Most();
    const bool raised = std::exchange(m_MostLives, most) < most; // that fills them
    if (raised || receipt.given.lives) Add(account, Hearts, std::min(raised ? most : receipt.given.lives, most - m_Expected[Hearts]));

    if (receipt.reason == "lost lives") m_Staked = 0;
    const bool won = receipt.reason == "level won" && Ym_FightManager::Instance().Current().CostsLife();
    const int back = receipt.given.items.Count(Reward::UnlimitedLives) ? m_Staked : won ? std::min(1, m_Staked) : 0;
    m_Staked -= back;
    Add(account, Hearts, back);
}

void Books::EnterStake() {
    if (!std::exchange(m_LevelStarts, false) || Save().GetTempThewCostValue() <= m_Staked) return;
    EnterWhatRanOut();
    ++m_Staked;
    Account& account = m_Accounts["level begun"];
    ++account.bookings;
    Add(account, Hearts, -1);
}

void Books::EnterWhatRanOut() {
    const std::int64_t passed = Clock() - m_Clock;
    m_Clock += passed;
    for (auto& [thing, left] : m_Expected)
        if (left > 0 && RunsByTheClock(thing)) Add(m_Accounts[RanOut], thing, -int(std::min<std::int64_t>(passed, left)));
    if (Lives::Most() >= m_MostLives) return;
    m_MostLives = Lives::Most();
    Add(m_Accounts[RanOut], Hearts, std::min(0, m_MostLives - m_Staked - m_Expected[Hearts]));
}

void Books::Add(Account& account, const std::string& thing, int change) {
    if (change == 0) return;
    (change > 0 ? account.in : account.out)[thing] += std::abs(change);
    m_Expected[thing] += change;
}

// ---------------------------------------------------------------- sums

void Books::Check() {
    EnterWhatRanOut();
    for (auto [item, count] : std::exchange(m_Taken, {})) Add(m_Accounts[UsedInALevel], std::to_string(item), -count);
    for (auto& [thing, saved] : Saved())
        if (const int sum = std::exchange(m_Expected[thing], saved); std::abs(saved - sum) > (RunsByTheClock(thing) ? Rounding : 0))
            throw std::runtime_error(fmt::format("the books give {} of {}, the save holds {}\n{}", sum, thing, saved, Text()));
}

Books::Amounts Books::Saved() {
    Amounts saved{{Diamonds, Balances::Now().diamonds}, {Hearts, Save().GetThew() - Save().GetTempThewCostValue()}};
    for (const MapWorld& world : MapDataManager::Instance().WorldConfigs())
        saved[Coins(world.world_id)] = Balances::Now(world.world_id).coins;
    for (int item = FirstItem; item <= LastItem; ++item) saved[std::to_string(item)] = Held(Item(item));
    return saved;
}

int Books::Bookings(const std::string& reason) const {
    auto account = m_Accounts.find(reason);
    return account == m_Accounts.end() ? 0 : account->second.bookings;
}

std::string Books::Text() const {
    std::string text;
    for (auto& [reason, account] : m_Accounts) {
        if (!account.bookings && account.out.empty()) continue;
        text += fmt::format("{:>8} {:<30}", account.bookings ? fmt::format("{} ×", account.bookings) : "", reason);
        for (auto& [thing, count] : account.in) text += fmt::format("  {} +{}", thing, count);
        for (auto& [thing, count] : account.out) text += fmt::format("  {} -{}", thing, count);
        text += "\n";
    }
    return text;
}

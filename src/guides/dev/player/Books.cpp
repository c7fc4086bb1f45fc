#include "guides/dev/player/Books.h"

#include "economy/booking/Booking.h"
#include "level/control/Ym_FightManager.h"
#include "userdata/map/MapDataManager.h"
#include "userdata/player/GUserData.h"

namespace {

using Key = GUserData::Key;
constexpr int FirstItem = 109100, LastItem = 109299;
const std::string Diamonds = "diamonds", UsedInALevel = "used in a level";

std::string Coins(int world) { return fmt::format("coins {}", world); }

} // namespace

// A level lies below the economy, and takes boosters from the stock by itself.
void Books::Listen() {
    m_Booked = Booking::OnBooked().Add([this](const Receipt& receipt) { Enter(receipt); });
    m_Changed = GUserData::Instance().OnBalanceChanged().Add([this](const BalanceChange& change) {
        if (change.key == Key::S_道具数量 && change.change == -1 && Ym_FightManager::Instance().FightData()) ++m_Taken[change.sub];
    });
}

void Books::Open() {
    m_Accounts.clear();
    m_Taken.clear();
    m_Expected = Saved();
}

void Books::Enter(const Receipt& receipt) {
    Account& account = m_Accounts[receipt.reason.substr(0, receipt.reason.find_last_not_of("0123456789") + 1)]; // without a row's id
    ++account.bookings;
    Add(account, Diamonds, receipt.given.diamonds + int(receipt.ownedAvatars.size()) * Receipt::DiamondsForOwnedAvatar);
    Add(account, Diamonds, -receipt.paid.diamonds);
    Add(account, Coins(receipt.given.world), receipt.given.coins);
    Add(account, Coins(receipt.paid.world), -receipt.paid.coins);
    for (auto [item, count] : receipt.given.items)
        if (item != Reward::UnlimitedLives && !Reward::IsTimed(item)) Add(account, std::to_string(int(item)), count);
    for (auto [item, count] : receipt.paid.items) {
        Add(account, std::to_string(int(item)), -count);
        if (count == 1 && m_Taken[int(item)] > 0) --m_Taken[int(item)];
    }
}

void Books::Add(Account& account, const std::string& thing, int change) {
    if (change == 0) return;
    (change > 0 ? account.in : account.out)[thing] += std::abs(change);
    m_Expected[thing] += change;
}

void Books::Check() {
    for (auto [item, count] : std::exchange(m_Taken, {})) {
        m_Accounts[UsedInALevel].bookings += count;
        Add(m_Accounts[UsedInALevel], std::to_string(item), -count);
    }
    for (auto& [thing, saved] : Saved())
        if (saved != m_Expected[thing])
            throw std::runtime_error(
                fmt::format("the books give {} of {}, the save holds {}\n{}", m_Expected[thing], thing, saved, Text()));
}

Books::Amounts Books::Saved() {
    Amounts saved{{Diamonds, Balances::Now().diamonds}};
    for (const MapWorld& world : MapDataManager::Instance().WorldConfigs())
        saved[Coins(world.world_id)] = Balances::Now(world.world_id).coins;
    for (int item = FirstItem; item <= LastItem; ++item)
        saved[std::to_string(item)] = GUserData::Instance().GetItemCount(Reward::Item(item));
    return saved;
}

int Books::Bookings(const std::string& reason) const {
    auto account = m_Accounts.find(reason);
    return account == m_Accounts.end() ? 0 : account->second.bookings;
}

std::string Books::Text() const {
    std::string text;
    for (auto& [reason, account] : m_Accounts) {
        text += fmt::format("{:>6} × {:<30}", account.bookings, reason);
        for (auto& [thing, count] : account.in) text += fmt::format("  {} +{}", thing, count);
        for (auto& [thing, count] : account.out) text += fmt::format("  {} -{}", thing, count);
        text += "\n";
    }
    return text;
}

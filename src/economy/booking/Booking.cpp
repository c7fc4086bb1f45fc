#include "economy/booking/Booking.h"

#include "config/game/AvatarConfig.h"
#include "config/game/TableRows.h"
#include "economy/lives/Lives.h"
#include "economy/services/PassScore.h"
#include "engine/core/Log.h"
#include "userdata/analytics/StatisticsManager.h"
#include "userdata/player/GUserData.h"
#include "userdata/saves/AllOrNothing.h"

namespace {

using Key = GUserData::Key;

const AvatarConfig* FindAvatar(int id) {
    for (const AvatarConfig& row : TableRows<AvatarConfig>("AvatarConfig"))
        if (row.id == id) return &row;
    Log::Error("a reward holds the unknown avatar {}", id);
    return nullptr;
}

void CountSpentDiamonds(int spent) {
    using Count = StatisticsCountEventType;
    using Event = StatisticsManager::Event;
    static constexpr std::pair<int, Event> Totals[] = {
        {10, Event::累计使用10颗钻石的用户},   {20, Event::累计使用20颗钻石的用户}, {30, Event::累计使用30颗钻石的用户},
        {50, Event::累计使用50钻石用户},       {70, Event::累计使用70颗钻石的用户}, {100, Event::累计使用100颗钻石的用户},
        {150, Event::累计使用150颗钻石的用户},
    };
    auto& statistics = StatisticsManager::Instance();
    statistics.IncreaseEventCount(Count::累计使用钻石次数, 1);
    statistics.IncreaseEventCount(Count::累计使用钻石数, spent);
    AllOrNothing::Afterwards([total = statistics.GetEventCount(Count::累计使用钻石数)] {
        StatisticsManager::Send(Event::使用钻石的次数);
        StatisticsManager::Send(Event::使用过钻石用户);
        for (auto [least, event] : Totals)
            if (total >= least) StatisticsManager::Send(event);
    });
}

Price Take(const Price& price) {
    auto& save = GUserData::Instance();
    Price paid{std::max(0, price.diamonds), std::max(0, price.coins), price.items, Balances::Now(price.world).world};
    std::erase_if(paid.items, [](auto& entry) { return entry.second < 1; });

    save.AddConfigValueIntP1(Key::S_钻石, -paid.diamonds);
    save.AddConfigValueIntP2(Key::S_金币, paid.world, -paid.coins);
    for (auto [item, count] : paid.items) save.AddItemCount(item, -count);
    if (paid.diamonds) CountSpentDiamonds(paid.diamonds);
    return paid;
}

void GrantItem(Reward::Item item, int count, bool bought) {
    auto& save = GUserData::Instance();
    if (item == Reward::UnlimitedLives) save.AddIthewTime(std::min(count, INT32_MAX / 60) * 60, bought);
    else if (Reward::IsTimed(item)) save.AddItemBuf(item, count);
    else save.AddItemCount(item, count);
}

void Grant(const Reward& reward, Receipt& receipt) {
    auto& save = GUserData::Instance();
    Reward& given = receipt.given = {.diamonds = std::max(0, reward.diamonds),
                                     .coins = std::max(0, reward.coins),
                                     .passScore = PassScore::Runs() ? std::max(0, reward.passScore) : 0,
                                     .items = reward.items,
                                     .lives = std::max(0, reward.lives),
                                     .world = receipt.before.world,
                                     .bought = reward.bought};
    std::erase_if(given.items, [](auto& entry) { return entry.second < 1; });

    save.AddConfigValueIntP2(Key::S_金币, given.world, given.coins);
    save.AddConfigValueIntP1(Key::S_钻石, given.diamonds);
    if (given.passScore) Service<PassScore>::Get()->IncreaseScore(given.passScore);
    if (given.lives) Lives::Change(given.lives);
    for (auto [item, count] : given.items) GrantItem(item, count, given.bought);
    for (int id : reward.avatars) {
        const AvatarConfig* avatar = FindAvatar(id);
        if (!avatar) continue;
        if (avatar->IsUnlocked()) {
            save.AddConfigValueIntP1(Key::S_钻石, Receipt::DiamondsForOwnedAvatar);
            receipt.ownedAvatars.push_back(id);
        } else {
            avatar->Unlock();
            given.avatars.push_back(id);
        }
    }
}

} // namespace

std::optional<Receipt> Booking::Give(std::string reason, const Reward& reward, const Marks& marks) {
    return Buy(std::move(reason), {}, reward, marks);
}

std::optional<Receipt> Booking::Pay(std::string reason, const Price& price, const Marks& marks) {
    return Buy(std::move(reason), price, {.world = price.world}, marks);
}

std::optional<Receipt> Booking::Buy(std::string reason, const Price& price, const Reward& reward, const Marks& marks) {
    if (!CanPay(price)) return {};
    Receipt receipt{.reason = std::move(reason), .before = Balances::Now(reward.world)};
    bool saved = AllOrNothing::Write([&] {
        receipt.paid = Take(price);
        Grant(reward, receipt);
        if (marks) marks();
        AllOrNothing::Afterwards([receipt] {
            Log::Info("booked: {}", receipt.reason);
            OnBooked().Call(receipt);
        });
    });
    return saved ? std::optional(std::move(receipt)) : std::nullopt;
}

bool Booking::CanPay(const Price& price) {
    Balances has = Balances::Now(price.world);
    auto inStock = [](auto& entry) { return GUserData::Instance().GetItemCount(entry.first) >= entry.second; };
    return has.diamonds >= price.diamonds && has.coins >= price.coins && std::ranges::all_of(price.items, inStock);
}

Listeners<const Receipt&>& Booking::OnBooked() { return Instances::Of<Listeners<const Receipt&>>(); }

#include "economy/booking/Reward.h"

#include "economy/lives/Lives.h"
#include "userdata/player/Boosters.h"
#include "userdata/player/GUserData.h"
#include "userdata/player/Progress.h"

bool Reward::IsTimed(Item item) {
    const Booster* booster = Booster::Find(item);
    return item == Item::积分翻倍_秒 || (booster && booster->item != item);
}

bool Reward::Empty() const {
    bool noItems = std::ranges::all_of(items, [](auto& entry) { return entry.second < 1; });
    return diamonds < 1 && coins < 1 && passScore < 1 && lives < 1 && noItems && avatars.empty();
}

Reward& Reward::operator+=(const Reward& more) {
    diamonds += more.diamonds;
    coins += more.coins;
    passScore += more.passScore;
    lives += more.lives;
    for (auto [item, count] : more.items) {
        auto same = std::ranges::find(items, item, &ItemList::value_type::first);
        if (same != items.end()) same->second += count;
        else items.emplace_back(item, count);
    }
    avatars.insert(avatars.end(), more.avatars.begin(), more.avatars.end());
    if (!world) world = more.world;
    bought |= more.bought;
    return *this;
}

Receipt& Receipt::operator+=(const Receipt& later) {
    if (Empty()) return *this = later;
    given += later.given;
    ownedAvatars.insert(ownedAvatars.end(), later.ownedAvatars.begin(), later.ownedAvatars.end());
    return *this;
}

Balances Balances::Now(int world) {
    auto& save = GUserData::Instance();
    if (!world) world = MapPlace::Latest().value_or(MapPlace()).world;
    return {.diamonds = save.GetConfigValueIntP1(GUserData::Key::S_钻石),
            .coins = save.GetConfigValueIntP2(GUserData::Key::S_金币, world),
            .world = world,
            .lives = Lives::Left(),
            .unlimitedSeconds = save.IsIthewInInfinite() ? save.GetIthewTimeSeconds() : 0};
}

#include "economy/bar/BarHolds.h"

#include "engine/core/Service.h"
#include "userdata/map/MapDataManager.h"

namespace {

using enum CurrencyType;

struct Hold {
    CurrencyType types;
    Balances shown;
};
struct Holds {
    std::vector<std::weak_ptr<Hold>> frozen; // oldest first
    std::shared_ptr<Listeners<>> changed = std::make_shared<Listeners<>>();
    std::shared_ptr<int> touch = std::make_shared<int>(); // each hold shares it
    std::shared_ptr<int> plus = std::make_shared<int>();  // and this one, if it hides the plus signs
    std::weak_ptr<int> world;                             // of the page that counts coins of its own
};
Holds& The() { return Instances::Of<Holds>(); }

std::shared_ptr<Hold> Oldest(CurrencyType type) {
    for (auto& entry : The().frozen)
        if (auto hold = entry.lock(); hold && Has(hold->types, type)) return hold;
    return nullptr;
}

Subscription Keep(std::vector<Hold> wanted) {
    std::erase_if(The().frozen, [](auto& hold) { return hold.expired(); });
    std::vector<std::shared_ptr<Hold>> holds;
    for (Hold& hold : wanted) The().frozen.push_back(holds.emplace_back(std::make_shared<Hold>(hold)));
    The().changed->Call();
    return Subscription([holds = std::move(holds), changed = The().changed]() mutable {
        holds.clear();
        changed->Call();
    });
}

} // namespace

Subscription BarHolds::Freeze(CurrencyType types, const Balances& shown) { return Keep({{types, shown}}); }
Subscription BarHolds::Freeze(CurrencyType types) { return Freeze(types, Balances::Now(CurrentWorld())); }

Subscription BarHolds::Freeze(const Receipt& receipt) {
    const Reward& given = receipt.given;
    Balances shown = receipt.before; // a price is seen to go at once
    shown.diamonds -= receipt.paid.diamonds;
    if (receipt.paid.world == shown.world) shown.coins -= receipt.paid.coins;

    bool lives = given.lives || given.items.Count(Reward::UnlimitedLives);
    std::vector<Hold> holds{{(given.diamonds ? DIAMOND : NONE) | (given.coins ? COIN : NONE) | (lives ? THEW : NONE), shown}};
    shown.diamonds += given.diamonds;
    for (size_t i = 0; i < receipt.ownedAvatars.size(); ++i, shown.diamonds += Receipt::DiamondsForOwnedAvatar)
        holds.push_back({DIAMOND, shown});
    return Keep(std::move(holds));
}

void BarHolds::Release(CurrencyType types) {
    for (CurrencyType type : {DIAMOND, COIN, THEW})
        if (auto hold = Has(types, type) ? Oldest(type) : nullptr) hold->types = CurrencyType(int(hold->types) & ~int(type));
    OnChanged().Call();
}

void BarHolds::CountUp(CurrencyType type, int count) {
    if (auto hold = Oldest(type)) (type == COIN ? hold->shown.coins : hold->shown.diamonds) = count;
}

Balances BarHolds::Shown() {
    Balances shown = Balances::Now(CurrentWorld());
    if (auto hold = Oldest(DIAMOND)) shown.diamonds = hold->shown.diamonds;
    if (auto hold = Oldest(COIN); hold && hold->shown.world == shown.world) shown.coins = hold->shown.coins;
    if (auto hold = Oldest(THEW)) {
        shown.lives = hold->shown.lives;
        shown.unlimitedSeconds = hold->shown.unlimitedSeconds;
    }
    return shown;
}

int BarHolds::CurrentWorld() {
    if (auto world = The().world.lock()) return *world;
    const MapWorld* shown = MapDataManager::Instance().CurrentMapWorldConfig();
    return shown ? shown->world_id : 1;
}

Subscription BarHolds::CountCoinsOf(int world) {
    auto counted = std::make_shared<int>(Balances::Now(world).world);
    The().world = counted;
    MapDataManager::Instance().OnCurrentWorld.Call();
    return Subscription([counted]() mutable {
        counted.reset();
        MapDataManager::Instance().OnCurrentWorld.Call();
    });
}

Subscription BarHolds::HoldTouch() {
    return Subscription([shared = The().touch] {});
}
bool BarHolds::TouchEnable() { return The().touch.use_count() == 1; }

Subscription BarHolds::HidePlus() {
    return Subscription([touch = The().touch, plus = The().plus] {});
}
bool BarHolds::HasPlus() { return The().plus.use_count() == 1; }

Listeners<>& BarHolds::OnChanged() { return *The().changed; }

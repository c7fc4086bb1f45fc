#include "economy/offers/newrestaurant/NewRestaurantDataManager.h"

#include "economy/shop/ShopDataManager.h"
#include "userdata/player/Progress.h"
#include "userdata/saves/SavedStamp.h"

namespace {

const SavedStamp FirstLook("NewRestaurantTimeKey");

constexpr int Variants = 3;
constexpr float Discounts[Variants] = {50, 60, 70};
constexpr auto UnlimitedCookware = Reward::Item::超级炊具无限;

struct Tier {
    int fromCents; // paid in the last week
    std::string_view productId;
    int diamonds, coins[Variants], cookwareSeconds;
};
constexpr Tier Tiers[] = {
    {0, "com.pomelune.newrestaurantspecial1.299", 60, {3000, 5000, 8000}, 1200},
    {1, "com.pomelune.newrestaurantspecial2.999", 300, {8000, 10000, 12000}, 5400},
    {499, "com.pomelune.newrestaurantspecial3.1999", 600, {10000, 15000, 20000}, 14400},
};

const Tier& TierOf(std::string_view productId) { return *std::ranges::find(Tiers, std::end(Tiers) - 1, productId, &Tier::productId); }

MapPlace Latest() { return MapPlace::Latest().value_or(MapPlace()); }

// Until its first level has a star, a kitchen counts as the one before.
bool HasOpened(MapPlace place) {
    auto* map = Service<MapProgress>::Get();
    return map && map->GetLevelStarNum(place.world, place.kitchen, 1) > 0;
}

int CurrentVariant() {
    int variant = std::clamp(Latest().kitchen, 1, Variants);
    if (HasOpened(Latest())) return variant;
    return variant == 1 ? Variants : variant - 1;
}

std::pair<int, int> CurrentKitchen() {
    MapPlace at = Latest();
    if (HasOpened(at)) return {at.world, at.kitchen};
    return at.kitchen >= 2 ? std::pair(at.world, at.kitchen - 1) : std::pair(std::max(at.world - 1, 1), at.kitchen);
}

} // namespace

// ---------------------------------------------------------------- what it holds

ShopDataConfig NewRestaurantDataManager::Variant(ShopDataConfig product, int variant) {
    const Tier& tier = TierOf(product.product_id_internal);
    product.diamond = tier.diamonds;
    product.coin = tier.coins[variant - 1];
    product.discount = Discounts[variant - 1];
    product.PropsDictionary.emplace_back(UnlimitedCookware, tier.cookwareSeconds);
    return product;
}

std::optional<ShopDataConfig> NewRestaurantDataManager::GetCurrentNewRestaurantPackConfig() {
    int paid = ShopDataManager::Instance().PaidInLastWeek();
    auto reached = std::ranges::count_if(Tiers + 1, std::end(Tiers), [&](const Tier& tier) { return paid >= tier.fromCents; });
    return GetCurrentNewRestaurantPackConfigByProductId(Tiers[reached].productId);
}

std::optional<ShopDataConfig> NewRestaurantDataManager::GetCurrentNewRestaurantPackConfigByProductId(std::string_view productId) {
    const ShopDataConfig* product = ShopDataManager::Instance().GetProductByProductID(TierOf(productId).productId);
    return product ? std::optional(Variant(*product, CurrentVariant())) : std::nullopt;
}

// ---------------------------------------------------------------- once in each restaurant

bool NewRestaurantDataManager::IsOfEarlierRestaurant() const {
    const std::string stored = m_Offer.kitchen;
    const auto kitchen = ReadPairs(stored);
    return !stored.empty() && (kitchen.size() != 1 || kitchen[0] < CurrentKitchen());
}

std::int64_t NewRestaurantDataManager::GetCountDownStartTime() const {
    return IsOfEarlierRestaurant() || !FirstLook.IsSet() ? 0 : Stamps::Of(FirstLook.Local());
}

void NewRestaurantDataManager::TurnRound() {
    if (IsOfEarlierRestaurant()) ResetData();
    FirstLook.Mend();
}

void NewRestaurantDataManager::UpdateCountDownStartTime() {
    AllOrNothing::Write([this] {
        if (IsOfEarlierRestaurant()) ResetData();
        FirstLook.Set();
        m_Offer.kitchen = fmt::format("{}_{}", Latest().world, Latest().kitchen);
    });
}

void NewRestaurantDataManager::ResetData() {
    AllOrNothing::Write([&] {
        FirstLook.Clear();
        m_Offer.Reset();
        for (const ShopDataConfig* product : ShopDataManager::Instance().GetProductByProductIDSubstring(Family)) product->UnPurchase();
    });
}

#include "activities/luckwheel/LuckWheelDataManager.h"

#include "config/game/TableRows.h"
#include "economy/booking/Booking.h"
#include "economy/rewards/RewardReport.h"
#include "foundation/core/WeightedRandom.h"
#include "platform/clock/YmTimeSystem.h"
#include "userdata/player/MainSave.h"
#include "userdata/player/Progress.h"
#include "userdata/saves/AllOrNothing.h"
#include "userdata/saves/SavedStamp.h"

using Manager = LuckWheelDataManager;

namespace {

constexpr std::string_view WheelCountKey = "WheelCountKey";
const SavedStamp FreeSpin("LatestFreeObtainKey");
constexpr int EnableWorld = 1, EnableKitchen = 2, EnableLevel = 20;
constexpr int FirstBooster = int(Reward::Item::超级炊具), Boosters = 4;
const Price Prices[] = {{.coins = 500}, {.coins = 1000}, {.diamonds = 50}}; // a free spin takes the first one's place; the last stays

Reward PrizeOf(const WheelRewardConfig& field) {
    using enum Enum_WheelRewardConfig_RewardType;
    switch (field.RewardType_enum) {
    case 钻石: return {.diamonds = field.value};
    case 金币: return {.coins = field.value};
    case 无限体力: return {.items = {{Reward::UnlimitedLives, field.value}}};
    case 道具:
        return {.items = {{Reward::Item(field.prop ? field.prop : FirstBooster + Random::Shared().Range(0, Boosters)), field.value}}};
    }
    return {};
}

} // namespace

std::vector<const WheelRewardConfig*> Manager::WheelRewardConfigs() const { return TableRowsById<WheelRewardConfig>("WheelRewardConfig"); }

// ---------------------------------------------------------------- the price

bool Manager::LuckyWheelAvailable() const {
    auto* map = Service<MapProgress>::Get();
    return map && map->GetLevelStarNum(EnableWorld, EnableKitchen, EnableLevel) > 0;
}

bool Manager::IsFreeChanceAvailable() const {
    return YmTimeSystem::IsNetworkTimeValid() && LuckyWheelAvailable() && !FreeSpin.IsWithin(YmTimeSystem::SecondsPerDay);
}

std::int64_t Manager::GetFreeChanceCountDownTime() const { return YmTimeSystem::SecondsPerDay - FreeSpin.Age(); }

Price Manager::GetWheelCost() const {
    return IsFreeChanceAvailable() ? Price{} : Prices[std::clamp(MainSave().ReadInt(WheelCountKey), 0, int(std::size(Prices)) - 1)];
}

void Manager::IncreaseWheelSuccessCount() { MainSave().WriteInt(WheelCountKey, MainSave().ReadInt(WheelCountKey) + 1); }
void Manager::UpdateFreeObtainTime() { FreeSpin.Set(); }

// ---------------------------------------------------------------- a spin

std::optional<Manager::Spin> Manager::BuySpin() {
    const Price price = GetWheelCost();
    const bool free = !price.coins && !price.diamonds;
    if (!Booking::CanPay(price)) return std::nullopt;
    auto spin = Book([&] {
        if (free) {
            UpdateFreeObtainTime();
            MainSave().WriteInt(WheelCountKey, 0); // prices begin anew
        } else {
            Booking::Pay("lucky wheel", price);
        }
        IncreaseWheelSuccessCount();
    });
    if (spin && !free) ReportPrice(Enum_ZraProConfig_ResSourceUse::消耗资源转转盘, price);
    return spin;
}

std::optional<Manager::Spin> Manager::SpinForVideo() {
    return Book([] {});
}

int Manager::Draw() {
    std::vector<int> weights;
    for (auto* field : WheelRewardConfigs()) weights.push_back(field->probability);
    return WeightedRandom::GetRandomWeightedIndex(weights, "LuckWheel", MainSave());
}

std::optional<Manager::Spin> Manager::Book(const std::function<void()>& pay) {
    Spin spin{};
    bool saved = AllOrNothing::Write([&] {
        pay();
        spin.field = Draw();
        spin.prize = Booking::Give("lucky wheel", PrizeOf(*WheelRewardConfigs().at(size_t(spin.field)))).value();
    });
    if (!saved) return std::nullopt;
    if (!spin.prize.given.items.Count(Reward::UnlimitedLives)) ReportReward(Enum_ZraProConfig_ResSourceGet::转盘获得, spin.prize.given);
    return spin;
}

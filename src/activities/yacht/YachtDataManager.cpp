#include "activities/yacht/YachtDataManager.h"

#include "config/game/CD0_GConfig.h"
#include "config/game/TableRows.h"
#include "config/kitchen/Ym_FightConfig.h"
#include "config/kitchen/Ym_FightDataLoader.h"
#include "engine/core/Log.h"
#include "userdata/analytics/SGameLevelStats.h"

namespace {

using Stat = SGameLevelStats::Stat;
constexpr Stat Kitchen = Stat::当前游艇活动餐厅_A, Level = Stat::当前游艇活动餐厅关卡_ID;
constexpr int FirstKitchen = 1;

SGameLevelStats& Stats() { return SGameLevelStats::Instance(); }

std::vector<int> ListedKitchens() { // in the order in which they take turns
    std::vector<int> ids;
    for (const CD0_GConfig* row : CD0_GConfig_Helper::Instance().GetConfigGameYachtList()) ids.push_back(row->p1_vint);
    std::ranges::sort(ids);
    if (ids.empty()) Log::Error("游艇活动配置，没有配置餐厅，请检查配置表");
    return ids;
}

Task<bool> Loads(int kitchen) {
    Ym_FightConfig* tables = co_await Ym_FightDataLoader::Instance().LoadKitchenData(YachtDataManager::World, kitchen, LevelType::Yacht);
    co_return tables && tables->Loaded();
}

template <class Test>
const YachtRewardConfig* FirstGift(Test test) {
    auto gifts = YachtDataManager::Instance().RewardConfigs();
    auto found = std::ranges::find_if(gifts, test);
    return found == gifts.end() ? nullptr : &*found;
}

} // namespace

// ---------------------------------------------------------------- the level

int YachtDataManager::GetCurrentUserLevel() const { return std::max(1, Stats().Get(Level)); }
void YachtDataManager::IncreaseCurrentUserLevel(int count) { Stats().Set(Level, GetCurrentUserLevel() + count); }
void YachtDataManager::ResetPhaseLevel() { Stats().Set(Level, StageStart(GetCurrentUserLevel())); }
int YachtDataManager::GetShipLevel() const { return GetCurrentUserLevel() > Levels ? 0 : (GetCurrentUserLevel() - 1) / StageLength + 1; }

// ---------------------------------------------------------------- the deck

bool YachtDataManager::HasKitchen() const { return Stats().Get(Kitchen) != 0; }

Task<int> YachtDataManager::GetCurrentUserKitchenId() {
    constexpr int Tries = 12;
    int kitchen = std::max(FirstKitchen, Stats().Get(Kitchen));
    bool loaded = co_await Loads(kitchen);
    for (int tried = 0; !loaded && tried < Tries; ++tried) {
        Log::Error("游艇活动关卡未加载到配置,尝试加载新餐厅,wid={}, kitchenId={}", World, ++kitchen);
        loaded = co_await Loads(kitchen);
    }
    if (!loaded) {
        kitchen = FirstKitchen;
        if (!co_await Loads(kitchen)) Log::Error("游艇活动关卡未加载到配置,wid={}, kitchenId={}", World, kitchen);
    }
    Stats().Set(Kitchen, kitchen);
    co_return kitchen;
}

void YachtDataManager::ResetKitchenData(bool increaseKKitchenId) {
    const std::vector<int> listed = ListedKitchens();
    const int first = listed.empty() ? FirstKitchen : listed.front();
    int kitchen = Stats().Get(Kitchen);
    if (kitchen < first) {
        kitchen = first;
    } else if (increaseKKitchenId) {
        auto next = std::ranges::upper_bound(listed, kitchen);
        kitchen = std::ranges::count(listed, kitchen) && next != listed.end() ? *next : first;
    }
    AllOrNothing::Write([&] {
        for (const YachtRewardConfig& gift : RewardConfigs()) gift.ResetAwardStatus();
        Stats().Set(Kitchen, kitchen);
        Stats().Set(Level, 1);
        Stats().DeleteAll(Stat::当前游艇活动餐厅A_阶段B_次数C);
        Stats().DeleteAll(Stat::当前游艇活动餐厅_A完成引导的关卡B);
    });
}

void YachtDataManager::GMIncreaseKitchenData() {
    ResetKitchenData(false); // onto the first, if there was none
    ResetKitchenData(true);
}

bool YachtDataManager::CheckKitchen(int kitchenId) const {
    const std::vector<int> listed = ListedKitchens();
    if (std::ranges::count(listed, kitchenId)) return true;
    if (!listed.empty()) Log::Error("游艇活动配置，没有找到对应的餐厅配置，kitchenId: {}", kitchenId);
    return false;
}

// ---------------------------------------------------------------- the gifts

std::span<const YachtRewardConfig> YachtDataManager::RewardConfigs() const { return TableRows<YachtRewardConfig>("YachtRewardConfig"); }

const YachtRewardConfig* YachtDataManager::GetNotObtainedRewardConfig() const {
    return FirstGift([](auto& gift) { return gift.isAwardAvailable() && !gift.IsAwardObtained(); });
}
const YachtRewardConfig* YachtDataManager::GetNextReward() const {
    return FirstGift([](auto& gift) { return !gift.isAwardAvailable(); });
}
const YachtRewardConfig* YachtDataManager::GetRewardCfg(int level) const {
    return FirstGift([level](auto& gift) { return gift.lv == level; });
}
bool YachtDataManager::IsAllRewardObtained() const { return std::ranges::all_of(RewardConfigs(), &ActivityRewardRow::IsAwardObtained); }

void YachtDataManager::ResetAllData() {
    ResetKitchenData(false);
    m_Save.Reset();
}

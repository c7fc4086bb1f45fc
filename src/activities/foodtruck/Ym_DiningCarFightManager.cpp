#include "activities/foodtruck/Ym_DiningCarFightManager.h"

#include "activities/scenes/BorrowedKitchen.h"
#include "economy/calendar/PopupManager.h"
#include "engine/core/Log.h"
#include "platform/clock/YmTimeSystem.h"

static std::vector<BorrowedKitchen> Kitchens() {
    auto kitchens = BorrowedKitchen::Listed(CD0_GConfig_Helper::Instance().GetConfigLittleDiningList());
    if (kitchens.empty()) Log::Error("迷你餐车活动配置，没有配置餐厅，请检查配置表");
    return kitchens;
}

void Ym_DiningCarFightManager::Init() { StartAct(); }
bool Ym_DiningCarFightManager::StartAct(bool refresh) {
    PopupDataConfig* row = PopupManager::Instance().GetPopupDataConfigByResourceName("DiningCar");
    const Stamps::Stamp firstDay = row ? row->GetCountDownStartTime() : 0;
    return StartAct(refresh, firstDay ? Stamps::DateOf(firstDay) : YmTimeSystem::GetCurrentDateTime());
}
bool Ym_DiningCarFightManager::StartAct(bool refresh, DateTime now) { return (FightWorld && !refresh) || Pick(GetDatetimeIndex(now)); }
void Ym_DiningCarFightManager::ChangeNextKitchen() { Pick(FightKitchenIndex + 1); }

int Ym_DiningCarFightManager::GetDatetimeIndex(DateTime now) {
    using namespace Stamps;
    const Stamp today = Of(now.Date()), firstSunday = Of(DateTime(2024, 4, 14));
    if (!IsOn(Sunday | Tuesday, today)) Log::Warning("迷你餐车活动时间不对，不是周二或周日，默认使用周日时间");
    return 2 * int((today - firstSunday) / Day / 7) + IsOn(Tuesday, today);
}

bool Ym_DiningCarFightManager::ChangeKitchen(int world, int kitchen) {
    const auto kitchens = Kitchens();
    auto found = std::ranges::find(kitchens, BorrowedKitchen{world, kitchen});
    if (found != kitchens.end()) return Pick(int(found - kitchens.begin()));
    if (!kitchens.empty()) Log::Error("迷你餐车活动配置，没有找到对应的餐厅，world:{}, kitchen:{}", world, kitchen);
    return false;
}

bool Ym_DiningCarFightManager::Pick(int index) {
    const auto kitchens = Kitchens();
    if (kitchens.empty()) return false;
    const int count = int(kitchens.size());
    FightKitchenIndex = (index % count + count) % count;
    FightWorld = kitchens[FightKitchenIndex].world;
    FightKitchen = kitchens[FightKitchenIndex].kitchen;
    return true;
}

// MapDataManager's jump to any level, for gift codes and plays.
#include "foundation/core/YmDebug.h"
#include "foundation/core/YmEventDispatcher.h"
#include "ui/messages/FloatTips.h"
#include "userdata/map/GUserMapData.h"
#include "userdata/map/MapDataManager.h"

namespace {

template <class Part>
void SetLock(const Part& part, std::strong_ordering order, const MapDataManager::Jump& how) {
    if (order <= 0 && how.unlock) part.Unlock();
    if (order > 0 && how.back) part.Lock();
}

void RewriteLocks(MapWorld& world, MapPlace to, const MapDataManager::Jump& how) {
    SetLock(world, world.world_id <=> to.world, how);
    for (MapKitchen& kitchen : world.KitchenConfigs) {
        auto kitchenOrder = std::tie(kitchen.world, kitchen.kitchen) <=> std::tie(to.world, to.kitchen);
        if (kitchenOrder > 0 || kitchen.IsKitchenOpened()) SetLock(kitchen, kitchenOrder, how); // a closed one would hide its world's keys
        for (MapStage& stage : kitchen.StageConfigs) {
            auto order = kitchenOrder == 0 ? stage.id <=> kitchen.GetStageIdOfLevel(to.level) : kitchenOrder;
            SetLock(stage, order, how);
            if (order < 0 ? how.unlock : how.back) stage.SetAwardObtained(order < 0);
        }
    }
}

void RewriteStars(MapWorld& world, MapPlace to, const MapDataManager::Jump& how) {
    for (MapKitchen& kitchen : world.KitchenConfigs)
        for (auto& [number, level] : kitchen.LevelDictionary) {
            auto order = std::tie(level.WorldId, level.kitchen, level.kitchen_level) <=> std::tie(to.world, to.kitchen, to.level);
            const int has = level.GetCurrentStarNum();
            const int passed = how.preLevelAllThreeStar ? GUserMapData::MostStars : std::max(has, level.GetMaxGradeOfKey());
            const int stars = order < 0 ? passed : order == 0 ? to.stars : 0;
            if (how.back || stars > has) level.UnlockToStarGrade(stars);
        }
}

} // namespace

Task<bool> MapDataManager::JumpToLevle(std::string levelString, Jump how) {
    std::optional<MapPlace> place = MapPlace::Read(levelString);
    if (!place || std::ranges::count(levelString, '_') < 3) co_return false;
    how.updateCurrentWorldInfo = false;
    co_return co_await JumpToLevle(*place, how);
}

Task<bool> MapDataManager::JumpToLevle(MapPlace place, Jump how) {
    MapWorld* home = co_await GetMapWorldInfo(place.world);
    MapKitchen* kitchen = home ? home->GetKitchenCfg(place.kitchen) : nullptr;
    if (!kitchen) {
        YmDebug::LogError("找不到对应世界的配置!");
        co_return false;
    }
    if (!kitchen->IsKitchenOpened()) {
        FloatTips::ShowTips("当前餐厅未开启,不能选择该关卡！");
        co_return false;
    }
    MapLevel* target = kitchen->GetLevelConfig(place.level);
    if (!target) co_return false;

    std::vector<MapWorld*> worlds; // all are loaded first, so that no frame sees half a jump
    for (MapWorld& world : _worldConfigs)
        if (world.IsOpened() && co_await Load(world)) worlds.push_back(&world);

    const int flyingKey = how.back ? 0 : SavedMap().GetCurrentKeyAnimationLevelRecord();
    if (how.back || target->IsAfterLatestLevel()) {
        if (how.updateCurrentWorldInfo) SetCurrentMapWorldConfig(*home);
        target->MakeLatest(place.stars);
    }
    for (MapWorld* world : worlds) {
        RewriteLocks(*world, place, how);
        RewriteStars(*world, place, how);
        world->AdjustCurrentKeyCount();
    }
    YmEventDispatcher::Instance().DoEventAction(int(Enum_CD0_GConfig_event::更新地图悬窗数据));
    SavedMap().UpdateCurrentKeyAnimationLevelRecord(flyingKey); // the jump's own keys don't fly
    co_return true;
}

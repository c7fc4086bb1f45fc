#include "userdata/map/MapWorld.h"

#include "foundation/core/YmDebug.h"
#include "userdata/map/GUserMapData.h"
#include "userdata/map/MapDataManager.h"
#include "userdata/map/OpeningDay.h"

bool MapEvents::IsRunning(Kind kind) {
    MapEvents* events = Service<MapEvents>::Get();
    return events && events->Runs(kind);
}

void MapWorld::Attach(const std::vector<MapStageConfig>& stages, const std::vector<MapLevelConfig>& levels) {
    if (std::exchange(Loaded, true)) return;
    for (MapKitchen& kitchen : KitchenConfigs) kitchen.Attach(stages, levels);
}

bool MapWorld::IsOpened() const { return availableDate.empty() || SavedMap().IsOpened(world_id, 0) || InAvailableDate(); }
bool MapWorld::InAvailableDate() const { return OpenIfDayHasCome(availableDate, world_id, 0); }
bool MapWorld::IsWorldUnlocked() const { return SavedMap().IsUnlocked(world_id, 0, 0); }
void MapWorld::Unlock() const { SavedMap().Unlock(world_id, 0, 0); }
void MapWorld::Lock() const { SavedMap().Lock(world_id, 0, 0); }

// ---------------------------------------------------------------- keys and stars

int MapWorld::GetCurrentKeyCount() const { return SavedMap().GetWorldCurrentKeyCount(world_id); }
void MapWorld::IncreaseCurrentKeyCount(int count) const { SavedMap().IncreaseWorldCurrentKeyCount(world_id, count); }

void MapWorld::AdjustCurrentKeyCount() {
    MapStage* stage = IsWorldUnlocked() ? GetLatestUnlockedStage() : nullptr;
    if (!stage) return;
    int count = GetTotalKeyCountBeforeStage(stage->id) + stage->GetCurrentObtainedKeyCount();
    if (count != GetCurrentKeyCount()) YmDebug::Log("当前世界已获得钥匙数量:{}", count);
    SavedMap().SetWorldCurrentKeyCount(world_id, count);
}

int MapWorld::GetTotalKeyCount() const {
    constexpr int keysOfAWorld = 120;
    int sum = 0;
    for (const MapKitchen& kitchen : KitchenConfigs)
        if (kitchen.IsKitchenOpened()) sum += kitchen.GetTotalKeyCount();
    return sum > 0 ? sum : keysOfAWorld;
}

int MapWorld::GetTotalKeyCountBeforeKitchen(int kitchenId) const {
    int sum = 0;
    for (const MapKitchen& kitchen : KitchenConfigs)
        if (kitchen.kitchen < kitchenId) sum += kitchen.GetTotalKeyCount();
    return sum;
}

int MapWorld::GetTotalKeyCountBeforeStage(int stageId) const {
    int sum = 0;
    for (const MapKitchen& kitchen : KitchenConfigs)
        for (const MapStage& stage : kitchen.StageConfigs)
            if (stage.id < stageId) sum += stage.key_count;
    return sum;
}

int MapWorld::GetCurrentStarCount() const {
    int sum = 0;
    for (const MapKitchen& kitchen : KitchenConfigs) sum += kitchen.GetCurrentStarNum();
    return sum;
}

bool MapWorld::IsAllStageAwardObtained() const { return std::ranges::all_of(KitchenConfigs, &MapKitchen::IsAllStageAwardObtained); }

// ---------------------------------------------------------------- kitchens, stages, levels

MapKitchen* MapWorld::GetKitchenCfg(int kitchenId) {
    auto found = std::ranges::find(KitchenConfigs, kitchenId, &MapKitchen::kitchen);
    return found != KitchenConfigs.end() ? &*found : nullptr;
}

MapKitchen* MapWorld::GetLatestKitchen() {
    auto locked = std::ranges::find_if_not(KitchenConfigs, &MapKitchen::IsUnlocked);
    return locked != KitchenConfigs.begin() ? &*std::prev(locked) : nullptr;
}

MapKitchen* MapWorld::GetNextLockedKitchen() {
    auto locked = std::ranges::find_if_not(KitchenConfigs, &MapKitchen::IsUnlocked);
    return locked != KitchenConfigs.end() ? &*locked : nullptr;
}

std::vector<MapStage*> MapWorld::GetStages() {
    std::vector<MapStage*> stages;
    for (MapKitchen& kitchen : KitchenConfigs)
        for (MapStage& stage : kitchen.StageConfigs) stages.push_back(&stage);
    return stages;
}

template <class Fits>
static MapStage* LastUnlockedStage(MapKitchen* kitchen, Fits fits) {
    if (!kitchen) return nullptr;
    for (auto stage = kitchen->StageConfigs.rbegin(); stage != kitchen->StageConfigs.rend(); ++stage)
        if (stage->IsUnlocked() && fits(*stage)) return &*stage;
    return nullptr;
}
MapStage* MapWorld::GetLatestUnlockedStage() {
    return LastUnlockedStage(GetLatestKitchen(), [](MapStage&) { return true; });
}
MapStage* MapWorld::GetAwardUnobtainedStage() {
    return LastUnlockedStage(GetLatestKitchen(), [](MapStage& stage) { return !stage.IsAwardObtained(); });
}

MapStage* MapWorld::GetNextLockedStage() {
    for (MapKitchen& kitchen : KitchenConfigs)
        if (MapStage* stage = kitchen.GetNextLockedStage()) return stage;
    return nullptr;
}

MapLevel* MapWorld::GetLevelCfg(int kitchenId, int levelId) {
    MapKitchen* kitchen = GetKitchenCfg(kitchenId);
    return kitchen ? kitchen->GetLevelConfig(levelId) : nullptr;
}

std::string MapWorld::GetNextLevelString(int kitchenId, int levelId) {
    if (MapLevel* next = GetLevelCfg(kitchenId, levelId + 1)) return next->GetLevelString();
    if (MapLevel* next = GetLevelCfg(kitchenId + 1, 1)) return next->GetLevelString();
    return MapDataManager::Instance().IsWorldExist(world_id + 1) ? fmt::format("{}_1_1", world_id + 1) : "";
}

// ---------------------------------------------------------------- levels with a mark

MapLevel* MapWorld::FindBlueLevel() {
    MapKitchen* kitchen = GetLatestKitchen();
    MapStage* stage = kitchen ? kitchen->GetLatestStage() : nullptr;
    if (!stage) return nullptr;
    if (MapLevel* level = stage->GetMinLevelWhichNotPlayed()) return level;
    if (MapLevel* level = stage->GetMinKeyLevelWhichNotPassed()) return level;
    MapStage* next = kitchen->GetNextLockedStage();
    if (MapKitchen* locked = GetNextLockedKitchen(); !next && locked && locked->IsKitchenOpened()) next = locked->GetStage(0);
    return next ? next->GetLevel(0) : nullptr;
}

std::vector<MapLevel*> MapWorld::GetPinkLevels() {
    std::vector<MapLevel*> levels;
    for (MapKitchen& kitchen : KitchenConfigs)
        if (MapLevel* pink = kitchen.GetPinkLevel()) levels.push_back(pink);
    return levels;
}

bool MapWorld::IsPinkLevel(const MapLevel* level) {
    MapKitchen* kitchen = level ? GetKitchenCfg(level->kitchen) : nullptr;
    MapLevel* pink = kitchen ? kitchen->GetPinkLevel() : nullptr;
    return pink && pink->level == level->level;
}

MapLevel* MapWorld::RandomKitchenPinkLevel(int kitchenId) {
    MapKitchen* kitchen = GetKitchenCfg(kitchenId);
    return kitchen ? kitchen->RandomPinkLevel() : nullptr;
}

std::vector<MapLevel*> MapWorld::FindFlagLevels() {
    if (!MapEvents::IsRunning(MapEvents::Kind::FlagLevel) || world_id < MapDataManager::Instance().GetLatestWorld()) return {};
    MapKitchen* kitchen = GetLatestKitchen();
    std::vector<MapLevel*> levels = kitchen ? kitchen->FindFlagLevels() : std::vector<MapLevel*>();
    if (MapLevel* blue = FindBlueLevel()) levels.insert(levels.begin(), blue);
    return levels;
}

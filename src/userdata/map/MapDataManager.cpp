#include "userdata/map/MapDataManager.h"

#include "config/game/AddressableAssetManager.h"
#include "engine/core/Format.h"
#include "foundation/core/YmDebug.h"
#include "foundation/tables/TextAsset.h"
#include "userdata/map/GUserMapData.h"

static const AssetKey stageTable("Assets/Kitchen/GameMap/world_{0}/CD/MapStageConfig.json", "world");
static const AssetKey levelTable("Assets/Kitchen/GameMap/world_{0}/CD/MapLevelConfig.json", "world");

MapDataManager& MapDataManager::Instance() {
    auto& manager = Instances::Of<MapDataManager>();
    if (!manager._worldConfigs.empty()) return manager;
    auto* worlds = AddressableAssetManager::Instance().GetAssets<MapWorldConfig>("MapWorldConfig");
    auto* kitchens = AddressableAssetManager::Instance().GetAssets<MapKitchenConfig>("MapKitchenConfig");
    if (worlds && kitchens) manager.Init(worlds->data, kitchens->data);
    return manager;
}

void MapDataManager::Init(const std::vector<MapWorldConfig>& worlds, const std::vector<MapKitchenConfig>& kitchens) {
    _worldConfigs.clear();
    for (const MapWorldConfig& row : worlds) {
        MapWorld world{row, {}};
        for (const MapKitchenConfig& kitchen : kitchens)
            if (kitchen.world == row.world_id) world.KitchenConfigs.push_back({kitchen, {}, {}});
        std::ranges::sort(world.KitchenConfigs, {}, &MapKitchen::kitchen);
        _worldConfigs.push_back(std::move(world));
    }
    std::ranges::sort(_worldConfigs, {}, &MapWorld::world_id);
}

// ---------------------------------------------------------------- worlds

MapWorld* MapDataManager::GetWorld(int worldId) {
    auto found = std::ranges::find(_worldConfigs, worldId, &MapWorld::world_id);
    return found != _worldConfigs.end() ? &*found : nullptr;
}

MapWorld* MapDataManager::GetMapCachedWorldInfo(int worldId) {
    MapWorld* world = GetWorld(worldId);
    return world && world->Loaded ? world : nullptr;
}

Task<MapWorld*> MapDataManager::GetMapWorldInfo(int worldId) {
    MapWorld* world = GetWorld(worldId);
    if (!world) {
        YmDebug::LogError("找不到世界配置!");
        co_return nullptr;
    }
    if (!world->Loaded && !world->IsOpened()) {
        YmDebug::LogError("世界:{}未开启!", worldId);
        co_return nullptr;
    }
    if (!co_await Load(*world)) co_return nullptr;
    co_await MendLatestLevel();
    world->AdjustCurrentKeyCount();
    co_return world;
}

template <class Row>
static Task<bool> ReadTable(Table<Row>& table, std::string key) {
    Ref<TextAsset> text = co_await TextAsset::Load(key);
    co_return text&& table.LoadJsonFromString(text->Text(), key);
}

Task<bool> MapDataManager::Load(MapWorld& world) {
    if (world.Loaded) co_return true;
    Table<MapStageConfig> stages;
    Table<MapLevelConfig> levels;
    if (!co_await ReadTable(stages, *Format(stageTable, world.world_id))) co_return false;
    if (!co_await ReadTable(levels, *Format(levelTable, world.world_id))) co_return false;
    world.Attach(stages.data, levels.data);
    co_return true;
}

// The way to the latest level is open: a flag that was lost would hide all that lies behind it. Only the latest level's kitchen
// may be locked still, until its opening has paid the gifts.
static void OpenTheWay(MapWorld& world, int worldId, int kitchenId, int levelId) {
    for (MapKitchen& kitchen : world.KitchenConfigs) {
        const auto order = std::pair(kitchen.world, kitchen.kitchen) <=> std::pair(worldId, kitchenId);
        if (order > 0 || (order == 0 && levelId == 1) || !kitchen.IsKitchenOpened()) continue;
        world.Unlock();
        if (order < 0 || kitchen.IsAwardObtained()) kitchen.Unlock();
        for (MapStage& stage : kitchen.StageConfigs)
            if (order < 0 || stage.id <= kitchen.GetStageIdOfLevel(levelId)) stage.Unlock();
    }
}

// A latest level that is lost, or that the map doesn't have, is taken from the stars: the first one of the latest stage without any.
Task<> MapDataManager::MendLatestLevel() {
    int worldId, kitchenId, levelId;
    SavedMap().GetLatestLevel(worldId, kitchenId, levelId);
    const bool lost = std::tuple(worldId, kitchenId, levelId) == std::tuple(1, 1, 1) && SavedMap().HasStarBeyondFirstLevel();
    if (MapWorld* named = GetWorld(worldId); !lost && named && (!named->Loaded || named->GetLevelCfg(kitchenId, levelId))) {
        for (MapWorld& world : _worldConfigs)
            if (world.Loaded) OpenTheWay(world, worldId, kitchenId, levelId);
        co_return;
    }
    for (int id = GetLastUnlockedWorldID(); id > 0; --id) {
        MapWorld* world = GetWorld(id);
        MapStage* stage = world && co_await Load(*world) ? world->GetLatestUnlockedStage() : nullptr;
        if (!stage || stage->LevelConfigs.empty()) continue;
        YmDebug::LogError("the latest level \"{}\" makes no sense; it is taken from the stars", SavedMap().GetLatestLevel());
        auto unplayed = std::ranges::find(stage->LevelConfigs, 0, &MapLevel::GetCurrentStarNum);
        MapLevel* latest = unplayed != stage->LevelConfigs.end() ? *unplayed : stage->LevelConfigs.back();
        latest->MakeLatest(latest->GetCurrentStarNum());
        break;
    }
}

MapWorld* MapDataManager::CurrentMapWorldConfig() {
    MapWorld* saved = GetWorld(SavedMap().GetCurrentWorldId());
    return saved && saved->IsOpened() && saved->IsWorldUnlocked() ? saved : GetWorld(GetLastUnlockedWorldID());
}

void MapDataManager::SetCurrentMapWorldConfig(const MapWorld& world) {
    SavedMap().SetCurrentWorldId(world.world_id);
    OnCurrentWorld.Call();
}

int MapDataManager::GetWorldNameId(int worldId) {
    MapWorld* world = GetWorld(worldId);
    return world ? world->name : 0;
}

bool MapDataManager::IsKitchenOpened(int worldId, int kitchenId) {
    MapWorld* world = GetWorld(worldId);
    MapKitchen* kitchen = world ? world->GetKitchenCfg(kitchenId) : nullptr;
    return kitchen && kitchen->IsKitchenOpened();
}

bool MapDataManager::IsWorldComplete(int worldId) {
    MapWorld* world = GetWorld(worldId);
    return world && world->IsWorldComplete();
}

int MapDataManager::GetLastOpenedWorldID() const {
    int last = 0;
    for (const MapWorld& world : _worldConfigs)
        if (world.IsOpened()) last = world.world_id;
    return last;
}

int MapDataManager::GetLastUnlockedWorldID() const {
    int last = 0;
    for (const MapWorld& world : _worldConfigs)
        if (world.IsOpened() && world.IsWorldUnlocked()) last = world.world_id;
    return last;
}

// ---------------------------------------------------------------- levels

MapLevel* MapDataManager::GetLevelCfg(int worldId, int kitchenId, int levelId) {
    if (MapWorld* world = GetMapCachedWorldInfo(worldId)) return world->GetLevelCfg(kitchenId, levelId);
    YmDebug::Log("没有缓存到对应的世界数据");
    return nullptr;
}

bool MapDataManager::IsFlagLevel(const MapLevel* level) {
    MapWorld* world = level ? GetMapCachedWorldInfo(level->WorldId) : nullptr;
    return world && std::ranges::count(world->FindFlagLevels(), level->level, &MapLevel::level) > 0;
}

MapLevel* MapDataManager::RandomPinkLevel(int worldId, int kitchenId) {
    MapWorld* world = GetMapCachedWorldInfo(worldId);
    return world ? world->RandomKitchenPinkLevel(kitchenId) : nullptr;
}

MapPlace MapDataManager::Latest() { return MapPlace::Read(SavedMap().GetLatestLevel()).value_or(MapPlace()); }
int MapDataManager::GetLatestGloablLevel() const { return SavedMap().GetLatestGlobalLevel().first; }
std::string MapDataManager::GetLatestLevelString() const { return SavedMap().GetLatestLevel(); }
int MapDataManager::GetLevelStarNum(int worldId, int kitchenId, int levelId) const {
    return SavedMap().GetLevelStarNum(worldId, kitchenId, levelId);
}

bool MapDataManager::HasReached(const MapPlace& place) const {
    return !IsAfterLatestLevel(place.world, place.kitchen, place.level) &&
           GetLevelStarNum(place.world, place.kitchen, place.level) >= place.stars;
}

std::strong_ordering MapDataManager::AgainstLatest(int worldId, int kitchenId, int levelId) {
    MapPlace latest = Latest();
    return std::tie(worldId, kitchenId, levelId) <=> std::tie(latest.world, latest.kitchen, latest.level);
}

#include "userdata/map/MapKitchen.h"

#include "engine/core/Random.h"
#include "foundation/core/YmDebug.h"
#include "userdata/map/GUserMapData.h"
#include "userdata/map/OpeningDay.h"

void MapKitchen::Attach(const std::vector<MapStageConfig>& stages, const std::vector<MapLevelConfig>& levels) {
    for (const MapLevelConfig& row : levels)
        if (row.kitchen == kitchen) LevelDictionary.emplace(row.kitchen_level, MapLevel{row, world});
    for (const MapStageConfig& row : stages)
        if (row.kitchen_id == kitchen) StageConfigs.push_back({row, world, {}});
    std::ranges::sort(StageConfigs, {}, &MapStage::id);
    for (MapStage& stage : StageConfigs)
        for (auto& [number, level] : LevelDictionary)
            if (stage.Covers(number)) stage.LevelConfigs.push_back(&level);
}

bool MapKitchen::IsKitchenOpened() const {
    return closed != 1 && (availableDate.empty() || SavedMap().IsOpened(world, kitchen) || InAvailableDate());
}
bool MapKitchen::InAvailableDate() const { return !IsDay(availableDate) || OpenIfDayHasCome(availableDate, world, kitchen); }

bool MapKitchen::IsUnlocked() const { return SavedMap().IsUnlocked(world, kitchen, 0); }
void MapKitchen::Unlock() const { SavedMap().Unlock(world, kitchen, 0); }
void MapKitchen::Lock() const { SavedMap().Lock(world, kitchen, 0); }
bool MapKitchen::IsAwardObtained() const { return SavedMap().IsAwardObtained(world, kitchen, 0); }
void MapKitchen::SetAwardObtained(bool obtained) const { SavedMap().SetAwardObtained(obtained, world, kitchen, 0); }
bool MapKitchen::IsAllStageAwardObtained() const { return std::ranges::all_of(StageConfigs, &MapStage::IsAwardObtained); }

int MapKitchen::GetCurrentStarNum() const {
    int sum = 0;
    for (int level = 1; int stars = SavedMap().GetLevelStarNum(world, kitchen, level); ++level) sum += stars;
    return sum;
}

int MapKitchen::GetTotalKeyCount() const {
    constexpr int keysOfAKitchen = 40;
    if (world > 1 || kitchen > 2) return keysOfAKitchen; // only the first two are shorter
    int sum = 0;
    for (const MapStage& stage : StageConfigs) sum += stage.key_count;
    return sum;
}

MapStage* MapKitchen::GetLatestStage() {
    return GetStage(int(std::ranges::find_if_not(StageConfigs, &MapStage::IsUnlocked) - StageConfigs.begin()) - 1);
}
MapStage* MapKitchen::GetNextLockedStage() {
    return GetStage(int(std::ranges::find_if_not(StageConfigs, &MapStage::IsUnlocked) - StageConfigs.begin()));
}

int MapKitchen::GetStageIdOfLevel(int levelId) const {
    for (const MapStage& stage : StageConfigs)
        if (stage.Covers(levelId)) return stage.id;
    return 0;
}

MapLevel* MapKitchen::GetLevelConfig(int levelId) {
    if (auto found = LevelDictionary.find(levelId); found != LevelDictionary.end()) return &found->second;
    YmDebug::Log("找不到对应id的关卡！");
    return nullptr;
}

std::vector<MapLevel*> MapKitchen::GetLevelByStarNum(int stars) {
    std::vector<MapLevel*> levels;
    for (auto& [number, level] : LevelDictionary)
        if (level.GetCurrentStarNum() == stars) levels.push_back(&level);
    return levels;
}

MapLevel* MapKitchen::GetPinkLevel() {
    std::vector<MapLevel*> finished = GetLevelByStarNum(GUserMapData::MostStars);
    if (finished.size() < 2) return nullptr;
    auto stored = std::ranges::find(finished, SavedMap().GetPinkLevelRecord(world, kitchen), &MapLevel::GetLevelString);
    return stored != finished.end() ? *stored : RandomPinkLevel();
}

MapLevel* MapKitchen::RandomPinkLevel() {
    std::vector<MapLevel*> finished = GetLevelByStarNum(GUserMapData::MostStars);
    if (finished.size() < 2) return nullptr;
    std::erase_if(finished,
                  [last = SavedMap().GetPinkLevelRecord(world, kitchen)](MapLevel* level) { return level->GetLevelString() == last; });
    MapLevel* pink = finished[Random::Shared().Range(0, int(finished.size()))];
    SavedMap().UpdatePinkLevelRecord(world, kitchen, pink->GetLevelString());
    return pink;
}

std::vector<MapLevel*> MapKitchen::FindFlagLevels() {
    std::vector<MapLevel*> levels;
    if (MapLevel* pink = GetPinkLevel()) levels.push_back(pink);
    for (auto& [number, level] : LevelDictionary)
        if (int stars = level.GetCurrentStarNum(); stars > 0 && stars < GUserMapData::MostStars) levels.push_back(&level);
    return levels;
}

#include "userdata/map/MapLevel.h"

#include "userdata/analytics/StatisticsManager.h"
#include "userdata/map/GUserMapData.h"
#include "userdata/map/MapDataManager.h"

namespace {

struct KitchenPass {
    int world, kitchen, level, event;
};
constexpr KitchenPass kitchenPasses[] = {{1, 1, 15, 60001}, {1, 2, 25, 60002}, {1, 3, 40, 60003}, {1, 4, 40, 60004}, {2, 3, 40, 60005}};

struct LevelPass { // of world 1
    int kitchen, level, grade, event;
};
constexpr LevelPass levelPasses[] = {
    {1, 1, 1, 60006},  {1, 2, 1, 60007},  {1, 3, 1, 60008},  {1, 5, 1, 60009},  {1, 10, 1, 60010}, {1, 15, 1, 60011}, {2, 4, 1, 60012},
    {2, 7, 1, 60013},  {2, 9, 1, 60014},  {2, 11, 1, 60015}, {2, 17, 1, 60016}, {2, 22, 1, 60017}, {3, 6, 1, 60018},  {3, 9, 1, 60019},
    {3, 12, 1, 60020}, {3, 16, 1, 60021}, {3, 19, 1, 60022}, {3, 22, 1, 60023}, {1, 12, 1, 60024}, {2, 10, 1, 60025}, {2, 15, 1, 60026},
    {2, 18, 1, 60027}, {2, 16, 2, 60028}, {2, 19, 1, 60029}, {2, 20, 1, 60030}, {2, 21, 1, 60031}, {2, 19, 2, 60032}, {2, 19, 3, 60033},
    {2, 23, 1, 60034}, {2, 24, 1, 60035}, {2, 21, 2, 60036}, {2, 25, 1, 60037}, {2, 22, 2, 60038}, {2, 23, 2, 60039}, {2, 23, 3, 60040},
    {2, 25, 2, 60041}, {2, 24, 2, 60042}};

} // namespace

int MapLevel::GetCurrentStarNum() const { return GUserMapData::Instance().GetLevelStarNum(WorldId, kitchen, kitchen_level); }

int MapLevel::GetKeyCountOfStarGrade(int grade) const {
    return (grade >= 1 ? key_count_lv1 : 0) + (grade >= 2 ? key_count_lv2 : 0) + (grade >= 3 ? key_count_lv3 : 0);
}

bool MapLevel::IsBeforeLatestLevel() const { return MapDataManager::Instance().IsBeforeLatestLevel(WorldId, kitchen, kitchen_level); }
bool MapLevel::IsLatestLevel() const { return MapDataManager::Instance().IsLatestLevel(WorldId, kitchen, kitchen_level); }
bool MapLevel::IsAfterLatestLevel() const { return MapDataManager::Instance().IsAfterLatestLevel(WorldId, kitchen, kitchen_level); }

bool MapLevel::IsBlueLevel() const {
    MapWorld* world = MapDataManager::Instance().CurrentMapWorldConfig();
    MapLevel* blue = world ? world->FindBlueLevel() : nullptr;
    return blue && blue->level == level;
}

void MapLevel::MakeLatest(int star, int further) const {
    GUserMapData::Instance().SetLatestLevel(WorldId, kitchen, kitchen_level + further, star);
    GUserMapData::Instance().SetLatestGlobalLevel(level + further, star);
}

void MapLevel::UnlockToStarGrade(int starNum) const {
    GUserMapData& store = GUserMapData::Instance();
    const int before = GetCurrentStarNum(), grade = std::clamp(starNum, 0, GUserMapData::MostStars);
    store.SetLevelStarNum(WorldId, kitchen, kitchen_level, grade);
    if (grade >= 1 && !IsBeforeLatestLevel()) {
        MakeLatest(grade, 1);
        MapWorld* world = MapDataManager::Instance().GetMapCachedWorldInfo(WorldId);
        MapStage* stage = world ? world->GetLatestUnlockedStage() : nullptr;
        if (stage && stage->MaxLevel == kitchen_level) MakeLatest(grade); // until the next stage opens
    }
    if (grade == GetMaxGradeOfKey()) {
        if (before < starNum) store.UpdateCurrentKeyAnimationLevelRecord(level);
        ProcessKitchenPassStatistics();
    }
    ProcessLevelPassStatistics(grade);
}

void MapLevel::ProcessKitchenPassStatistics() const {
    for (const KitchenPass& pass : kitchenPasses)
        if (pass.world == WorldId && pass.kitchen == kitchen && pass.level == kitchen_level)
            StatisticsManager::Send(StatisticsManager::Event(pass.event));
}

void MapLevel::ProcessLevelPassStatistics(int unlockStar) const {
    for (const LevelPass& pass : levelPasses)
        if (WorldId == 1 && pass.kitchen == kitchen && pass.level == kitchen_level && pass.grade == unlockStar)
            StatisticsManager::Send(StatisticsManager::Event(pass.event));
}

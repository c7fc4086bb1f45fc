#include "userdata/map/MapStage.h"

#include "userdata/map/GUserMapData.h"

bool MapStage::IsUnlocked() const { return GUserMapData::Instance().IsUnlocked(WorldId, kitchen_id, id); }
void MapStage::Lock() const { GUserMapData::Instance().Lock(WorldId, kitchen_id, id); }

// The flag comes last: after a kill in between, the stage is simply unlocked again.
void MapStage::Unlock() const {
    if (MapLevel* first = GetLevel(0); first && first->IsAfterLatestLevel()) first->MakeLatest(0);
    GUserMapData::Instance().Unlock(WorldId, kitchen_id, id);
}

bool MapStage::IsAwardObtained() const { return GUserMapData::Instance().IsAwardObtained(WorldId, kitchen_id, id); }
void MapStage::SetAwardObtained(bool obtained) const { GUserMapData::Instance().SetAwardObtained(obtained, WorldId, kitchen_id, id); }

int MapStage::GetCurrentObtainedKeyCount() const {
    int keys = 0;
    for (MapLevel* level : LevelConfigs)
        if (!level->IsAfterLatestLevel()) keys += level->GetCurrentObtainedKeyCount();
    return keys;
}

MapLevel* MapStage::GetMinLevelWhichNotPlayed() const {
    for (MapLevel* level : LevelConfigs)
        if (level->GetCurrentStarNum() == 0 && !level->IsAfterLatestLevel()) return level;
    return nullptr;
}

MapLevel* MapStage::GetMinKeyLevelWhichNotPassed() const {
    for (MapLevel* level : LevelConfigs)
        if (level->HasUnobtainedKey() && !level->IsAfterLatestLevel()) return level;
    return nullptr;
}

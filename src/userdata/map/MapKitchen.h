#pragma once
#include "config/map/MapKitchenConfig.h"
#include "userdata/map/MapStage.h"

#include <map>

// A restaurant of the map. It is open when the game offers it, and unlocked when the player has earned it.
struct MapKitchen : MapKitchenConfig {
    // Both are empty until its world is loaded.
    std::vector<MapStage> StageConfigs;      // in their order
    std::map<int, MapLevel> LevelDictionary; // by their number in the kitchen

    MapKitchenConfig Clone() const { return *this; }
    void Attach(const std::vector<MapStageConfig>& stages, const std::vector<MapLevelConfig>& levels); // its share of the world's rows

    bool IsKitchenOpened() const;
    bool InAvailableDate() const;
    bool IsUnlocked() const;
    void Unlock() const;
    void Lock() const;
    bool IsAwardObtained() const;
    void SetAwardObtained(bool obtained) const;
    bool IsAllStageAwardObtained() const;

    int GetCurrentStarNum() const; // up to the first level without a star
    int GetTotalKeyCount() const;

    MapStage* GetStage(int index) { return index >= 0 && index < int(StageConfigs.size()) ? &StageConfigs[index] : nullptr; }
    MapStage* GetLatestStage(); // the last before the first locked one
    MapStage* GetNextLockedStage();
    int GetStageIdOfLevel(int levelId) const; // 0: none
    MapLevel* GetLevelConfig(int levelId);    // none is logged
    std::vector<MapLevel*> GetLevelByStarNum(int stars);

    // One of its levels with three stars may be played again, once there are two.
    MapLevel* GetPinkLevel();
    MapLevel* RandomPinkLevel(); // another one
    std::vector<MapLevel*> FindFlagLevels();
};

#pragma once
#include "config/map/MapStageConfig.h"
#include "userdata/map/MapLevel.h"

// A stretch of the road. Its keys fill its gift box, and the box opens the next stretch.
struct MapStage : MapStageConfig {
    int WorldId = 0;
    std::vector<MapLevel*> LevelConfigs; // in their order

    MapStageConfig Clone() const { return *this; }
    MapLevel* GetLevel(int index) const { return index >= 0 && index < int(LevelConfigs.size()) ? LevelConfigs[index] : nullptr; }

    bool IsUnlocked() const;
    void Unlock() const; // its first level is the latest then, unless the player is further
    void Lock() const;
    bool IsAwardObtained() const;
    void SetAwardObtained(bool obtained) const;

    // Among the levels that the player has reached.
    int GetCurrentObtainedKeyCount() const;
    MapLevel* GetMinLevelWhichNotPlayed() const;
    MapLevel* GetMinKeyLevelWhichNotPassed() const;
};

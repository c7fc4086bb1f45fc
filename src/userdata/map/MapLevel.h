#pragma once
#include "config/map/MapLevelConfig.h"

// A level of the map with what the player has done there. Who holds s stars plays grade s + 1 next.
struct MapLevel : MapLevelConfig {
    int WorldId = 0;

    MapLevelConfig Clone() const { return *this; }
    std::string GetLevelString() const { return fmt::format("{}_{}_{}", WorldId, kitchen, kitchen_level); }

    int GetCurrentStarNum() const;
    int GetKeyCountOfStarGrade(int grade) const; // of all grades up to it
    int GetCurrentObtainedKeyCount() const { return GetKeyCountOfStarGrade(GetCurrentStarNum()); }
    int GetMaxGradeOfKey() const { return key_count_lv3 > 0 ? 3 : key_count_lv2 > 0 ? 2 : key_count_lv1 > 0 ? 1 : 0; }
    bool HasUnobtainedKey() const { return GetCurrentStarNum() < GetMaxGradeOfKey(); }

    bool IsBeforeLatestLevel() const;
    bool IsLatestLevel() const;
    bool IsAfterLatestLevel() const;
    bool IsBlueLevel() const; // the next one to play in the world on the map

    void UnlockToStarGrade(int starNum) const; // replaces its stars, and moves the latest level on
    void UnlockKeyGrade() const { UnlockToStarGrade(GetMaxGradeOfKey()); }
    void ProcessKitchenPassStatistics() const;
    void ProcessLevelPassStatistics(int unlockStar) const;

    void MakeLatest(int star, int further = 0) const; // this level, or one so much further on
};

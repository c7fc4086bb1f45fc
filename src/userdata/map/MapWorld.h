#pragma once
#include "config/map/MapWorldConfig.h"
#include "userdata/map/MapKitchen.h"

// What the map asks about running events. Without an answer none runs.
class MapEvents {
public:
    enum class Kind { BlueLevel = 107, FlagLevel = 109 }; // as the popup table numbers them
    virtual ~MapEvents() = default;
    virtual bool Runs(Kind kind) = 0;

    static bool IsRunning(Kind kind);
};

// A world with its restaurants, and which of their stages and levels come next. What finds nothing gives none.
struct MapWorld : MapWorldConfig {
    std::vector<MapKitchen> KitchenConfigs; // in their order
    bool Loaded = false;                    // they have their stages and levels

    MapWorldConfig Clone() const { return *this; }
    void Attach(const std::vector<MapStageConfig>& stages, const std::vector<MapLevelConfig>& levels); // once

    bool IsOpened() const;
    bool InAvailableDate() const;
    bool IsWorldUnlocked() const;
    void Unlock() const;
    void Lock() const;

    // ---- keys and stars
    int GetCurrentKeyCount() const;
    void IncreaseCurrentKeyCount(int count) const;
    void AdjustCurrentKeyCount(); // counts them anew from the stars
    int GetTotalKeyCount() const; // of its open kitchens
    int GetTotalKeyCountBeforeKitchen(int kitchenId) const;
    int GetTotalKeyCountBeforeStage(int stageId) const;
    int GetCurrentStarCount() const;
    bool IsWorldComplete() const { return GetCurrentKeyCount() >= GetTotalKeyCount(); }
    bool IsAllStageAwardObtained() const;

    // ---- kitchens, stages, levels
    MapKitchen* GetKitchenCfg(int kitchenId);
    MapKitchen* GetLatestKitchen(); // the last before the first locked one
    MapKitchen* GetNextLockedKitchen();
    std::vector<MapStage*> GetStages();
    MapStage* GetLatestUnlockedStage();
    MapStage* GetNextLockedStage();
    MapStage* GetAwardUnobtainedStage(); // whose box is being filled
    MapLevel* GetLevelCfg(int kitchenId, int levelId);
    std::string GetNextLevelString(int kitchenId, int levelId); // empty at the end of the game

    // ---- levels with a mark
    MapLevel* FindBlueLevel(); // the next one to play
    std::vector<MapLevel*> GetPinkLevels();
    bool IsPinkLevel(const MapLevel* level);
    bool IsPinkLevel(int kitchenId, int levelId) { return IsPinkLevel(GetLevelCfg(kitchenId, levelId)); }
    MapLevel* RandomKitchenPinkLevel(int kitchenId);
    std::vector<MapLevel*> FindFlagLevels(); // one may stand twice
};

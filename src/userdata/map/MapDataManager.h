#pragma once
#include "engine/core/Subscription.h"
#include "engine/frame/Task.h"
#include "userdata/map/MapWorld.h"
#include "userdata/player/Progress.h"

// The level that was just left, for the map that the player comes back to.
struct UserFightResultData {
    MapLevel* levelConfig = nullptr;
    bool success = false, isPinkLevel = false, isBlueLevel = false;
};

// The way to worlds, kitchens, stages and levels. They stay where they are for the whole run, so keep pointers to them.
class MapDataManager {
public:
    std::optional<UserFightResultData> CurrentUserFightResultData;
    Listeners<> OnCurrentWorld; // another one may be shown now, with its own coin

    static MapDataManager& Instance(); // has no worlds until the game's tables are loaded
    void Init(const std::vector<MapWorldConfig>& worlds, const std::vector<MapKitchenConfig>& kitchens);

    // ---- worlds
    std::vector<MapWorld>& WorldConfigs() { return _worldConfigs; } // in their order
    MapWorld* GetWorld(int worldId);                                // loaded or not
    Task<MapWorld*> GetMapWorldInfo(int worldId);                   // with stages and levels; none is logged
    MapWorld* GetMapCachedWorldInfo(int worldId);                   // none until it is loaded
    // The one that the map shows, also at the next start. A saved one that can't be shown gives way to the last that can.
    MapWorld* CurrentMapWorldConfig();
    void SetCurrentMapWorldConfig(const MapWorld& world);

    int GetWorldNameId(int worldId);
    bool IsWorldExist(int worldId) { return GetWorld(worldId); }
    bool IsKitchenOpened(int worldId, int kitchenId);
    bool IsWorldComplete(int worldId);
    bool IsAllWorldComplete() { return IsWorldComplete(GetLastOpenedWorldID()); }
    int GetLastWorldID() const { return _worldConfigs.empty() ? 0 : _worldConfigs.back().world_id; }
    int GetLastOpenedWorldID() const;
    int GetLastUnlockedWorldID() const; // of the open ones

    // ---- levels of loaded worlds
    MapLevel* GetLevelCfg(int worldId, int kitchenId, int levelId);
    bool IsFlagLevel(const MapLevel* level);
    bool IsFlagLevel(int worldId, int kitchenId, int levelId) { return IsFlagLevel(GetLevelCfg(worldId, kitchenId, levelId)); }
    MapLevel* RandomPinkLevel(int worldId, int kitchenId);
    void UpdateUserFightResultData(MapLevel* level, bool success, bool isPinkLevel, bool isBlueLevel) {
        CurrentUserFightResultData = {level, success, isPinkLevel, isBlueLevel};
    }

    // ---- how far the player has come
    int GetLatestWorld() const { return Latest().world; }
    int GetLatestKitchen() const { return Latest().kitchen; }
    int GetLatestLevel() const { return Latest().level; }
    int GetLatestLevelStarNum() const { return Latest().stars; }
    int GetLatestGloablLevel() const;
    std::string GetLatestLevelString() const;
    int GetLevelStarNum(int worldId, int kitchenId, int levelId) const;
    bool IsBeforeLatestLevel(int worldId, int kitchenId, int levelId) const { return AgainstLatest(worldId, kitchenId, levelId) < 0; }
    bool IsLatestLevel(int worldId, int kitchenId, int levelId) const { return AgainstLatest(worldId, kitchenId, levelId) == 0; }
    bool IsAfterLatestLevel(int worldId, int kitchenId, int levelId) const { return AgainstLatest(worldId, kitchenId, levelId) > 0; }
    bool HasReached(const MapPlace& place) const; // with its stars

    // Moves all progress up to that level, and pays nothing. False when there is no such level, or it isn't open.
    struct Jump {
        bool back = false;                 // for developers: also takes away what lies behind it
        bool preLevelAllThreeStar = false; // else the levels before it get as many stars as their keys take
        bool unlock = true;                // worlds, kitchens and stages up to it, and the boxes before it are taken
        bool updateCurrentWorldInfo = false;
    };
    Task<bool> JumpToLevle(MapPlace place, Jump how);
    Task<bool> JumpToLevle(std::string levelString, Jump how); // "1_2_9_0"

private:
    std::vector<MapWorld> _worldConfigs;

    static MapPlace Latest();
    static std::strong_ordering AgainstLatest(int worldId, int kitchenId, int levelId);
    static Task<bool> Load(MapWorld& world);
    Task<> MendLatestLevel();
};

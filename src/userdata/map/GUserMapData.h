#pragma once
#include "config/game/Player.h"
#include "foundation/core/YmSingleton.h"
#include "userdata/player/Progress.h"
#include "userdata/saves/SaveStore.h"

// How far the player has come on the map, "umapdata.ndb". Where world, kitchen and stage are asked for, stage 0 means
// the kitchen and kitchen 0 the world.
class GUserMapData final : public SaveStore, public YmSingleton<GUserMapData>, public MapProgress, public PlayerMap {
public:
    static constexpr int MostStars = 3;

    GUserMapData() : SaveStore("umapdata.ndb") {}

    int GetCurrentWorldId();
    void SetCurrentWorldId(int world) { WriteChange(key_current_world_id, world); }

    // The furthest level, with the stars of the win that led there.
    std::string GetLatestLevel() override;                     // "1_2_9_1"
    bool GetLatestLevel(int& world, int& kitchen, int& level); // false, and zeros, when it makes no sense
    void SetLatestLevel(int world, int kitchen, int level, int star);
    std::pair<int, int> GetLatestGlobalLevel() override; // the same, counted through the whole game
    int GetLatestGlobalLevelInt();                       // 0 while none is stored
    void SetLatestGlobalLevel(int level, int star);

    int GetLevelStarNum(int world, int kitchen, int level) override;
    void SetLevelStarNum(int world, int kitchen, int level, int star);
    bool HasStarBeyondFirstLevel();
    int GetAllStars();

    static std::string AwardKey(int world, int kitchen, int stage); // for a booking that pays the award and marks it
    bool IsAwardObtained(int world, int kitchen, int stage) { return GetDataBase()->ReadBool(AwardKey(world, kitchen, stage)); }
    void SetAwardObtained(bool obtained, int world, int kitchen, int stage);

    static std::string UnlockKey(int world, int kitchen, int stage);
    bool IsUnlocked(int world, int kitchen, int stage);
    void Unlock(int world, int kitchen, int stage);
    void Lock(int world, int kitchen, int stage) { GetDataBase()->Delete(UnlockKey(world, kitchen, stage)); }

    // Its opening day has come once.
    bool IsOpened(int world, int kitchen);
    void SetOpened(int world, int kitchen);

    int GetWorldCurrentKeyCount(int world);
    void SetWorldCurrentKeyCount(int world, int count);
    void IncreaseWorldCurrentKeyCount(int world, int count);

    std::string GetPinkLevelRecord(int world, int kitchen); // "1_2_9"
    void UpdatePinkLevelRecord(int world, int kitchen, std::string_view level);
    void DeletePinkLevlRecord(int world, int kitchen);

    // The level whose key has still to fly on the map; 0: none.
    int GetCurrentKeyAnimationLevelRecord() { return GetDataBase()->ReadInt(key_current_key_animation_level); }
    void UpdateCurrentKeyAnimationLevelRecord(int globalLevel) { WriteChange(key_current_key_animation_level, globalLevel); }

    static std::unique_ptr<GUserMapData> ReadFromMemory(std::string image) { return FromMemory<GUserMapData>(std::move(image)); }
    static bool WriteFileFromMemory(std::string_view image);

private:
    static constexpr std::string_view key_latest_level = "key_latest_level", key_latest_global_level = "key_latest_global_level",
                                      key_current_world_id = "key_current_world_id",
                                      key_current_key_animation_level = "key_current_key_animation_level";

    void WriteChange(std::string_view key, int value);
};

inline GUserMapData& SavedMap() { return GUserMapData::Instance(); }

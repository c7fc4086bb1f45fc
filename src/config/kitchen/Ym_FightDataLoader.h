#pragma once
#include "config/kitchen/Ym_FightConfig.h"

// Hands out the tables of a kitchen: loaded at the first request, then answered inside the call.
class Ym_FightDataLoader {
public:
    static Ym_FightDataLoader& Instance();

    // Tables under test come from the host "resources"; nothing in the game switches that on.
    bool LoadFromLocal = true;
    void ClearKitchenDataCahce(int world, int kitchen); // they are asked for again

    // Kinds of levels whose tables lie in one folder share one bundle. None when a server doesn't answer.
    Task<Ym_FightConfig*> LoadKitchenData(int world, int kitchen, LevelType type = LevelType::MainLine);

    static std::string GetDataPath(LevelType type);                   // folder of the tables; "{0}" is the world, "{1}" the kitchen
    static std::string ParseKitchenAssetPath(int world, int kitchen); // folder of the kitchen's scene

private:
    struct Entry {
        std::unique_ptr<Ym_FightConfig> config;
        std::optional<Completion<bool>> loading; // whoever asks meanwhile waits for the same load
    };
    std::map<std::string, Entry> m_FightDataCache; // by folder, or "remote_1_2"

    static Task<std::unique_ptr<Ym_FightConfig>> LoadKitchenDataFromServer(int world, int kitchen);
};

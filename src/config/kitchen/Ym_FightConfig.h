#pragma once
#include "config/kitchen/CF1.h"
#include "config/kitchen/CF2_1.h"
#include "config/kitchen/CF2_2.h"
#include "config/kitchen/CF3.h"
#include "config/kitchen/CF4.h"
#include "config/kitchen/CF5.h"
#include "config/kitchen/CF6.h"
#include "config/kitchen/CF9.h"
#include "config/levels/LevelType.h"
#include "engine/frame/Task.h"

// Two foods that become a third. Id1 is the one just made, Id2 the one that it joins.
struct Ym_FoodMergeCfg {
    int Id1 = 0, Id2 = 0, TargetId = 0;
};

// All that a level needs to know about its kitchen. Filled once, then kept for the whole process.
// No look-up fails: without table or row it answers none, 0 or false.
class Ym_FightConfig {
public:
    int WorldId = 0, KitchenId = 0;
    LevelType levelType{};

    std::unique_ptr<CF1::Helper> m_CF1_Cfg; // none while its file is missing, like the others
    std::unique_ptr<CF2_1::Helper> m_CF2_1_Level;
    std::unique_ptr<CF2_2::Helper> m_CF2_2_LevelCfg;
    std::unique_ptr<CF3::Helper> m_CF3_Device;
    std::unique_ptr<CF4::Helper> m_CF4_Food;
    std::unique_ptr<CF5::Helper> m_CF5_Craft;
    std::unique_ptr<CF6::Helper> m_CF6_Upgrade;
    std::unique_ptr<CF9::Helper> m_VisualConfig; // device scripts; most kitchens have none

    // `path` names the folder of the tables, with "{0}" for the world and "{1}" for the kitchen.
    Task<> LoadKitchenData(int world, int kitchen, std::string path, LevelType type);
    void Take(std::string_view file, std::string_view json, std::string_view where); // "CF1.json" and so on
    bool Loaded() const;
    bool IsVisualConfigLoaded() const { return bool(m_VisualConfig); }

    CF2_1* GetLevelConfigByLevelStar(int level, int star) const {
        return m_CF2_1_Level ? m_CF2_1_Level->GetLevelCfg(level, star) : nullptr;
    }
    CF4* GetFoodCfgById(int id) const { return m_CF4_Food ? m_CF4_Food->GetFoodById(id) : nullptr; }
    const std::vector<CF6>* GetUpgradeConfigList() const { return m_CF6_Upgrade ? &m_CF6_Upgrade->data : nullptr; }
    const CF6* GetUpgradeConfigById(int id) const { return m_CF6_Upgrade ? m_CF6_Upgrade->GetUpgradeConfigById(id) : nullptr; }
    const CF9* GetVisualFoodSpecialMergeDevice(int food) const;

    // The level from which a device is there; 0 from the start.
    void CountDeviceUnlockData();
    int GetUpgradeUnlockLevel(int device) const;
    bool IsDeviceUnlock(int device, int playerWorld, int playerKitchen, int playerLevel) const;

    // Which foods join. Counted once, before the first level.
    void CountFoodMergeConfig();
    const std::vector<Ym_FoodMergeCfg>* GetFoodMergeCfgById(int food) const;       // where it is the one just made
    const std::vector<Ym_FoodMergeCfg>* GetFoodMergeCfgByTargetId(int food) const; // where it results
    int CanFoodSMerge(int food, int side, std::span<const int> shownParts) const;  // what results from a free side; 0: nothing

    // What upgrades grant beyond levels, such as "sc" with a food: how many of it stack.
    void InitDynamicParam();
    int GetDynamicParamInt(std::string_view key, int id) const;

    bool IsAllUpgrade() const; // every upgrade has star 3
    static bool IsAllUpgrade(int world, int kitchen);

private:
    using MergeRules = std::map<int, std::vector<Ym_FoodMergeCfg>>;
    std::map<int, int> m_DeviceUnlockCfg;
    bool m_FoodMergeConfigInited = false;
    MergeRules m_FoodMergeConfig, m_FoodMergeTargetConfig;
    std::map<std::string, std::map<int, int>, std::less<>> m_KitchenDynamicParamInt;

    void AddMergeConfig(int target, int food1, int food2); // both ways round
    int GetFoodByMergeId(const std::vector<int>& parts) const;
    void ParseParam(std::string_view param);
};

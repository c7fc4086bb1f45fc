/*
 * Holds the tables of one kitchen and answers what a level asks about devices, merges and
 * upgrades. Loading fills the tables file by file, and look-ups are then built from them in
 * separate passes: device levels at the end of the load, merge rules and upgrade parameters when
 * CountFoodMergeConfig and InitDynamicParam are called, so the tables have to be in place first.
 * Merge rules are counted a single time, while upgrade parameters are cleared and built again at
 * each call, from the stars in the save at that moment.
 */
#include "config/kitchen/Ym_FightConfig.h"

#include "config/game/Player.h"
#include "config/levels/CF0_7.h"
#include "config/levels/CF0_8.h"
#include "config/levels/CF0_9.h"
#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/core/Service.h"
#include "engine/core/Words.h"
#include "foundation/core/Lists.h"
#include "foundation/tables/TextAsset.h"

namespace {

const AssetKey sharedTables("Assets/Kitchen/KitchenFight/CD/{0}.json", "CF0_7,CF0_8,CF0_9");

template <class Helper>
void Fill(std::unique_ptr<Helper>& table, std::string_view json, std::string_view where) {
    // The table is read and cached aside and only then moved in, so text that can't be read leaves
    // the member as it was, and nobody meets a table without its caches.
    auto read = std::make_unique<Helper>();
    if (!read->LoadJsonFromString(json, where)) return;
    read->CacheData();
    table = std::move(read);
}

// The tables of a kitchen, in the order in which they are loaded.
struct KitchenTable {
    std::string_view file;
    void (*take)(Ym_FightConfig& config, std::string_view json, std::string_view where);
};
// The lambda captures nothing, so it converts to the plain function pointer in KitchenTable and
// the list can be constexpr.
template <auto Member>
constexpr auto Into = [](Ym_FightConfig& config, std::string_view json, std::string_view where) { Fill(config.*Member, json, where); };
constexpr KitchenTable kitchenTables[] = {
    {"CF1.json", Into<&Ym_FightConfig::m_CF1_Cfg>},          {"CF2_1.json", Into<&Ym_FightConfig::m_CF2_1_Level>},
    {"CF2_2.json", Into<&Ym_FightConfig::m_CF2_2_LevelCfg>}, {"CF3.json", Into<&Ym_FightConfig::m_CF3_Device>},
    {"CF4.json", Into<&Ym_FightConfig::m_CF4_Food>},         {"CF5.json", Into<&Ym_FightConfig::m_CF5_Craft>},
    {"CF6.json", Into<&Ym_FightConfig::m_CF6_Upgrade>},      {"CF9.json", Into<&Ym_FightConfig::m_VisualConfig>},
};

// A table of all kitchens is read once: levels keep references to its rows.
template <class Helper>
Task<> LoadShared(std::string name) {
    Helper& table = Helper::DataInstance();
    if (!table.data.empty()) co_return;
    const std::string key = *Format(sharedTables, name);
    // Another load may fill the table during this wait, so emptiness is tested again below; a
    // second read could disturb rows that levels already refer to.
    Ref<TextAsset> text = co_await TextAsset::Load(key);
    if (!text) Log::Error("{}.json not found!", name);
    else if (table.data.empty() && table.LoadJsonFromString(text->Text(), key)) table.CacheData();
}

// Without a save an upgrade counts as star 0, so it grants nothing.
int UpgradeStar(int world, int kitchen, int upgrade) {
    PlayerSave* save = Service<PlayerSave>::Get();
    return save ? save->GetUpgradeStar(world, kitchen, upgrade) : 0;
}

// Points into the map itself, so the answer holds only while that entry stays; null when the key
// is missing.
template <class Map>
auto FindList(const Map& map, int key) {
    auto found = map.find(key);
    return found == map.end() ? nullptr : &found->second;
}

} // namespace

Task<> Ym_FightConfig::LoadKitchenData(int world, int kitchen, std::string path, LevelType type) {
    WorldId = world;
    KitchenId = kitchen;
    levelType = type;
    const std::string folder = fmt::format(fmt::runtime(path), world, kitchen);
    Log::Info("[LoadKitchenData]{},加载餐厅配置数据:{}", TextOf(type), folder);

    for (const KitchenTable& table : kitchenTables) {
        const std::string key = fmt::format("{}/{}", folder, table.file);
        // Scripts are optional, so their absence is tested first rather than met as a failed load.
        if (table.file == "CF9.json" && !Assets::Exists(key)) continue;
        // A missing file leaves its table none and the others still load; Loaded tells afterwards
        // whether all but the scripts arrived.
        if (Ref<TextAsset> text = co_await TextAsset::Load(key)) table.take(*this, text->Text(), key);
    }
    co_await LoadShared<CF0_7::Helper>("CF0_7");
    co_await LoadShared<CF0_8::Helper>("CF0_8");
    co_await LoadShared<CF0_9::Helper>("CF0_9");
    // Comes after the loop because it reads both CF1 and CF2_1.
    CountDeviceUnlockData();
}

void Ym_FightConfig::Take(std::string_view file, std::string_view json, std::string_view where) {
    for (const KitchenTable& table : kitchenTables)
        if (table.file == file) table.take(*this, json, where);
}

bool Ym_FightConfig::Loaded() const {
    return m_CF1_Cfg && m_CF2_1_Level && m_CF2_2_LevelCfg && m_CF3_Device && m_CF4_Food && m_CF5_Craft && m_CF6_Upgrade;
}

const CF9* Ym_FightConfig::GetVisualFoodSpecialMergeDevice(int food) const {
    return m_VisualConfig ? m_VisualConfig->GetVisualFoodSpecialMergeDevice(food) : nullptr;
}

// ---------------------------------------------------------------- devices

void Ym_FightConfig::CountDeviceUnlockData() {
    // emplace keeps the first entry, so the order decides: devices of CF1 get 0 and stay there
    // even if a level lists them too. A device listed by a row with lv 5 and later by one with lv
    // 3 gets 5, the first in the table, not the lowest.
    m_DeviceUnlockCfg.clear();
    if (!m_CF1_Cfg) return;
    for (const CF1* row : m_CF1_Cfg->m_Cfg_Device) m_DeviceUnlockCfg.emplace(row->p1, 0);
    if (!m_CF2_1_Level) return;
    for (const CF2_1& row : m_CF2_1_Level->data)
        for (int device : row.UnlockDeviceList) m_DeviceUnlockCfg.emplace(device, row.lv);
}

// A device that no table names answers 0 here too, while IsDeviceUnlock can still answer false for
// it.
int Ym_FightConfig::GetUpgradeUnlockLevel(int device) const {
    auto found = m_DeviceUnlockCfg.find(device);
    return found == m_DeviceUnlockCfg.end() ? 0 : found->second;
}

bool Ym_FightConfig::IsDeviceUnlock(int device, int playerWorld, int playerKitchen, int playerLevel) const {
    // Pairs compare the world first: kitchen 5 of world 1 lies before kitchen 1 of world 2, so its
    // devices count as unlocked whatever the tables say. Otherwise playerLevel decides.
    if (std::pair(WorldId, KitchenId) < std::pair(playerWorld, playerKitchen)) return true; // the player has moved on
    auto found = m_DeviceUnlockCfg.find(device);
    return found != m_DeviceUnlockCfg.end() && found->second <= playerLevel;
}

// ---------------------------------------------------------------- merging

// A food of many parts is built one part at a time, so each part can be the one that joins a food made of all the others.
// Of seven parts only the last can: the first six stand together as one food. Nothing has more.
void Ym_FightConfig::CountFoodMergeConfig() {
    if (m_FoodMergeConfigInited) return;
    // Set before the table is tested, so a call without CF4 logs its error once and leaves this
    // object without rules for good.
    m_FoodMergeConfigInited = true;
    if (!m_CF4_Food) {
        Log::Error("Ym_FightConfig.CountFoodMergeConfig,餐厅{}的食物合成配置信息未加载", KitchenId);
        return;
    }
    for (const CF4& food : m_CF4_Food->data)
        if (food.MergeFoodList.size() == 2) AddMergeConfig(food.id, food.MergeFoodList[0], food.MergeFoodList[1]);

    for (const CF4& food : m_CF4_Food->data) {
        const std::vector<int>& parts = food.MergeFoodList;
        const int count = int(parts.size());
        if (count < 3 || count > 7) continue;
        // For parts 1, 2, 3 the added part is 3, then 2, then 1. With 3 added, the others are 1,
        // 2; if food 12 has just that list, then 3 and 12 make this food. Where no food has the
        // remaining list, no rule arises. With seven parts only index 6 is tried.
        for (int added = count - 1; added >= (count == 7 ? 6 : 0); --added) {
            std::vector<int> others = parts;
            others.erase(others.begin() + added);
            if (int made = GetFoodByMergeId(others)) AddMergeConfig(food.id, parts[added], made);
        }
    }
}

// Each pair is stored under both of its foods, so either can be the one just made, and the
// target's list receives both directions as well.
void Ym_FightConfig::AddMergeConfig(int target, int food1, int food2) {
    for (Ym_FoodMergeCfg rule : {Ym_FoodMergeCfg{food1, food2, target}, Ym_FoodMergeCfg{food2, food1, target}}) {
        m_FoodMergeConfig[rule.Id1].push_back(rule);
        m_FoodMergeTargetConfig[target].push_back(rule);
    }
}

// Lists are compared in order, so 1, 2 doesn't find a food made of 2, 1. Foods kept out of
// automatic crafting are passed over, the first row that fits wins, and 0 means that none does.
int Ym_FightConfig::GetFoodByMergeId(const std::vector<int>& parts) const {
    for (const CF4& food : m_CF4_Food->data)
        if (food.MergeFoodList == parts && (!m_VisualConfig || m_VisualConfig->IsVisualFoodAutoCraft(food.id))) return food.id;
    return 0;
}

const std::vector<Ym_FoodMergeCfg>* Ym_FightConfig::GetFoodMergeCfgById(int food) const { return FindList(m_FoodMergeConfig, food); }
const std::vector<Ym_FoodMergeCfg>* Ym_FightConfig::GetFoodMergeCfgByTargetId(int food) const {
    return FindList(m_FoodMergeTargetConfig, food);
}

int Ym_FightConfig::CanFoodSMerge(int food, int side, std::span<const int> shownParts) const {
    if (shownParts.empty() || std::ranges::find(shownParts, side) != shownParts.end() || !m_VisualConfig) return 0;
    // Say main food 10 takes sides 21 and 22. Then 10 with 22 stays 10, and in the loop below 21
    // with 22 gives 10 too, through the rows that list 21. A side that is already shown was turned
    // away above.
    if (const CF9* row = m_VisualConfig->GetVisualFoodSpecialMerge(food); row && row->Lists(side)) return food;
    if (auto rows = m_VisualConfig->GetVisualSubFoodSpecialMerge(food)) // two sides together make the main food
        for (const CF9* row : *rows)
            if (row->Lists(side)) return row->p1;
    return 0;
}

// ---------------------------------------------------------------- upgrades

void Ym_FightConfig::InitDynamicParam() {
    m_KitchenDynamicParamInt.clear();
    if (!m_CF6_Upgrade) return;
    for (const CF6& row : m_CF6_Upgrade->data) {
        // Only the text of the present star is read: star 2 takes dp2 alone, so dp2 has to hold
        // the whole grant and not just an addition to dp1.
        const std::string* granted[] = {&row.dp1, &row.dp2, &row.dp3};
        int star = UpgradeStar(WorldId, KitchenId, row.id);
        if (star >= 1 && star <= 3 && !granted[star - 1]->empty()) ParseParam(*granted[star - 1]);
    }
}

// "sc_4062:2;sc_4045:3"
void Ym_FightConfig::ParseParam(std::string_view param) {
    for (std::string_view entry : Pieces(param, ';')) {
        entry = Trim(entry);
        // In "sc_4062:2" the colon is at 7 and the underscore at 2, which gives key "sc", id 4062
        // and value 2. The underscore is sought backwards from the colon, so a key may contain
        // underscores itself.
        size_t colon = entry.find(':'), line = entry.rfind('_', colon);
        auto value = colon == entry.npos ? std::nullopt : ReadNumber(entry.substr(colon + 1));
        auto id = colon == entry.npos || line == entry.npos ? std::nullopt : ReadNumber(entry.substr(line + 1, colon - line - 1));
        const std::string where = fmt::format("Ym_FightConfig.ParseParam,世界:{},餐厅:{}", WorldId, KitchenId);
        // A malformed entry is logged and left out; the entries after it are still read.
        if (std::ranges::count(entry, ':') != 1) {
            Log::Error("{}的动态参数配置错误:{}", where, param);
        } else if (!value || !id) {
            Log::Error("{}的动态参数配置错误:{}->{}", where, param, entry);
        } else {
            // The first value for a key and id stays; a later entry doesn't replace it.
            m_KitchenDynamicParamInt[std::string(entry.substr(0, line))].emplace(*id, *value);
            Log::Info("{},增加动态参数:{}={}", where, entry.substr(0, colon), *value);
        }
    }
}

int Ym_FightConfig::GetDynamicParamInt(std::string_view key, int id) const {
    // These two kinds of level answer 3 for any key and id, whatever the save holds.
    if (levelType == LevelType::DiningCar || levelType == LevelType::EndlessChallenge) return 3;
    auto values = m_KitchenDynamicParamInt.find(key);
    if (values == m_KitchenDynamicParamInt.end()) return 0;
    auto found = values->second.find(id);
    return found == values->second.end() ? 0 : found->second;
}

// A missing table answers false, but an empty one true, since no row falls short of star 3.
bool Ym_FightConfig::IsAllUpgrade() const {
    return m_CF6_Upgrade &&
           std::ranges::all_of(m_CF6_Upgrade->data, [&](const CF6& row) { return UpgradeStar(WorldId, KitchenId, row.id) >= 3; });
}

// Asks the save alone, so the tables of that kitchen needn't be loaded.
bool Ym_FightConfig::IsAllUpgrade(int world, int kitchen) {
    PlayerSave* save = Service<PlayerSave>::Get();
    return save && save->GetKitchenUpgradeAll(world, kitchen);
}

/*
 * Works out the state of a kitchen's upgrades from the save and, where no star is stored, from
 * whether the device is open at the player's level. Level is fixed at construction, while stars
 * are read from the save at each call. SetStar writes the upgrade and its targets, then brings the
 * kitchen's completion flag up to date.
 */
#include "map/upgrade/KitchenUpgrades.h"

#include "userdata/map/MapDataManager.h"
#include "userdata/player/GUserFightData.h"

static int PlayerLevelIn(const Ym_FightConfig& kitchen) {
    auto& map = MapDataManager::Instance();
    // Compares the world first, then the kitchen: (1, 5) is behind (2, 1) and so counts as level
    // 999.
    bool behind = std::pair(kitchen.WorldId, kitchen.KitchenId) < std::pair(map.GetLatestWorld(), map.GetLatestKitchen());
    return behind ? KitchenUpgrades::AllLevels : map.GetLatestLevel();
}

KitchenUpgrades::KitchenUpgrades(Ym_FightConfig& kitchen) : KitchenData(kitchen), Level(PlayerLevelIn(kitchen)) {
    kitchen.CountDeviceUnlockData();
}

std::vector<const CF6*> KitchenUpgrades::Rows() const {
    std::vector<const CF6*> rows;
    if (auto* table = KitchenData.GetUpgradeConfigList())
        for (const CF6& row : *table) rows.push_back(&row);
    // False sorts before true, so locked rows go last; within both groups the id decides.
    std::ranges::stable_sort(rows, {}, [this](const CF6* row) { return std::pair(Star(*row) == 0, row->id); });
    return rows;
}

int KitchenUpgrades::StoredStar(int upgrade) const {
    return GUserFightData::Instance().GetUpgradeStar(KitchenData.WorldId, KitchenData.KitchenId, upgrade);
}

int KitchenUpgrades::Star(const CF6& row) const {
    // An open upgrade that was never raised has 0 in the save but counts as star 1, so its first
    // purchase stores 2.
    if (int stored = StoredStar(row.id)) return std::min(stored, MostStars);
    return KitchenData.IsDeviceUnlock(row.d, KitchenData.WorldId, KitchenData.KitchenId, Level) ? 1 : 0;
}

std::optional<int> KitchenUpgrades::Cost(const CF6& row) const {
    switch (Star(row)) {
    case 1: return row.c1;
    case 2: return row.c2;
    default: return {};
    }
}

int KitchenUpgrades::GetRecommendId() const {
    if (!KitchenData.m_CF2_1_Level) return 0;
    for (auto& tip : KitchenData.m_CF2_1_Level->m_UpgradeTipOrderCfgList) {
        // The first tip above the player's level ends the search, so the list has to ascend by
        // level.
        if (tip.Lv > Level) break;
        if (tip.Star >= StoredStar(tip.Id)) return tip.Id;
    }
    return 0;
}

int KitchenUpgrades::UnlockLevel(const CF6& row) const {
    int level = KitchenData.GetUpgradeUnlockLevel(row.d);
    const MapLevel* onMap = MapDataManager::Instance().GetLevelCfg(KitchenData.WorldId, KitchenData.KitchenId, level);
    // Falls back to the kitchen's own number when the map has no such level.
    return onMap ? onMap->level : level;
}

void KitchenUpgrades::SetStar(const CF6& row, int star) const {
    auto& save = GUserFightData::Instance();
    save.SetUpgradeStar(KitchenData.WorldId, KitchenData.KitchenId, row.id, star);
    for (int target : row.UpgradeIdList) save.SetUpgradeTargetStar(KitchenData.WorldId, KitchenData.KitchenId, target, star, true);
    CheckKitchenUpgrade();
}

void KitchenUpgrades::CheckKitchenUpgrade() const {
    auto& save = GUserFightData::Instance();
    bool all = KitchenData.IsAllUpgrade();
    // Writes to the save only when the flag changes.
    if (all != save.GetKitchenUpgradeAll(KitchenData.WorldId, KitchenData.KitchenId))
        save.SetKitchenUpgradeAll(KitchenData.WorldId, KitchenData.KitchenId, all);
}

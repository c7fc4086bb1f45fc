/*
 * Reads the pack rows once and keeps them, but filters a new copy at each asking, since
 * availability changes with the weekday and with purchases.
 */
#include "economy/offers/weekendbasket/PermanentPackDataManager.h"

#include "config/game/TableRows.h"

const PermanentPackDataManager::Rows& PermanentPackDataManager::GetPackDatas() {
    // An empty list is not taken as final: after an asking that came too early, the next reads the
    // table again.
    if (PermanentPackConfigs.empty()) PermanentPackConfigs = TableRowsById<PermanentPackConfig>("PermanentPackConfig");
    return PermanentPackConfigs;
}

PermanentPackDataManager::Rows PermanentPackDataManager::GetAvailableConfigs() {
    Rows rows = GetPackDatas();
    std::erase_if(rows, [](auto* row) { return !row->IsAvailable(); });
    return rows;
}

const PermanentPackConfig* PermanentPackDataManager::GetPermanentPackConfig(std::string_view productID) {
    auto found = std::ranges::find(GetPackDatas(), productID, &PermanentPackConfig::ref_product_id);
    return found == PermanentPackConfigs.end() ? nullptr : *found;
}

std::string PermanentPackDataManager::GetFloateResourceName() {
    Rows rows = GetAvailableConfigs();
    return rows.empty() ? "" : rows[0]->floatResourceName;
}

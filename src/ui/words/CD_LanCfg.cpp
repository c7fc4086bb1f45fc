/*
 * Indexes the table's loaded rows by id for quick lookup of a text. The rows must be in data
 * before either cache call, as fileName serves only the warning about duplicates.
 */
#include "ui/words/CD_LanCfg.h"

#include "engine/core/Log.h"
#include "engine/core/Service.h"

CD_LanCfg::Helper& CD_LanCfg::Helper::DataInstance() { return Instances::Of<Helper>(); }

void CD_LanCfg::Helper::CacheLanCfg(std::string_view fileName) {
    m_LanguageCfg.clear();
    CacheAddLanCfg(fileName);
}

void CD_LanCfg::Helper::CacheAddLanCfg(std::string_view fileName) {
    for (const CD_LanCfg& row : data)
        if (!m_LanguageCfg.emplace(row.id, row.lan).second) Log::Warning("CD_LanCfg 语言文件{}，有重复数据！ID:{}", fileName, row.id);
}

std::string CD_LanCfg::Helper::GetStringById(int id) const {
    auto found = m_LanguageCfg.find(id);
    return found == m_LanguageCfg.end() ? fmt::format("Lan_{}", id) : found->second;
}

/*
 * Indexes the rows for combos and customers by kind, world and kitchen. CacheData has to run on
 * the loaded rows before Find can answer; Find then prefers the kitchen's own row and falls back
 * to the default of the same kind.
 */
#include "config/levels/CF0_7.h"

#include "engine/core/Log.h"
#include "engine/core/Service.h"
#include "foundation/core/Lists.h"

using Kind = Enum_CF0_7_t;

void CF0_7::Describe(Fields& f) {
    f("id", &id), f("t", &t_enum);
    f("p1", &p1), f("p2", &p2), f("p3", &p3), f("p4", &p4), f("p5", &p5), f("p6", &p6), f("p7", &p7), f("p8", &p8), f("p9", &p9);
    f("s1", &s1).To("customer"), f("s2", &s2), f("s3", &s3), f("s4", &s4), f("s5", &s5);
}

void CF0_7::Derive() { CustomerIdList = ReadIds(s1); }

CF0_7::Helper& CF0_7::Helper::DataInstance() { return Instances::Of<Helper>(); }

void CF0_7::Helper::CacheData() {
    // The index and both defaults point into data, so they have to be rebuilt whenever its rows
    // are replaced or moved.
    m_Kitchens.clear();
    m_ComboDefaultCfg = m_CustomerDefaultCfg = nullptr;
    for (const CF0_7& row : data) {
        // Of several default rows the last one counts, while for one kitchen the first row stays
        // and later ones are only logged.
        if (row.t_enum == Kind::餐厅默认连击配置) m_ComboDefaultCfg = &row;
        if (row.t_enum == Kind::顾客默认配置) m_CustomerDefaultCfg = &row;
        if (row.t_enum != Kind::餐厅连击配置 && row.t_enum != Kind::顾客配置) continue;
        if (!m_Kitchens.emplace(std::tuple(row.t_enum, row.p1, row.p2), &row).second)
            Log::Warning("[{}]CF0_7 重复数据！ID:{}", row.t_enum == Kind::顾客配置 ? "顾客配置" : "连击配置", row.id);
    }
}

const CF0_7* CF0_7::Helper::Find(Kind kind, int world, int kitchen) const {
    if (const CF0_7* row = FindRow(m_Kitchens, {kind, world, kitchen})) return row;
    // Still null when the table has no default row of that kind.
    return kind == Kind::顾客配置 ? m_CustomerDefaultCfg : m_ComboDefaultCfg;
}

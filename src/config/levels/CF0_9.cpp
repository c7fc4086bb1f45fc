/*
 * Indexes the scores by world, kitchen, level and star grade for exact lookups, with no wider row
 * to fall back on. The map points into data, so CacheData has to follow each change of the rows.
 */
#include "config/levels/CF0_9.h"

#include "engine/core/Log.h"
#include "engine/core/Service.h"

void CF0_9::Describe(Fields& f) { f("id", &id), f("p1", &p1), f("p2", &p2), f("p3", &p3), f("p4", &p4), f("p5", &p5); }

CF0_9::Helper& CF0_9::Helper::DataInstance() { return Instances::Of<Helper>(); }

void CF0_9::Helper::CacheData() {
    m_Cfg.clear();
    for (const CF0_9& row : data)
        if (!m_Cfg.emplace(std::tuple(row.p1, row.p2, row.p3, row.p4), &row).second)
            Log::Warning("CF0_9 重复数据！ID:{},{}_{}_{}_{}", row.id, row.p1, row.p2, row.p3, row.p4);
}

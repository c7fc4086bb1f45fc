/*
 * Names the columns of a CF0_6 row, turns p12 into a list of names to draw from, and indexes the
 * rows by id.
 */
#include "config/levels/CF0_6.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Service.h"
#include "foundation/core/Lists.h"

void CF0_6::Describe(Fields& f) {
    f("id", &id);
    f("p1", &p1), f("p2", &p2), f("p3", &p3), f("p11", &p11), f("p12", &p12);
    f("p21", &p21), f("p22", &p22), f("p23", &p23);
    f("p31", &p31), f("p32", &p32), f("p41", &p41), f("p42", &p42);
}

void CF0_6::Derive() { RandomIdleList = ReadNames(p12); }

const std::string& CF0_6::RandomIdle(Random& random) const {
    // Static, because the function returns a reference.
    static const std::string none;
    return RandomIdleList.empty() ? none : random.Pick(RandomIdleList);
}

CF0_6::Helper& CF0_6::Helper::DataInstance() { return Instances::Of<Helper>(); }

void CF0_6::Helper::CacheData() {
    m_Cfg.clear();
    // The map points into data, so it must be rebuilt when data changes; the first of two equal
    // ids stays.
    for (const CF0_6& row : data)
        if (!m_Cfg.emplace(row.id, &row).second) Log::Warning("CF0_6 重复数据！ID:{}", row.id);
}

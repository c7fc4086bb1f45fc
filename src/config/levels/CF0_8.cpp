/*
 * Maps the rows for adaptive difficulty by world, kitchen and level, where 0 stands for all.
 * CacheData fills the map from the loaded rows, and Get then searches it from the narrowest key to
 * the widest.
 */
#include "config/levels/CF0_8.h"

#include "engine/core/Log.h"
#include "engine/core/Service.h"

void CF0_8::Describe(Fields& f) {
    f("id", &id), f("i1", &i1), f("i2", &i2), f("i3", &i3);
    f("b1", &b1), f("b2", &b2), f("b3", &b3), f("b4", &b4), f("b5", &b5), f("b6", &b6), f("b7", &b7);
    f("p1", &p1), f("p2", &p2), f("p3", &p3), f("p4", &p4), f("p5", &p5), f("p6", &p6);
    f("s1", &s1), f("s2", &s2), f("s3", &s3), f("s4", &s4), f("s5", &s5), f("s6", &s6);
    f("x1", &x1), f("x2", &x2), f("d1", &d1), f("d2", &d2);
}

CF0_8::Helper& CF0_8::Helper::DataInstance() { return Instances::Of<Helper>(); }

const CF0_8* CF0_8::Helper::Get(int world, int kitchen, int level) const {
    // For world 2, kitchen 3, level 7 the keys are 2,3,7, then 2,3,0, then 2,0,0, then 0,0,0. The
    // first hit is used whole; its fields aren't mixed with those of a wider row.
    for (auto key : {std::tuple(world, kitchen, level), std::tuple(world, kitchen, 0), std::tuple(world, 0, 0), std::tuple(0, 0, 0)})
        if (const CF0_8* row = FindRow(m_Cfg, key)) return row;
    return nullptr;
}

void CF0_8::Helper::CacheData() {
    m_Cfg.clear();
    // emplace never overwrites, so of rows with the same key the first stays.
    for (const CF0_8& row : data)
        if (!m_Cfg.emplace(std::tuple(row.i1, row.i2, row.i3), &row).second)
            Log::Warning("CF0_8 重复数据！ID:{},{}_{}_{}", row.id, row.i1, row.i2, row.i3);
}

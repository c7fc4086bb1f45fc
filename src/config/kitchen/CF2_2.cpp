#include "config/kitchen/CF2_2.h"

void CF2_2::Describe(Fields& f) {
    f("id", &id), f("p", &p_enum);
    f("p1", &p1), f("p2", &p2), f("p3", &p3), f("p4", &p4), f("p5", &p5), f("p6", &p6);
}

const std::vector<const CF2_2*>* CF2_2::Helper::GetLvCfgList(int id) const {
    auto found = m_Cfg.find(id);
    return found == m_Cfg.end() ? nullptr : &found->second;
}

void CF2_2::Helper::CacheData() {
    m_Cfg.clear();
    for (const CF2_2& row : data)
        if (row.id >= 1) m_Cfg[row.id].push_back(&row);
}

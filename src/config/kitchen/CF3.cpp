#include "config/kitchen/CF3.h"

#include "engine/core/Log.h"
#include "foundation/core/Lists.h"

void CF3::Describe(Fields& fields) {
    fields("id", &id), fields("lv", &lv), fields("f", &f).To("food");
    fields("m", &m_enum), fields("m1", &m1).To("device"), fields("m2", &m2);
    fields("p11", &p11), fields("p13", &p13).To("device");
    fields("p21", &p21), fields("p22", &p22), fields("p23", &p23);
    fields("p61", &p61).To("device");
    fields("e01", &e01), fields("e02", &e02);
}

void CF3::Derive() { CreateFoodList = ReadIds(f); }

const CF3* CF3::Helper::GetDeviceByIdLv(int id, int lv) const {
    for (int level = lv; level >= 0; --level)
        if (const CF3* row = FindRow(m_Cfg, {id, level})) return row;
    Log::Error("设备ID:{} 等级:{} 未找到对应的配置！", id, lv);
    return nullptr;
}

void CF3::Helper::CacheData() {
    m_Cfg.clear();
    for (const CF3& row : data)
        if (!m_Cfg.emplace(std::pair(row.id, row.lv), &row).second) Log::Warning("CF3 重复数据！ID:{},{}_{}", row.id, row.id, row.lv);
}

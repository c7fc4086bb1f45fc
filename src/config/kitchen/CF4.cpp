#include "config/kitchen/CF4.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "foundation/core/Lists.h"

void CF4::Describe(Fields& f) {
    f("id", &id), f("s", &s), f("d", &d).To("food"), f("t", &t);
    f("p1", &p1), f("p2", &p2), f("p3", &p3);
    f("cef", &cef), f("r", &r).To("food"), f("u", &u).To("device"), f("us", &us);
    f("cs", &cs_enum).To("sound"), f("cs1", &cs1);
    f("ri", &ri), f("e01", &e01), f("e02", &e02);
}

void CF4::Derive() {
    MergeFoodList = ReadIds(r);
    std::ranges::sort(MergeFoodList);
    UnlockDeviceList = ReadIds(u);
}

CF4* CF4::Helper::GetFoodById(int id) const {
    CF4* row = FindRow(m_Cfg, id);
    if (!row) Log::Error("食物ID:{} 未找到对应的配置！", id);
    return row;
}

void CF4::Helper::InitRandomCustomerFood(bool haveFoodUnlock, const std::set<int>& foodUnlock) {
    m_CustomerFood.clear();
    for (const CF4& row : data)
        if (row.s == 1 && (!haveFoodUnlock || foodUnlock.contains(row.id))) m_CustomerFood.push_back(&row);
}

int CF4::Helper::GetRandomCustomerFood(Random& random) const { return m_CustomerFood.empty() ? 0 : random.Pick(m_CustomerFood)->id; }

void CF4::Helper::CacheData() {
    m_Cfg.clear();
    for (CF4& row : data)
        if (!m_Cfg.emplace(row.id, &row).second) Log::Warning("CF4 重复数据！ID:{}", row.id);
}

#include "config/kitchen/CF6.h"

#include "engine/core/Log.h"
#include "foundation/core/Lists.h"

void CF6::Describe(Fields& f) {
    f("id", &id), f("lid", &lid).To("text"), f("d", &d).To("device"), f("o", &o);
    f("c1", &c1), f("c2", &c2);
    f("p11", &p11), f("p12", &p12), f("p13", &p13);
    f("p31", &p31), f("p32", &p32), f("p33", &p33);
    f("p21", &p21), f("p22", &p22), f("p23", &p23);
    f("u1", &u1).To("device"), f("u2", &u2).To("food");
    f("dp1", &dp1), f("dp2", &dp2), f("dp3", &dp3);
}

void CF6::Derive() {
    UpgradeDeviceIdList = ReadIds(u1);
    UpgradeFoodIdList = ReadIds(u2);
    UpgradeIdList = UpgradeDeviceIdList;
    std::ranges::copy(UpgradeFoodIdList, std::back_inserter(UpgradeIdList));
}

void CF6::Helper::CacheData() {
    m_Cfg.clear();
    for (const CF6& row : data)
        if (!m_Cfg.emplace(row.id, &row).second) Log::Warning("CF6 重复数据！ID:{}", row.id);
}

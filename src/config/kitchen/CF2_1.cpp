#include "config/kitchen/CF2_1.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "foundation/core/Lists.h"

using Loss = Enum_CF2_1_lc;

void CF2_1::Describe(Fields& f) {
    f("id", &id), f("lv", &lv), f("s", &s), f("tn", &tn);
    f("h1", &h1), f("h1a", &h1a), f("h2", &h2), f("h11", &h11), f("h12", &h12), f("h3", &h3), f("h4", &h4), f("h21", &h21);
    f("m", &m_enum), f("m1", &m1), f("m2", &m2);
    f("t", &t_enum), f("t1", &t1), f("t2", &t2);
    f("up", &up_enum), f("up1", &up1);
    f("lc", &lc_enum), f("lt", &lt_enum);
    f("u1", &u1).To("device");
}

void CF2_1::Derive() {
    UnlockDeviceList = ReadIds(u1);
    for (auto [upgrade, star] : ReadPairs(up1)) UpgradeOrderList.push_back({upgrade, star, lv});
    lc_enum_Real = lc_enum;
    m1_Real = m1;
    t1_Real = t1;
}

void CF2_1::Init(Random& random) {
    lc_enum_Real = lc_enum;
    if (lc_enum == Loss::随机一个) lc_enum_Real = Loss(random.Range(1, 4));
    if (lc_enum == Loss::随机两个) lc_enum_Real = Loss(random.Range(4, 7));
    if (lc_enum == Loss::全随机) lc_enum_Real = Loss(random.Range(1, 8));

    if (m1 > 0 && m2 > 0) m1_Real = random.Range(m1, m2 + 1);
    if (t1 > 0 && t2 > 0) {
        t1_Real = random.Range(t1, t2 + 1);
        // A customer gives one like and takes three dishes at most.
        if (m_enum == Enum_CF2_1_m::顾客模式 && t_enum == Enum_CF2_1_t::获得一定点赞) t1_Real = std::min(t1_Real, m1_Real);
        if (m_enum == Enum_CF2_1_m::顾客模式 && t_enum == Enum_CF2_1_t::上一定的菜品) t1_Real = std::min(t1_Real, 3 * m1_Real);
    }
}

int CF2_1::Helper::GetDeviceUnlockLv(int device) const {
    auto found = m_DeviceUnlockConfig.find(device);
    return found == m_DeviceUnlockConfig.end() ? 0 : found->second;
}

void CF2_1::Helper::CacheData() {
    m_Cfg.clear(), m_DeviceUnlockConfig.clear(), m_UpgradeTipOrderCfgList.clear();
    for (CF2_1& row : data) {
        if (!m_Cfg.emplace(std::pair(row.lv, row.s), &row).second) Log::Warning("CF2_1 重复数据！ID:{},{}_{}", row.id, row.lv, row.s);
        for (int device : row.UnlockDeviceList) m_DeviceUnlockConfig.emplace(device, row.lv);
        std::ranges::copy(row.UpgradeOrderList, std::back_inserter(m_UpgradeTipOrderCfgList));
    }
}

#include "config/kitchen/CF1.h"

#include "engine/core/Log.h"

using Kind = Enum_CF1_p;

void CF1::Describe(Fields& f) {
    f("id", &id), f("p", &p_enum);
    f("p1", &p1), f("p2", &p2), f("p3", &p3), f("p4", &p4), f("p5", &p5);
    f("p6", &p6), f("p7", &p7), f("p8", &p8), f("p9", &p9), f("p10", &p10);
}

void CF1::Helper::CacheData() {
    m_Cfg.clear(), m_ByP1.clear(), m_Pools.clear(), m_Guides.clear(), m_Cfg_Device.clear(), m_Cfg_Food.clear();
    std::map<Kind, const CF1*> last; // row of each kind of pool, to see where a group ends

    for (const CF1& row : data) {
        switch (row.p_enum) {
        case Kind::顾客刷新难度星级:
        case Kind::首个顾客刷新时间配置:
        case Kind::顾客速度配置:
        case Kind::耐心值难度星级:
        case Kind::烤糊难度星级:
        case Kind::初始设备等级:
        case Kind::初始食物等级:
        case Kind::设备解锁后最低等级:
        case Kind::食物解锁后最低等级:
            if (row.p1 < 1) break;
            if (!m_ByP1.emplace(Key(row.p_enum, row.p1), &row).second)
                Log::Warning("CF1 [{}]重复数据！ID:{},P1:{}", NameOf(row.p_enum), row.id, row.p1);
            else if (row.p_enum == Kind::初始设备等级) m_Cfg_Device.push_back(&row);
            else if (row.p_enum == Kind::初始食物等级) m_Cfg_Food.push_back(&row);
            break;
        case Kind::随机菜品池配置:
        case Kind::顾客随机池配置: {
            if (row.p1 < 1) break;
            auto [pool, isNew] = m_Pools.try_emplace(Key(row.p_enum, row.p1));
            const CF1*& before = last[row.p_enum];
            // Rows of a group stand together; one that came back to an older pool goes on with the last group of that pool.
            if (isNew || pool->second.empty() || !before || before->p10 != row.p10) pool->second.emplace_back();
            pool->second.back().push_back(&row);
            before = &row;
            break;
        }
        case Kind::新菜品强引导:
        case Kind::新菜品弱引导:
            if (row.p1 < 1) Log::Warning("CF1 [{}]数据错误！ID:{}", NameOf(row.p_enum), row.id);
            else m_Guides[Key(row.p_enum, row.p1)].push_back(&row);
            break;
        default:
            if (!m_Cfg.emplace(row.p_enum, &row).second) Log::Warning("CF1 重复数据！ID:{},P1:{}", row.id, row.p1);
        }
    }
}

int CF1::Helper::GetDeviceMinLv(int device) const {
    const CF1* row = Find(Kind::设备解锁后最低等级, device);
    return row ? row->p2 : 0;
}

int CF1::Helper::GetFoodMinLv(int food) const {
    const CF1* row = Find(Kind::食物解锁后最低等级, food);
    return row ? row->p2 : 0;
}

const CF1::Helper::Groups* CF1::Helper::FindPool(Kind kind, int pool) const {
    auto found = m_Pools.find(Key(kind, pool));
    return found == m_Pools.end() ? nullptr : &found->second;
}

const std::vector<const CF1*>* CF1::Helper::FindGuides(Kind kind, int lv) const {
    auto found = m_Guides.find(Key(kind, lv));
    return found == m_Guides.end() ? nullptr : &found->second;
}

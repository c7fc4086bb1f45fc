#pragma once
#include "foundation/tables/Table.h"

#include <map>

#define CF1_KINDS(X) \
    X(关卡目标为上一定菜品时候每份菜的价格, 1) /* price of a dish when the goal is dishes */ \
    X(关卡目标为获得点赞的时候每份菜的价格, 2) /* price of a dish when the goal is likes */ \
    X(顾客刷新难度星级, 11)                    /* how customers arrive */ \
    X(首个顾客刷新时间配置, 12)                /* when the first customer arrives */ \
    X(顾客速度配置, 13)                        /* how fast customers walk */ \
    X(顾客上菜手速间隔时间, 15)                /* quick serving: within these milliseconds */ \
    X(顾客上菜触发手速效果耐心值, 16)          /* quick serving: patience that triggers it */ \
    X(耐心值难度星级, 21)                      /* patience */ \
    X(烤糊难度星级, 22)                        /* seconds until done food burns */ \
    X(随机菜品池配置, 31)                      /* dish pool p1: p3 times dish p2, or pool p2 if below 1000. Groups, by p10, come in turn */ \
    X(顾客随机池配置, 32)      /* customer pool p1: p7 customers who want p4 to p6, or p9 dishes from pool p8; groups as above */ \
    X(初始设备等级, 201)       /* first level of a device */ \
    X(初始食物等级, 202)       /* first level of a food */ \
    X(设备解锁后最低等级, 205) /* lowest level of a device once unlocked */ \
    X(食物解锁后最低等级, 206) /* lowest level of a food once unlocked */ \
    X(新菜品强引导, 290)       /* new dish, level p1: device p2 or food p3, text p4, circle p5, hand p6; waits for food p7 */ \
    X(新菜品弱引导, 291)       /* only a circle around device p2 or food p3, at any of its slots with p8 */ \
    X(智能提示_顾客点菜ID1_如果有菜ID2_提示点菜ID3, 301) \
    X(智能提示_顾客点菜ID1_如果有菜ID2_忽略提示当前点菜, 302) \
    X(智能提示_顾客点菜ID1_设备ID2没有空位_忽略提示当前点菜, 303) \
    X(智能提示_顾客点菜ID1_设备ID2有空位_提示点击设备ID3, 304) \
    X(智能提示_顾客点菜ID1_如果有菜ID2_提示点击设备ID3, 305) \
    X(智能提示_顾客点菜ID1_提示点击设备ID2, 399)
NAMED_ENUM(Enum_CF1_p, CF1_KINDS)

// A parameter of a kitchen. What p1 to p10 mean depends on its kind.
struct CF1 {
    int id = 0;
    Enum_CF1_p p_enum{};
    int p1 = 0, p2 = 0, p3 = 0, p4 = 0, p5 = 0, p6 = 0, p7 = 0, p8 = 0, p9 = 0, p10 = 0;
    void Describe(Fields& f);

    class Helper;
};

// A "grade" below is what a level row names in h1, h1a and h2.
class CF1::Helper : public Table<CF1> {
public:
    using Groups = std::vector<std::vector<const CF1*>>; // rows of a pool that belong together

    std::vector<const CF1*> m_Cfg_Device, m_Cfg_Food; // first levels, one row for each device and food, in the table's order

    const CF1* GetCfg(Enum_CF1_p kind) const { return FindRow(m_Cfg, kind); } // kinds that have one row
    const CF1* GetParam1(int grade) const { return Find(Enum_CF1_p::耐心值难度星级, grade); }
    const CF1* GetParam2(int grade) const { return Find(Enum_CF1_p::顾客刷新难度星级, grade); }
    const CF1* GetOvercookParam(int grade) const { return Find(Enum_CF1_p::烤糊难度星级, grade); }
    const CF1* GetFirstCustomer(int id) const { return Find(Enum_CF1_p::首个顾客刷新时间配置, id); }
    const CF1* GetCustomerSpeedCfg(int id) const { return Find(Enum_CF1_p::顾客速度配置, id); }
    int GetDeviceMinLv(int device) const;
    int GetFoodMinLv(int food) const;

    // None when nothing is there.
    const Groups* GetParamFood(int pool) const { return FindPool(Enum_CF1_p::随机菜品池配置, pool); }
    const Groups* GetParam3(int pool) const { return FindPool(Enum_CF1_p::顾客随机池配置, pool); }
    const std::vector<const CF1*>* GetGuide1ListbyLv(int lv) const { return FindGuides(Enum_CF1_p::新菜品强引导, lv); }
    const std::vector<const CF1*>* GetGuide2ListbyLv(int lv) const { return FindGuides(Enum_CF1_p::新菜品弱引导, lv); }

    void CacheData();

private:
    using Key = std::pair<Enum_CF1_p, int>; // kind and p1
    std::map<Enum_CF1_p, const CF1*> m_Cfg;
    std::map<Key, const CF1*> m_ByP1;
    std::map<Key, Groups> m_Pools;
    std::map<Key, std::vector<const CF1*>> m_Guides;

    const CF1* Find(Enum_CF1_p kind, int p1) const { return FindRow(m_ByP1, Key(kind, p1)); }
    const Groups* FindPool(Enum_CF1_p kind, int pool) const;
    const std::vector<const CF1*>* FindGuides(Enum_CF1_p kind, int lv) const;
};

#pragma once
#include "foundation/tables/Table.h"

#include <map>

#define CF0_7_KINDS(X) \
    X(未定义, 0)            /* undefined */ \
    X(顾客默认配置, 1)      /* customers everywhere */ \
    X(顾客配置, 2)          /* customers of one kitchen */ \
    X(餐厅默认连击配置, 11) /* combos and prices everywhere */ \
    X(餐厅连击配置, 12)     /* combos and prices of one kitchen */
NAMED_ENUM(Enum_CF0_7_t, CF0_7_KINDS)

// Combos, dish prices and customers of all kitchens or of one.
struct CF0_7 {
    int id = 0;
    Enum_CF0_7_t t_enum{};
    int p1 = 0, p2 = 0; // world and kitchen
    int p3 = 0, p4 = 0, p5 = 0, p6 = 0, p7 = 0, p8 = 0, p9 = 0;
    std::string s1, s2, s3, s4, s5;
    void Describe(Fields& f);

    int Combo3() const { return p3; }
    int Combo4() const { return p4; }
    int Combo5() const { return p5; }
    int FoodPrice() const { return p6; } // of a dish when the goal is dishes
    int GoodPrice() const { return p7; } // when it is likes
    std::vector<int> CustomerIdList;     // s1
    void Derive();

    class Helper;
};

class CF0_7::Helper : public Table<CF0_7> {
public:
    static Helper& DataInstance();
    const CF0_7* GetComboConfig(int world, int kitchen) const { return Find(Enum_CF0_7_t::餐厅连击配置, world, kitchen); }
    const CF0_7* GetCustomerConfigById(int world, int kitchen) const { return Find(Enum_CF0_7_t::顾客配置, world, kitchen); }
    void CacheData();

private:
    std::map<std::tuple<Enum_CF0_7_t, int, int>, const CF0_7*> m_Kitchens;
    const CF0_7 *m_ComboDefaultCfg = nullptr, *m_CustomerDefaultCfg = nullptr;

    const CF0_7* Find(Enum_CF0_7_t kind, int world, int kitchen) const; // else the row for all kitchens
};

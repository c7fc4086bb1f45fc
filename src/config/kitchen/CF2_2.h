#pragma once
#include "foundation/tables/Table.h"

#include <map>

#define CF2_2_KINDS(X) \
    X(店铺内顾客点菜, 1)       /* a customer who already waits */ \
    X(默认烹饪设备内的食物, 2) /* a food that already lies in a device */ \
    X(固定顺序出现的顾客, 11)  /* customers in a fixed order */
NAMED_ENUM(Enum_CF2_2_p, CF2_2_KINDS)

// What stands in a level when it opens. For a customer: place, patience and up to three dishes; for a food: device and food.
struct CF2_2 {
    int id = 0; // of the CF2_1 row
    Enum_CF2_2_p p_enum{};
    int p1 = 0, p2 = 0, p3 = 0, p4 = 0, p5 = 0, p6 = 0;
    void Describe(Fields& f);

    class Helper;
};

class CF2_2::Helper : public Table<CF2_2> {
public:
    const std::vector<const CF2_2*>* GetLvCfgList(int id) const; // none when the level has no rows
    void CacheData();

private:
    std::map<int, std::vector<const CF2_2*>> m_Cfg;
};

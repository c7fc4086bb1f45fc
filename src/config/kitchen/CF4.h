#pragma once
#include "foundation/tables/Enum_CD11_Sounds_gt.h"
#include "foundation/tables/Table.h"

#include <map>
#include <set>

class Random;

struct CF4 {
    int id = 0;
    int s = 0;                  // 1: customers may order it
    int d = 0;                  // what it burns to; 0: it can't burn
    int t = 0;                  // 1: it may be thrown away
    int p1 = 0, p2 = 0, p3 = 0; // price at food level 1, 2 and 3; a merged food costs the sum of its parts
    std::string cef;            // effect
    std::string r, u;
    float us = 0;                  // scale of its icon in an order
    Enum_CD11_Sounds_gt cs_enum{}; // cooking sound
    int cs1 = 0;
    std::string ri; // name pattern of its looks
    std::string e01;
    int e02 = 0;
    void Describe(Fields& f);

    std::vector<int> MergeFoodList;    // r: the foods that it is made of, ascending
    std::vector<int> UnlockDeviceList; // u: devices without which nobody orders it
    void Derive();

    int ServeFoodId = 0; // what is served in its place; set at each level start
    int Price(int lv) const { return lv == 2 ? p2 : lv == 3 ? p3 : p1; }

    class Helper;
};

class CF4::Helper : public Table<CF4> {
public:
    std::vector<const CF4*> m_CustomerFood; // what customers may order in the running level

    CF4* GetFoodById(int id) const; // an unknown food is logged
    void InitRandomCustomerFood(bool haveFoodUnlock, const std::set<int>& foodUnlock);
    int GetRandomCustomerFood(Random& random) const; // 0 when nothing can be ordered
    void CacheData();

private:
    std::map<int, CF4*> m_Cfg;
};

#pragma once
#include "foundation/tables/Table.h"

#include <map>

// An upgrade that the player buys for a kitchen, from star 1 to 2 and 3.
struct CF6 {
    int id = 0;
    int lid = 0; // text of its name
    int d = 0;   // it is locked while this device is
    int o = 0;
    int c1 = 0, c2 = 0;            // prices of the two steps
    int p11 = 0, p12 = 0, p13 = 0; // first property at stars 1, 2 and 3: coins
    int p31 = 0, p32 = 0, p33 = 0; // second: seconds
    int p21 = 0, p22 = 0, p23 = 0; // third: slots
    std::string u1, u2;
    std::string dp1, dp2, dp3; // parameters granted at stars 1, 2 and 3, such as "sc_4062:2"
    void Describe(Fields& f);

    std::vector<int> UpgradeDeviceIdList, UpgradeFoodIdList; // u1 and u2: what it raises
    std::vector<int> UpgradeIdList;                          // both
    void Derive();

    class Helper;
};

class CF6::Helper : public Table<CF6> {
public:
    const CF6* GetUpgradeConfigById(int id) const { return FindRow(m_Cfg, id); }
    void CacheData();

private:
    std::map<int, const CF6*> m_Cfg;
};

#pragma once
#include "foundation/tables/Table.h"

#include <map>

class Random;

// A customer's look: the names of its animations.
struct CF0_6 {
    int id = 0;
    std::string p1, p2, p3;    // walks away: as usual, happy, angry
    std::string p11, p12;      // stands; passes the time (names with commas)
    std::string p21, p22, p23; // turns angry; is angry
    std::string p31, p32;      // is pleased; leaves happy
    std::string p41, p42;      // leaves angry
    void Describe(Fields& f);

    std::vector<std::string> RandomIdleList; // p12
    void Derive();
    const std::string& RandomIdle(Random& random) const; // empty when it has none

    class Helper;
};

class CF0_6::Helper : public Table<CF0_6> {
public:
    static Helper& DataInstance();
    const CF0_6* GetConfigById(int id) const { return FindRow(m_Cfg, id); }
    void CacheData();

private:
    std::map<int, const CF0_6*> m_Cfg;
};

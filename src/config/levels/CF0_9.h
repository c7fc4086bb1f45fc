#pragma once
#include "foundation/tables/Table.h"

#include <map>

// The score that adaptive difficulty returns to, for one level at one star grade.
struct CF0_9 {
    int id = 0;
    int p1 = 0, p2 = 0, p3 = 0, p4 = 0; // world, kitchen, level, star grade
    int p5 = 0;
    void Describe(Fields& f);

    class Helper;
};

class CF0_9::Helper : public Table<CF0_9> {
public:
    static Helper& DataInstance();
    const CF0_9* Get(int world, int kitchen, int level, int star) const { return FindRow(m_Cfg, {world, kitchen, level, star}); }
    void CacheData();

private:
    std::map<std::tuple<int, int, int, int>, const CF0_9*> m_Cfg;
};

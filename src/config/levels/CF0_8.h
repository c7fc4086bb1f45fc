#pragma once
#include "foundation/tables/Table.h"

#include <map>

// How levels adapt to the player. Each list of six changes patience, cooking time, extra patience, mode time, combo time, coins.
struct CF0_8 {
    int id = 0;
    int i1 = 0, i2 = 0, i3 = 0;                         // world, kitchen and level; 0: all
    int b1 = 0, b2 = 0;                                 // highest and lowest score
    int b3 = 0, b4 = 0, b5 = 0;                         // score of the first easing, the second one, the hardening
    int b6 = 0, b7 = 0;                                 // score given back by the two easings
    int p1 = 0, p2 = 0, p3 = 0, p4 = 0, p5 = 0, p6 = 0; // first easing
    int s1 = 0, s2 = 0, s3 = 0, s4 = 0, s5 = 0, s6 = 0; // second easing
    int x1 = 0, x2 = 0;                                 // hardening: patience and cooking time
    int d1 = 0, d2 = 0;                                 // limits of patience and of cooking time
    void Describe(Fields& f);

    class Helper;
};

class CF0_8::Helper : public Table<CF0_8> {
public:
    static Helper& DataInstance();
    const CF0_8* Get(int world, int kitchen, int level) const; // of the level, else its kitchen, else its world, else of all
    void CacheData();

private:
    std::map<std::tuple<int, int, int>, const CF0_8*> m_Cfg;
};

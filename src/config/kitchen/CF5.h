#pragma once
#include "foundation/tables/Table.h"

// A recipe: food f1 becomes fr with the help of device did.
struct CF5 {
    int id = 0;
    int f1 = 0;
    int did = 0, dv = 0; // device, and the level that it must have; 0: any
    int fr = 0, frc = 0; // result and how many; below 2 counts as 1
    int td = 0;          // the device that gets the result; 0: it stays
    int ft = 0, pi = 0, o = 0;
    int ts1 = 0; // milliseconds; 0: at once
    void Describe(Fields& f);

    class Helper;
};

class CF5::Helper : public Table<CF5> {
public:
    void CacheData(); // a repeated recipe is logged
};

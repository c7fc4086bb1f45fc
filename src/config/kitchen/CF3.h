#pragma once
#include "foundation/tables/Table.h"

#include <map>

// How a device starts to cook.
#define CF3_MODES(X) \
    X(手动, 0)                    /* the player starts each cooking */ \
    X(自动全部同时烹饪, 11)       /* by itself, all slots at once */ \
    X(自动烹饪直到_设备ID1满, 12) /* by itself until device m1 is full */ \
    X(自动全部单独烹饪, 21)       /* by itself, each slot on its own */
NAMED_ENUM(Enum_CF3_m, CF3_MODES)

// A device at one device level.
struct CF3 {
    int id = 0, lv = 0;
    std::string f; // foods that it produces
    Enum_CF3_m m_enum{};
    int m1 = 0, m2 = 0;
    int p11 = 0; // 1: a tap that its slot doesn't take is offered to the others
    int p13 = 0; // the device that gets a tap which no slot took
    int p21 = 0, p22 = 0, p23 = 0;
    int p61 = 0; // the device whose slots press along
    std::string e01;
    int e02 = 0;
    void Describe(Fields& f);

    std::vector<int> CreateFoodList; // f
    void Derive();

    class Helper;
};

class CF3::Helper : public Table<CF3> {
public:
    const CF3* GetDeviceByIdLv(int id, int lv) const; // the row of this level, else of the nearest lower one
    void CacheData();

private:
    std::map<std::pair<int, int>, const CF3*> m_Cfg; // id and level
};

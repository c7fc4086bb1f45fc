#pragma once
#include "foundation/tables/Table.h"
#include "spare/Enum_CD99_TestAI_ct.h"

#include <map>

// A setting or a step of a test player that follows written rules. No such table comes with the game: its bots look at the level.
struct CD99_TestAI {
    int id = 0, e = 0, o = 0, dbg = 0;
    Enum_CD99_TestAI_ct ct_enum{}; // its name tells what p1 to p10 are
    int oa = 0;
    int p1 = 0, p2 = 0, p3 = 0, p4 = 0, p5 = 0, p6 = 0, p7 = 0, p8 = 0, p9 = 0, p10 = 0;
    void Describe(Fields& f);

    bool Debug() const { return dbg == 1; }

    class Helper;
};

// While `foodId` is there, a food is put together only when `needFoodId` is there too, and only on that device.
struct CD99AICraftOrder {
    int foodId = 0, needFoodId = 0, deviceId = 0;
    bool Exit = false; // else it gives up
    bool operator==(const CD99AICraftOrder&) const = default;
};

struct Ym_AIFood {
    int FoodID = 0, Count = 0;
};

class CD99_TestAI::Helper : public Table<CD99_TestAI> {
public:
    int m_TestCount = 1, m_TestSpeed = 1;
    int m_WorldId = 1, m_KitchenId = 1, m_StartLv = 1, m_EndLv = 1, m_Star = 0;
    float m_HumanTouch = 0;    // the time to react, in seconds
    int m_HumanTouchSpeed = 0; // and in milliseconds
    bool m_ShowTestDebug = false;
    bool EnableVisual = false;                // the rule form, not the older one
    std::vector<const CD99_TestAI*> m_AIList; // the steps

    static Helper& DataInstance();
    void CacheData(); // what it knew of foods stays, and holds over new rows

    const CD99_TestAI* GetConfigById(int id) const { return FindRow(m_CfgVisual, id); } // a step of the rule form
    const CD99_TestAI* GetFoodCraftCondition(int food) const;
    bool IsFoodProductFood(int food, int other) const { return other > 0 && Linked(m_FoodProductFood, food) == other; }
    bool IsFoodCraftFood(int food, int other) const { return other > 0 && Linked(m_FoodCraftFood, food) == other; }
    int IsDeviceProductFoodAnytime(int food) const { return Linked(m_DeviceProductFoodAnytime, food); } // the device, or 0
    int IsDeviceProductFood(int food) const { return Linked(m_DeviceProductFood, food); }
    const std::vector<int>* GetFoodLinkOrder(int food) const; // the foods on the way to an ordered one
    const std::vector<CD99AICraftOrder>* GetAutoFoodCraft(int food) const;
    void AddAIFoodLinkOrder(int food, const CD99_TestAI& row);

private:
    using Links = std::map<int, int>; // by food
    Links m_FoodProductFood, m_FoodCraftFood, m_DeviceProductFoodAnytime, m_DeviceProductFood;
    std::map<int, const CD99_TestAI*> m_CfgVisual;
    std::map<int, CD99_TestAI> m_FoodCraftCondition; // copies: they outlive a second load
    std::map<int, std::vector<int>> m_FoodLinkOrder;
    std::map<int, std::vector<CD99AICraftOrder>> m_FoodAutoCraft;

    static int Linked(const Links& links, int food);
    bool TakeSetting(const CD99_TestAI& row);
    void TakeRule(const CD99_TestAI& row);
    void TakeOlderRule(const CD99_TestAI& row);
};

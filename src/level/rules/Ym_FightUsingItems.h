#pragma once
#include "foundation/tables/Enum_CD0_GConfig.h"

#include <vector>

// A booster in force.
struct Ym_FightUsingItemData {
    int item = 0;
    float bufSeconds = 0; // left of a timed one
};

// The boosters in force during a level. A stocked booster, its unlimited and its timed form do the same: they share a base.
class Ym_FightUsingItems {
public:
    std::vector<Ym_FightUsingItemData> m_ItemUsingList;

    void InitUsingItemList(const std::vector<int>& chosen, const std::vector<int>& advertised, bool blueLevel);
    std::vector<int> AddUsingItem(const std::vector<int>& items); // those of a continue; gives the ones that were taken
    void OnUpdate(float dt);                                      // timed ones run out

    bool IsUsingItem(Enum_CD0_GConfig_data item) const { return Find(int(item)); }
    int GetUsingItem(int item) const; // the form in force, else the item itself
    float GetUsingItemBufSeconds(int item) const;
    bool IsSelectUsingItem(int item) const; // in force, and not as a timed one
    static int GetRealItem(int item);

private:
    const Ym_FightUsingItemData* Find(int item) const;
    bool AddItemToList(int item, float seconds);
    bool AddUsingItem(int item);
    void Pay(int item); // a stocked booster
};

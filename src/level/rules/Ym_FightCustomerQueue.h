#pragma once
#include "config/kitchen/CF1.h"
#include "config/levels/CF0_6.h"
#include "engine/frame/Task.h"

#include <map>
#include <set>

class Ym_Customer;
class Ym_FightDataManager;

// Who comes during a level, and what they order: drawn once, before it starts.
class Ym_FightCustomerQueue {
public:
    std::vector<int> CustomerList;                           // looks of this kitchen
    std::deque<Ref<Ym_Customer>> m_CustomerListWaitingFight; // the next first

    explicit Ym_FightCustomerQueue(Ym_FightDataManager& level) : m_Level(level) {}
    Task<> InitCustomer();
    int RandomCustomerId() const; // a look that nobody in the kitchen wears, if there is one
    static const CF0_6* GetCustomerConfigById(int id) { return CF0_6::Helper::DataInstance().GetConfigById(id); }

private:
    struct YmFoodPoolItem {
        int foodId, count; // draws left
    };
    struct YmFoodPoolCache {
        int group = 0; // the next one to take
        std::vector<YmFoodPoolItem> foodList;
    };
    Ym_FightDataManager& m_Level;
    std::map<int, YmFoodPoolCache> m_FoodPools;
    std::set<int> m_FoodUnlock;

    void OnInitRandomCustomer();
    std::vector<CF1> NextGroup(std::size_t& fixed, std::size_t& random) const;
    int GetRandomFoodId(int poolId, int deep);
    YmFoodPoolCache& GetFoodPoolCache(int poolId);
};

#include "level/rules/Ym_FightCustomerQueue.h"

#include "config/levels/CF0_7.h"
#include "engine/core/Log.h"
#include "foundation/tables/TextAsset.h"
#include "level/rules/Ym_Customer.h"
#include "level/rules/Ym_FightDataManager.h"

static const AssetKey customerLooks("Assets/Kitchen/KitchenFight/CD/CF0_6.json");

Task<> Ym_FightCustomerQueue::InitCustomer() {
    if (CF0_6::Helper& looks = CF0_6::Helper::DataInstance(); looks.data.empty()) {
        Ref<TextAsset> text = co_await TextAsset::Load(customerLooks);
        if (text && looks.data.empty() && looks.LoadJsonFromString(text->Text(), customerLooks)) looks.CacheData();
    }
    const CF0_7* row = CF0_7::Helper::DataInstance().GetCustomerConfigById(m_Level.Id.world, m_Level.Id.kitchen);
    CustomerList = row ? row->CustomerIdList : std::vector<int>();
    if (CustomerList.empty()) Log::Error("当前餐厅没有配置顾客数据[{}-{}-{}]", m_Level.Id.kitchen, m_Level.Id.level, m_Level.Id.star);
    OnInitRandomCustomer();
}

int Ym_FightCustomerQueue::RandomCustomerId() const {
    if (CustomerList.empty()) return 0;
    std::vector<int> free = CustomerList;
    for (auto& customer : m_Level.CustomerListInFight)
        if (auto worn = std::ranges::find(free, customer->Id); worn != free.end()) free.erase(worn);
    return m_Level.Chance.Pick(free.empty() ? CustomerList : free);
}

// The fixed groups come first, each once; then the random ones in turn, shuffled. Without those the fixed ones repeat.
std::vector<CF1> Ym_FightCustomerQueue::NextGroup(std::size_t& fixed, std::size_t& random) const {
    const auto* fixedGroups = m_Level.CfgMode3;
    const auto* randomGroups = m_Level.CfgMode4;
    std::size_t fixedCount = fixedGroups ? fixedGroups->size() : 0;
    bool drawn = fixed >= fixedCount && randomGroups && !randomGroups->empty();
    std::vector<CF1> rows;
    if (drawn) {
        for (const CF1* row : (*randomGroups)[random++ % randomGroups->size()]) rows.push_back(*row);
    } else if (fixedCount) {
        for (const CF1* row : (*fixedGroups)[fixed++ % fixedCount]) rows.push_back(*row);
    }
    for (CF1& row : rows) row.p7 = std::max(1, row.p7);
    if (drawn) m_Level.Chance.Shuffle(rows);
    if (rows.empty()) Log::Error("Ym_FightDataManager.Cutomer[OnInitRandomCustomer] CfgMode3[{}] Count < 1 !!!!!", fixed);
    return rows;
}

void Ym_FightCustomerQueue::OnInitRandomCustomer() {
    const LevelId& id = m_Level.Id;
    const CF2_1& level = *m_Level.LevelCfg;
    const CF1& refresh = *m_Level.CfgMode2;
    Ym_FightConfig& tables = m_Level.Tables();
    m_CustomerListWaitingFight.clear();
    m_FoodPools.clear();
    m_FoodUnlock.clear();
    auto there = [&](int device) { return device < 1 || m_Level.GetDeviceLvById(device) > 0; };
    for (const CF4& food : tables.m_CF4_Food->data)
        if (food.s == 1 && std::ranges::all_of(food.UnlockDeviceList, there)) m_FoodUnlock.insert(food.id);
    tables.m_CF4_Food->InitRandomCustomerFood(!m_FoodUnlock.empty(), m_FoodUnlock);

    const int count = std::clamp(level.m_enum == Enum_CF2_1_m::时间模式 ? level.m1_Real : 2 * level.m1_Real, 100, 300);
    std::vector<CF1> rows;
    std::size_t fixed = 0, random = 0;
    for (int i = 1; i <= count; ++i) {
        if (rows.empty()) rows = NextGroup(fixed, random);
        if (rows.empty()) return Log::Error("无法获取顾客配置信息[{}-{}-{}]", id.kitchen, id.level, id.star);
        const CF1 row = rows.front();
        if (--rows.front().p7 < 1) rows.erase(rows.begin());

        Ref<Ym_Customer> customer(new Ym_Customer(m_Level));
        customer->Index = i;
        customer->Foods = {row.p4, row.p5, row.p6};
        customer->Speed = float(std::max(0, row.p3));
        if (i == 1) customer->TimeInUpdate = m_Level.FirstCustomerSeconds;
        else if (refresh.p4 > 0) customer->TimeInUpdate = float(refresh.p4) / 1000;
        else customer->TimeInUpdate = m_Level.Chance.Range(float(refresh.p2), float(std::max(refresh.p2, refresh.p3)));
        for (int slot = 0; row.p8 > 0 && slot < std::min(row.p9, 3); ++slot) customer->Foods[slot] = GetRandomFoodId(row.p8, 0);

        if (std::ranges::any_of(customer->Foods, [](int food) { return food > 0; })) m_CustomerListWaitingFight.push_back(customer);
        else Log::Error("[{}-{}-{}]顾客没有随机到食物", id.kitchen, id.level, id.star);
    }
}

int Ym_FightCustomerQueue::GetRandomFoodId(int poolId, int deep) {
    if (deep > 10) {
        Log::Error("GetRandomFoodId 递归深度超过10，poolId:{}，请检查配置表", poolId);
        return 0;
    }
    YmFoodPoolCache& pool = GetFoodPoolCache(poolId);
    if (pool.foodList.empty()) return 0;
    int index = m_Level.Chance.Range(0, int(pool.foodList.size()));
    int food = pool.foodList[index].foodId;
    if (--pool.foodList[index].count < 1) pool.foodList.erase(pool.foodList.begin() + index);
    if (food == 0) food = m_Level.Tables().m_CF4_Food->GetRandomCustomerFood(m_Level.Chance);
    return food >= 1 && food <= 999 ? GetRandomFoodId(food, deep + 1) : food; // a pool within the pool
}

// A pool serves its groups one after the other. Within a group it draws until all is used up.
Ym_FightCustomerQueue::YmFoodPoolCache& Ym_FightCustomerQueue::GetFoodPoolCache(int poolId) {
    YmFoodPoolCache& pool = m_FoodPools[poolId];
    const auto* groups = m_Level.Tables().m_CF1_Cfg->GetParamFood(poolId);
    if (!pool.foodList.empty() || !groups || groups->empty()) return pool;
    for (const CF1* row : (*groups)[pool.group++ % groups->size()])
        if (row->p2 <= 999 || m_FoodUnlock.contains(row->p2)) pool.foodList.push_back({row->p2, row->p3});
    return pool;
}

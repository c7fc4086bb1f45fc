#pragma once
#include "foundation/core/BigInteger.h"
#include "foundation/core/YmSingleton.h"
#include "foundation/tables/Enum_CD0_GConfig.h"
#include "foundation/tables/Table.h"

#include <map>

// A global parameter: what a new player starts with, what items cost, which kitchens activities open.
struct CD0_GConfig {
    int id = 0;
    Enum_CD0_GConfig_k k_enum{};
    std::string p1, p2, p3, p4, p5, p6, p7, p8;
    void Describe(Fields& f);

    // As numbers; 0 where the text is none.
    int p1_vint = 0, p2_vint = 0, p3_vint = 0, p4_vint = 0, p5_vint = 0, p6_vint = 0, p7_vint = 0, p8_vint = 0;
    float p1_vfloat = 0, p2_vfloat = 0, p3_vfloat = 0, p4_vfloat = 0, p5_vfloat = 0, p6_vfloat = 0, p7_vfloat = 0, p8_vfloat = 0;
    BigInteger p1_BigInteger, p2_BigInteger, p3_BigInteger, p4_BigInteger, p5_BigInteger, p6_BigInteger, p7_BigInteger, p8_BigInteger;
    void Derive();
};

// An item of the catalogue.
struct CD0_Item {
    Enum_CD0_GConfig_data id{};
    int id_name = 0, id_detail = 0; // texts

    int Count() const; // how many the player has
};

// Finds the parameters. Filled once at start.
class CD0_GConfig_Helper : public YmSingleton<CD0_GConfig_Helper> {
public:
    using Rows = std::vector<const CD0_GConfig*>;

    std::vector<CD0_Item> m_CachedGConfigs_ItemKeyList; // the catalogue

    void CacheGConfig(const std::vector<CD0_GConfig>& rows);

    // The row of a key that has one row; none for the lists below.
    const CD0_GConfig* GetCD0_GConfigByK(Enum_CD0_GConfig_k key) const { return FindRow(m_CachedGConfigs, key); }
    int GetCfgP1ValueByK(Enum_CD0_GConfig_k key) const; // 0 without a row

    // p2 is the state, the count, the price of one (p3: of three), the kitchen that unlocks it (p3: the level).
    const CD0_GConfig* GetCD0_GConfigItemState(Enum_CD0_GConfig_data item) const { return OfItem(Enum_CD0_GConfig_k::S_道具状态, item); }
    const CD0_GConfig* GetCD0_GConfigItemCount(Enum_CD0_GConfig_data item) const { return OfItem(Enum_CD0_GConfig_k::S_道具数量, item); }
    const CD0_GConfig* GetCD0_GConfigItemPrice(Enum_CD0_GConfig_data item) const { return OfItem(Enum_CD0_GConfig_k::道具价格, item); }
    const CD0_GConfig* GetCD0_GConfigItemUnlockInfo(Enum_CD0_GConfig_data item) const {
        return OfItem(Enum_CD0_GConfig_k::道具解锁关卡, item);
    }
    std::vector<CD0_Item> GetUserOwendPropsList() const; // without the unlimited ones

    // The kitchens that activities open.
    const Rows& GetConfigGameYachtList() const { return List(Enum_CD0_GConfig_k::当前开放的游艇活动餐厅_ID); }
    const Rows& GetConfigLittleDiningList() const { return List(Enum_CD0_GConfig_k::当前开放的迷你餐车餐厅_世界ID1_餐厅ID2); }
    const Rows& GetConfigSeasonList() const { return List(Enum_CD0_GConfig_k::当前开放的季节活动餐厅_世界ID1_餐厅ID2); }
    const Rows& GetConfigEndlessChallengeList() const { return List(Enum_CD0_GConfig_k::当前开放的无尽挑战活动餐厅_世界ID1_餐厅ID2); }
    bool IsSessonEnable(int kitchen) const;

    const Rows& GetCD0_GConfig_WorldList() const { return List(Enum_CD0_GConfig_k::世界关卡配置); }
    const CD0_GConfig* GetCD0_GConfig_LevelByWorldId(int world) const { return WithP1(Enum_CD0_GConfig_k::世界关卡配置, world); }
    int Get_NewWorldId() const;

    void ClearData(); // what unlocks an item, the activities' kitchens and the remote keys stay

private:
    std::map<Enum_CD0_GConfig_k, const CD0_GConfig*> m_CachedGConfigs;
    std::map<Enum_CD0_GConfig_k, Rows> m_Lists;

    const Rows& List(Enum_CD0_GConfig_k key) const;
    const CD0_GConfig* WithP1(Enum_CD0_GConfig_k key, int p1) const;
    const CD0_GConfig* OfItem(Enum_CD0_GConfig_k key, Enum_CD0_GConfig_data item) const { return WithP1(key, int(item)); }
};

#pragma once
#include "foundation/tables/Table.h"

#include <map>

// What ends the day.
#define CF2_1_MODES(X) \
    X(顾客模式, 100001) /* a number of customers */ \
    X(时间模式, 100002) /* a time */
NAMED_ENUM(Enum_CF2_1_m, CF2_1_MODES)

// What has to be earned.
#define CF2_1_TARGETS(X) \
    X(获得一定金币, 100101) /* coins */ \
    X(获得一定点赞, 100102) /* likes */ \
    X(上一定的菜品, 100103) /* dishes */
NAMED_ENUM(Enum_CF2_1_t, CF2_1_TARGETS)

// Whether upgrades are recommended.
#define CF2_1_TIPS(X) \
    X(无, 0)   /* none */ \
    X(提示, 1) /* show the tip */
NAMED_ENUM(Enum_CF2_1_up, CF2_1_TIPS)

// What loses the level.
#define CF2_1_LOSSES(X) \
    X(无, 0)             /* nothing */ \
    X(生气, 1)           /* a customer leaves angry */ \
    X(烤糊, 2)           /* a food burns */ \
    X(垃圾, 3)           /* a food is thrown away */ \
    X(生气_烤糊, 4)      /* 1 or 2 */ \
    X(生气_垃圾, 5)      /* 1 or 3 */ \
    X(烤糊_垃圾, 6)      /* 2 or 3 */ \
    X(生气_烤糊_垃圾, 7) /* 1, 2 or 3 */ \
    X(随机一个, 11)      /* one of 1 to 3, drawn */ \
    X(随机两个, 12)      /* one of 4 to 6, drawn */ \
    X(全随机, 13)        /* one of 1 to 7, drawn */
NAMED_ENUM(Enum_CF2_1_lc, CF2_1_LOSSES)

#define CF2_1_DIFFICULTIES(X) \
    X(主线关卡, 0)     /* main line */ \
    X(主线困难关卡, 1) /* main line, hard */
NAMED_ENUM(Enum_CF2_1_lt, CF2_1_DIFFICULTIES)

class Random;

// A recommended upgrade: the CF6 row, the star to reach, and the level that recommends it.
struct UpgradeTipOrderCfg {
    int Id = 0, Star = 0, Lv = 0;
};

// A level at one star grade.
struct CF2_1 {
    int id = 0;                  // CF2_2 rows name it
    int lv = 0, s = 0, tn = 0;   // level and star grade
    int h1 = 0, h1a = 0, h2 = 0; // grades of patience, burning and arrivals: CF1 rows
    int h11 = 0;                 // when the first customer comes: a CF1 row
    int h12 = 0;                 // quick serving calls the next customer at this tick; 0: it changes nothing
    int h3 = 0, h4 = 0;          // customer pools: CF1 rows
    int h21 = 0;                 // how fast customers walk: a CF1 row
    Enum_CF2_1_m m_enum{};       // what ends the day
    int m1 = 0, m2 = 0;          // customers or seconds, or a range of them
    Enum_CF2_1_t t_enum{};       // what has to be earned
    int t1 = 0, t2 = 0;          // how much, or a range
    Enum_CF2_1_up up_enum{};
    std::string up1;
    Enum_CF2_1_lc lc_enum{};
    Enum_CF2_1_lt lt_enum{};
    std::string u1;
    void Describe(Fields& f);
    bool IsHard() const { return lt_enum == Enum_CF2_1_lt::主线困难关卡; }

    std::vector<int> UnlockDeviceList;                // u1
    std::vector<UpgradeTipOrderCfg> UpgradeOrderList; // up1
    void Derive();

    // What is in force. Levels read these, since activities draw new values before each start.
    Enum_CF2_1_lc lc_enum_Real{};
    int m1_Real = 0, t1_Real = 0;
    void Init(Random& random);

    class Helper;
};

class CF2_1::Helper : public Table<CF2_1> {
public:
    std::vector<UpgradeTipOrderCfg> m_UpgradeTipOrderCfgList; // of all rows

    CF2_1* GetLevelCfg(int lv, int star) const { return FindRow(m_Cfg, {lv, star}); }
    int GetDeviceUnlockLv(int device) const; // 0 when no level unlocks it
    void CacheData();

private:
    std::map<std::pair<int, int>, CF2_1*> m_Cfg; // level and star grade
    std::map<int, int> m_DeviceUnlockConfig;
};

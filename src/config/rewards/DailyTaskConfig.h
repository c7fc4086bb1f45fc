#pragma once
#include "foundation/core/Lists.h"
#include "foundation/tables/Table.h"

#define DAILY_TASKS(X) \
    X(完成任意关卡次数, 101)   /* levels completed */ \
    X(首次挑战胜利关卡数, 102) /* levels won at the first try */ \
    X(服务顾客数量, 103)       /* customers served */ \
    X(制作菜品数量, 104)       /* dishes made */ \
    X(获得点赞数量, 105)       /* likes earned */ \
    X(获得钥匙数量, 106)       /* keys earned */ \
    X(观看激励广告数量, 107)   /* rewarded advertisements watched */ \
    X(使用超级炊具次数, 108)   /* super cookware used */ \
    X(使用自动上菜次数, 109)   /* auto serve used */ \
    X(使用立即烹饪次数, 110)   /* instant cook used */ \
    X(使用糖果道具次数, 111)   /* candy used */ \
    X(赚取金币数量, 112)       /* coins earned */ \
    X(花费金币数量, 113)       /* coins spent */ \
    X(赚取钻石数量, 114)       /* diamonds earned */ \
    X(花费钻石数量, 115)       /* diamonds spent */ \
    X(完成连击次数, 116)       /* combos */ \
    X(五连击数量, 117)         /* combos of five */ \
    X(在厨房进行升级次数, 118) /* kitchen upgrades */ \
    X(阶段奖励, 999)           /* reward of a phase */
NAMED_ENUM(Enum_DailyTaskConfig_TaskType, DAILY_TASKS)

// A daily task; those of a phase are boxes for the week's score.
struct DailyTaskConfig {
    int id = 0;
    int taskName = 0; // text
    int taget = 0;    // how often; for a phase, the week's score that it takes
    std::string props;
    int diamond = 0, coin = 0, score = 0;
    Enum_DailyTaskConfig_TaskType TaskType_enum{};
    void Describe(Fields& f) {
        f("id", &id), f("taskName", &taskName).To("text"), f("taget", &taget), f("props", &props).To("items");
        f("diamond", &diamond), f("coin", &coin), f("score", &score), f("TaskType", &TaskType_enum);
    }

    ItemList PropsDictionary; // props
    void Derive() { PropsDictionary = ItemList::Read(props, fmt::format("商品道具列表数据配置错误: product id is {}", id)); }

    bool IsRewardAvailable() const; // the week's score is high enough
    bool IsAwardObtained() const;
    void SetAwardObtained() const;
    void ResetAwardStatus() const;
};

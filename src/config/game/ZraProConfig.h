#pragma once
#include "foundation/tables/Table.h"

// Resources whose flow is reported.
#define ZRAPRO_RESOURCES(X) \
    X(钻石数量, 10001) \
    X(金币数量, 10002) \
    X(超级炊具道具数量, 10003) \
    X(双倍收入道具数量, 10004) \
    X(立即烹饪道具数量, 10005) \
    X(自动上菜道具数量, 10006) \
    X(小蛋糕道具数量, 10007) \
    X(魔法棒道具数量, 10008) \
    X(糖果道具数量, 10009) \
    X(重试机会道具数量, 10010) \
    X(加3顾客道具数量, 10011) \
    X(加30秒道具数量, 10012)
NAMED_ENUM(Enum_ZraProConfig_ResType, ZRAPRO_RESOURCES)

// Where a resource came from.
#define ZRAPRO_SOURCES(X) \
    X(内购获得, 20001) \
    X(视频广告获得, 20002) \
    X(主线关卡获得, 20003) \
    X(关卡钥匙宝箱, 20004) \
    X(解锁餐厅, 20005) \
    X(钻石兑换获得, 20006) \
    X(签到获得, 20007) \
    X(兑换码获得, 20008) \
    X(转盘获得, 20009) \
    X(新手助力活动获得, 20010) \
    X(连胜活动获得, 20011) \
    X(活动餐厅获得, 20012) \
    X(Savora金券免费获得, 20013) \
    X(Savora金券付费获得, 20014) \
    X(厨艺比拼活动获得, 20015) \
    X(每日任务获得, 20016) \
    X(急速外卖获得, 20017) \
    X(连胜谱写乐章活动获得, 20018) \
    X(闪电冲刺获得, 20019) \
    X(糖果活动获得, 20020) \
    X(夺宝活动获得, 20021) \
    X(网球大作战活动获得, 20022) \
    X(猜颜色活动获得, 20023)
NAMED_ENUM(Enum_ZraProConfig_ResSourceGet, ZRAPRO_SOURCES)

// What a resource was spent on.
#define ZRAPRO_USES(X) \
    X(升级消耗, 30001) \
    X(购买体力消耗, 30002) \
    X(购买道具消耗, 30003) \
    X(关卡消耗, 30004) \
    X(重试机会道具消耗, 30005) \
    X(重试机会购买钻石消耗, 30006) \
    X(失败加顾客或时间道具消耗, 30007) \
    X(失败加顾客或时间钻石消耗, 30008) \
    X(消耗无限道具, 30009) \
    X(消耗资源转转盘, 30010) \
    X(夺宝活动消耗, 30011)
NAMED_ENUM(Enum_ZraProConfig_ResSourceUse, ZRAPRO_USES)

// What analytics calls a resource, where it came from, or what it was spent on.
struct ZraProConfig {
    int id = 0;
    int enumValue = 0; // of one of the three lists above
    std::string param;
    void Describe(Fields& f) { f("id", &id), f("enumValue", &enumValue), f("param", &param); }
};

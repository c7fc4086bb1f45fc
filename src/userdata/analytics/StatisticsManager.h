#pragma once
#include "config/game/CD19_Statistics.h"
#include "config/game/ZraProConfig.h"
#include "foundation/core/YmSingleton.h"

#include <map>

#define STATISTICS_COUNTS(X) \
    X(付费次数, 8001) \
    X(累计观看激励性视频次数, 8002) \
    X(使用钞票购买特殊装饰物次数, 8003) \
    X(使用钻石购买体力次数, 8004) \
    X(使用钻石购买道具次数, 8005) \
    X(使用钻石立即完成升级次数, 8006) \
    X(累计使用道具次数, 8007) \
    X(累计使用钻石次数, 8008) \
    X(累计使用钻石数, 8009) \
    X(累计通关主线关卡数, 8010)
NAMED_ENUM(StatisticsCountEventType, STATISTICS_COUNTS)

// Reports the events of the statistics table to the store's services, counts what some of them are sent for, and knows
// what analytics call a resource.
class StatisticsManager final : public SingleTon<StatisticsManager> {
public:
    using Event = Enum_CD19_Statistics_event_description;
    using Parameters = std::vector<std::pair<std::string, std::string>>;

    static void Send(Event event) { Instance().SendEvent(event); }
    void SendEvent(Event event, const Parameters* parameters = nullptr);

    int GetEventCount(StatisticsCountEventType type);
    void IncreaseEventCount(StatisticsCountEventType type, int change);

    const std::string& GetZraResTypeString(Enum_ZraProConfig_ResType value) { return ZraText(int(value)); }
    const std::string& GetZraResTypeString(Enum_ZraProConfig_ResSourceGet value) { return ZraText(int(value)); }
    const std::string& GetZraResTypeString(Enum_ZraProConfig_ResSourceUse value) { return ZraText(int(value)); }

private:
    std::map<int, std::string> m_ZraTexts;
    const std::string& ZraText(int value);
};

class StatisticsTrigger final : public YmSingleton<StatisticsTrigger> {
public:
    void TriggerItemUse(int count); // items used in a level
};

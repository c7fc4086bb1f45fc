#include "economy/rewards/RewardReport.h"

#include "engine/core/Log.h"
#include "userdata/analytics/ZRAPro_SGameEvent.h"

static void Send(ZRAParam& record, const Reward& given) {
    using Type = Enum_ZraProConfig_ResType;
    record.AddResouce(Type::钻石数量, given.diamonds).AddResouce(Type::金币数量, given.coins);
    for (auto [item, count] : given.items)
        if (Type type = ZRAParam::PropResTypeFromPropId(item); type != Type{}) record.AddResouce(type, count);
        else Log::Info("错误的道具id,请检查传入的参数{}", int(item));
    ZRAPro_SGameEvent::Instance().SendEvent_ResourceGet(record);
}

void ReportReward(Enum_ZraProConfig_ResSourceGet source, const Reward& given, ZRAParam record) {
    Send(record.SetResSourcePosition(source), given);
}

void ReportReward(const std::string& source, const Reward& given, ZRAParam record) { Send(record.SetResSourcePosition(source), given); }

void ReportPrice(Enum_ZraProConfig_ResSourceUse source, const Price& paid) {
    using Type = Enum_ZraProConfig_ResType;
    ZRAParam record;
    record.SetResSourcePosition(source).AddResouce(Type::钻石数量, paid.diamonds).AddResouce(Type::金币数量, paid.coins);
    ZRAPro_SGameEvent::Instance().SendEvent_ResourceUse(record);
}

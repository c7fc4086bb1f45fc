#include "economy/rewards/RewardReport.h"

#include "engine/core/Log.h"
#include "userdata/analytics/ZRAPro_SGameEvent.h"

void ReportReward(Enum_ZraProConfig_ResSourceGet source, const Reward& given, ZRAParam record) {
    using Type = Enum_ZraProConfig_ResType;
    record.SetResSourcePosition(source);
    record.AddResouce(Type::钻石数量, given.diamonds).AddResouce(Type::金币数量, given.coins);
    for (auto [item, count] : given.items)
        if (Type type = ZRAParam::PropResTypeFromPropId(item); type != Type{}) record.AddResouce(type, count);
        else Log::Info("错误的道具id,请检查传入的参数{}", int(item));
    ZRAPro_SGameEvent::Instance().SendEvent_ResourceGet(record);
}

#pragma once
#include "economy/booking/Booking.h"
#include "economy/rewards/RewardReport.h"
#include "userdata/map/MapWorld.h"

// Books the full gift box of a stage, once, which opens the next one. Showing it is up to the caller.
inline std::optional<Receipt> OpenStageBox(MapWorld& world, MapStage& stage) {
    if (stage.IsAwardObtained()) return std::nullopt;
    const Reward box{.diamonds = stage.diamond, .coins = stage.coin, .items = stage.PropsDictionary, .world = stage.WorldId};
    auto receipt = Booking::Give("stage box", box, [&] {
        MapStage* next = world.GetNextLockedStage();
        stage.SetAwardObtained(true);
        if (next) next->Unlock();
    });
    if (receipt) ReportReward(Enum_ZraProConfig_ResSourceGet::关卡钥匙宝箱, box);
    return receipt;
}

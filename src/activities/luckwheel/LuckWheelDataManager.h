#pragma once
#include "config/rewards/WheelRewardConfig.h"
#include "economy/booking/Reward.h"
#include "foundation/core/YmSingleton.h"

// The Lucky Wheel: a free spin a day, then rising prices. Over a cycle each field comes as often as its weight says.
class LuckWheelDataManager final : public YmSingleton<LuckWheelDataManager> {
public:
    struct Spin {
        int field; // from 0
        Receipt prize;
    };

    std::vector<const WheelRewardConfig*> WheelRewardConfigs() const; // by id
    bool LuckyWheelAvailable() const;
    bool IsFreeChanceAvailable() const;
    std::int64_t GetFreeChanceCountDownTime() const; // seconds
    Price GetWheelCost() const;                      // of the next spin; after a free one prices begin anew

    // Price, draw and prize are one booking: the wheel only shows what came.
    std::optional<Spin> BuySpin();
    std::optional<Spin> SpinForVideo();
    int Draw();

private:
    std::optional<Spin> Book(const std::function<void()>& pay);
    void IncreaseWheelSuccessCount();
    void UpdateFreeObtainTime();
};

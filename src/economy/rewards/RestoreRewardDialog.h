#pragma once
#include "economy/booking/Reward.h"
#include "economy/rewards/RewardOptions.h"

// Shows purchases that were delivered while no shop was open. It looks like CommonRewardDialog, but lies over all dialogs
// and is none of them.
class RestoreRewardDialog {
public:
    static Task<> ShowReward(Receipt receipt, RewardOptions options = {});
};

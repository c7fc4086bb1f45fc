#pragma once
#include "economy/booking/Booking.h"
#include "economy/rewards/RewardDialog.h"
#include "foundation/core/Safely.h"

// How most rewards are handed over: new avatars, then the cells, which fly to the bar. Several are shown in turn.
//     if (auto receipt = Booking::Give("lucky wheel", {.diamonds = 10}, marks)) co_await CommonRewardDialog::ShowReward(*receipt);
class CommonRewardDialog final : public RewardDialog {
    DIALOG(CommonRewardDialog, "Assets/Kitchen/UI_Pub/Prefab/common_reward_dialog.prefab")
public:
    static Task<> ShowReward(const Receipt& receipt, RewardOptions options = {}) { // what was booked; ends when it is gone
        return Detached(Show<CommonRewardDialog>(receipt, std::move(options)));
    }

    bool OnEscapePressed() override { return true; }
};

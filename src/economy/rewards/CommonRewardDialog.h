#pragma once
#include "economy/booking/Booking.h"
#include "economy/rewards/RewardDialog.h"

// How most rewards are handed over: new avatars, then the cells, which fly to the bar. Several are shown in turn.
//     CommonRewardDialog::ShowReward("lucky wheel", {.diamonds = 10}, {.complete = spinAgain}, [&] { SetSpun(); });
class CommonRewardDialog final : public RewardDialog {
    DIALOG(CommonRewardDialog, "Assets/Kitchen/UI_Pub/Prefab/common_reward_dialog.prefab")
public:
    // Books now, then shows.
    static std::optional<Receipt> ShowReward(std::string reason, const Reward& reward, RewardOptions options = {},
                                             const Booking::Marks& marks = {});
    // What the caller has booked.
    static void ShowRewardAnimation(const Receipt& receipt, RewardOptions options = {}) {
        Show<CommonRewardDialog>(receipt, std::move(options)).Forget();
    }

    bool OnEscapePressed() override { return true; }
};

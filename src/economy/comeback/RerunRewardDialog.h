#pragma once
#include "economy/rewards/RewardDialog.h"

// Greets a player who was away for three days or more.
class RerunRewardDialog final : public RewardDialog {
    DIALOG(RerunRewardDialog, "Assets/Kitchen/UI_Pub/Prefab/ReturnReward.prefab")
public:
    static Task<> Show();         // books and shows the gift, if one is due
    static void OnExit();         // by itself, when the game pauses or quits
    static void UpdateExitTime(); // the next absence counts from now
    static Reward GiftFor(double hoursAway);

private:
    static Reward DueGift(); // none while the server's time is unknown
};

#pragma once
#include "economy/rewards/RewardDialog.h"

// Thanks the player, once, for having installed the version that the game asked for.
class YmNewVersionRewardDialog final : public RewardDialog {
    DIALOG(YmNewVersionRewardDialog, "Assets/Kitchen/UI_Pub/Prefab/popup_NewVersionReward.prefab")
public:
    static Task<> Show(); // books and shows the gift, if one is due
};

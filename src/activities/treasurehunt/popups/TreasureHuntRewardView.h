#pragma once
#include "activities/treasurehunt/HuntRun.h"
#include "activities/treasurehunt/popups/HuntPrizeDialog.h"

// All prizes of a run. They fly to the bar; where there are gift bags, those are opened instead.
class TreasureHuntRewardView final : public HuntPrizeDialog {
    DIALOG(TreasureHuntRewardView, "Assets/Kitchen/Act_TreasureHunt/Prefab/treasure_reward_view.prefab")
public:
    static Task<> ShowReward(HuntRun::Payout payout, Subscription oldBalances); // ends after the last bag

private:
    Child<Node> m_Scenery{this, "Bg/scenery"};

    Task<bool> Run(HuntPrizes prizes, bool flies); // false: it was swept away
};

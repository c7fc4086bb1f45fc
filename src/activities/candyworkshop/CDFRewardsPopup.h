#pragma once
#include "activities/candyworkshop/CDFProgress.h"
#include "activities/frame/EventPage.h"
#include "activities/frame/rewards/RewardTrack.h"

// All steps of the Candy Workshop. It pays nothing: the icon does.
class CDFRewardsPopup final : public EventPage {
    DIALOG(CDFRewardsPopup, "Assets/Kitchen/Act_CDF/map/Prefab/CDF_Reward.prefab")

    Child<CDFProgress> _progress{this, "Bg/bar"};
    Child<RewardTrack> m_Track{this, "Bg/track"};
    Tap _btnStart{this, "Bg/btn_start", &CDFRewardsPopup::OpenActivityLevelPopup};

    EventRules::Sheet Rules() const override;
    void OnDataAssigned() override;
    void OnInputMask() override;

public:
    static Task<> Show(PopupDataConfig& row); // ends when it is closed
    void OnConfig() override;
};

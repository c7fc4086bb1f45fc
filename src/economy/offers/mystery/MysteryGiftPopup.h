#pragma once
#include "economy/calendar/PopupBase.h"
#include "engine/motion/Animator.h"

// A box that wobbles until a video is watched, and then bursts.
class MysteryGiftPopup final : public PopupBase {
    DIALOG(MysteryGiftPopup, "Assets/Kitchen/UI_Pub/Prefab/PeripheryPopup/MysteryGift.prefab")
    Child<Animator> animator{this, ""};
    Child<Node> m_VideoButton{this, "Bg/btn_video"};
    Tap m_OnVideo{this, "Bg/btn_video", &MysteryGiftPopup::OnAdsBtnClicked};

    void OnConfig() override;
    void OnStart() override;
    void OnAnimationIn() override;

    void OnAdsBtnClicked();
    void OnAdsRewarded();
    Task<> Burst(Receipt receipt);
};

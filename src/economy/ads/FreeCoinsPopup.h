#pragma once
#include "engine/text/Text.h"
#include "ui/dialogs/YmUIDialog.h"

// Coins of the world on screen for a video.
class FreeCoinsPopup final : public YmUIDialog {
    DIALOG(FreeCoinsPopup, "Assets/Kitchen/UI_Pub/Prefab/PeripheryPopup/FreeCoins.prefab")
public:
    static bool CanShowFreeCoinIcon();
    static Task<> Show() { return ShowIf(CanShowFreeCoinIcon()); }
    static Task<> ShowFromUpdatePage() { return ShowIf(IsReached()); }

    void Init(Node* node) override;
    void OnShow() override;

private:
    Child<Text> m_text{this, "Bg/text"}, m_Amount{this, "Bg/amount"};
    Tap m_OnPlay{this, "Bg/btn_video", &FreeCoinsPopup::OnBtn_Play};
    Tap m_OnClose{this, "Bg/btn_close", &FreeCoinsPopup::OnCloseBtnClicked};

    static bool IsReached();
    static Task<> ShowIf(bool due);
    void OnBtn_Play();
    void OnAdsRewarded();
};

#pragma once
#include "engine/text/Text.h"
#include "ui/dialogs/YmUIDialog.h"

// Coins of the world on screen for a video. The callback comes whether it showed or not.
class FreeCoinsPopup final : public YmUIDialog {
    DIALOG(FreeCoinsPopup, "Assets/Kitchen/UI_Pub/Prefab/PeripheryPopup/FreeCoins.prefab")
public:
    using Done = std::function<void()>;

    static bool CanShowFreeCoinIcon();
    static Task<> Show(Done completeCallback = {}) { return ShowIf(CanShowFreeCoinIcon(), std::move(completeCallback)); }
    static Task<> ShowFromUpdatePage(Done completeCallback = {}) { return ShowIf(IsReached(), std::move(completeCallback)); }

    void Init(Node* node) override;
    void OnShow() override;

private:
    Child<Text> m_text{this, "Bg/text"}, m_Amount{this, "Bg/amount"};
    Tap m_OnPlay{this, "Bg/btn_video", &FreeCoinsPopup::OnBtn_Play};
    Tap m_OnClose{this, "Bg/btn_close", &FreeCoinsPopup::OnCloseBtnClicked};

    static bool IsReached();
    static Task<> ShowIf(bool due, Done complete);
    void OnBtn_Play();
    void OnAdsRewarded();
};

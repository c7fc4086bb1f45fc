#pragma once
#include "ui/dialogs/YmUIDialog.h"

// Behind the bar's coins: they are earned by cooking.
class MoreCoinDialog final : public YmUIDialog {
    DIALOG(MoreCoinDialog, "Assets/Kitchen/UI_Pub/Prefab/popup_moreCoins.prefab")
public:
    static void Show();

    void OnShow() override;

private:
    Child<Node> m_Play{this, "Bg/below/btn_play"};
    Tap m_OnPlay{this, "Bg/below/btn_play", &MoreCoinDialog::OnPlayBtnClicked};
    Tap m_OnClose{this, "Bg/btn_close", &MoreCoinDialog::OnCloseAndOffer};

    void OnPlayBtnClicked();
    void OnCloseAndOffer();
};

#pragma once
#include "ui/dialogs/YmUIDialog.h"

// "Do you like it?" leads to the store's page, or to the help desk.
class RateUsPopup final : public YmUIDialog {
    DIALOG(RateUsPopup, "Assets/Kitchen/UI_Pub/Prefab/evaluate/popup_5star.prefab")
public:
    int m_KitchenId = 0;

    static Task<> Show(int kitchenId);

    void Init(Node* node) override;
    void OnShowed() override;

private:
    Tap m_OnConfirm{this, "Bg/btn_confirm", &RateUsPopup::OnConfirmBtnClicked};
    Tap m_OnRefuse{this, "Bg/btn_refuse", &RateUsPopup::OnRefuseBtnClicked};
    Tap m_OnClose{this, "Bg/btn_close", &RateUsPopup::OnCloseBtnClicked};

    void OnConfirmBtnClicked();
    void OnRefuseBtnClicked();
};

/*
 * A popup with two answers and a plain way out. Show hands it the kitchen's id, OnShowed records
 * that this kitchen has asked, and either answer opens its page and then closes the popup.
 */
#pragma once
#include "app/rating/RateUsManager.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "ui/dialogs/BareDialog.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "userdata/support/YmAIHelper.h"

// "Do you like it?" leads to the store's page, or to the help desk.
class RateUsPopup final : public BareDialog {
    DIALOG(RateUsPopup, "Assets/Kitchen/UI_Pub/Prefab/evaluate/popup_5star.prefab")
public:
    // The kitchen that the request belongs to; it has to be set before OnShowed, which writes the
    // mark under this id.
    int m_KitchenId = 0;

    static Task<> Show(int kitchenId) {
        co_await YmUIDialogManager::ShowDialog<RateUsPopup>([kitchenId](RateUsPopup& popup) { popup.m_KitchenId = kitchenId; });
    }

    void OnShowed() override {
        YmUIDialog::OnShowed();
        RateUsManager::Instance().SetRateDialogDisplayed(m_KitchenId);
    }

private:
    Tap m_OnConfirm{this, "Bg/btn_confirm", &RateUsPopup::OnConfirmBtnClicked};
    Tap m_OnRefuse{this, "Bg/btn_refuse", &RateUsPopup::OnRefuseBtnClicked};
    // Closes without opening either page.
    Tap m_OnClose{this, "Bg/btn_close", &RateUsPopup::OnCloseBtnClicked};

    void OnConfirmBtnClicked() {
        YmBaseSDKManager::Instance().gotoMarket();
        OnClose();
    }
    void OnRefuseBtnClicked() {
        YmAIHelper::Instance().ShowFaqSections("E001");
        OnClose();
    }
};

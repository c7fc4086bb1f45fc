/*
 * Takes the kitchen's id into the popup, marks that kitchen once the popup is on screen, and sends
 * the answer on to the market or the help sections.
 */
#include "app/rating/RateUsPopup.h"

#include "app/rating/RateUsManager.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "userdata/support/YmAIHelper.h"

Task<> RateUsPopup::Show(int kitchenId) {
    co_await YmUIDialogManager::ShowDialog<RateUsPopup>([kitchenId](RateUsPopup& popup) { popup.m_KitchenId = kitchenId; });
}

void RateUsPopup::Init(Node* node) {
    YmUIDialog::Init(node);
    BalanceBar::ShowNothing();
}

void RateUsPopup::OnShowed() {
    YmUIDialog::OnShowed();
    // Marked on showing, not on an answer, so closing the popup counts as asked too.
    RateUsManager::Instance().SetRateDialogDisplayed(m_KitchenId);
}

void RateUsPopup::OnConfirmBtnClicked() {
    YmBaseSDKManager::Instance().gotoMarket();
    OnClose();
}

void RateUsPopup::OnRefuseBtnClicked() {
    YmAIHelper::Instance().ShowFaqSections("E001");
    OnClose();
}

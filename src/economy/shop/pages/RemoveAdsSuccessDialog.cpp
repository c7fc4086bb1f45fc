#include "economy/shop/pages/RemoveAdsSuccessDialog.h"

#include "economy/bar/CurrencyBar.h"
#include "economy/calendar/PopupBase.h"

void RemoveAdsSuccessDialog::Show(std::function<void()> complete) {
    Go([=]() -> Task<> {
        co_await PopupBase::Through(co_await YmUIDialogManager::ShowDialog<RemoveAdsSuccessDialog>());
        if (complete) complete();
    }).Forget();
}

void RemoveAdsSuccessDialog::OnShow() {
    YmUIDialog::OnShow();
    if (auto* bar = CurrencyBar::Instance()) bar->Hide();
}

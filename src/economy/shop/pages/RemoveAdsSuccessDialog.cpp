#include "economy/shop/pages/RemoveAdsSuccessDialog.h"

#include "economy/bar/CurrencyBar.h"

void RemoveAdsSuccessDialog::OnShow() {
    YmUIDialog::OnShow();
    if (auto* bar = CurrencyBar::Instance()) bar->Hide();
}

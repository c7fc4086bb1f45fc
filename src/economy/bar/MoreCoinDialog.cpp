#include "economy/bar/MoreCoinDialog.h"

#include "economy/bar/CurrencyBar.h"
#include "economy/services/Adverts.h"
#include "economy/services/PlayNext.h"
#include "ui/dialogs/YmUIDialogManager.h"

void MoreCoinDialog::Show() { YmUIDialogManager::ShowDialog<MoreCoinDialog>().Forget(); }

void MoreCoinDialog::OnShow() {
    YmUIDialog::OnShow();
    if (auto* bar = CurrencyBar::Instance()) bar->Show(CurrencyType::COIN, false, CurrencyBar::Right);
    m_Play->SetActive(Service<PlayNext>::Get());
}

void MoreCoinDialog::OnPlayBtnClicked() {
    m_PreCurrency = {CurrencyType::ALL, CurrencyBar::Middle};
    OptionsClose = YmUIDialogOptionsClose::关闭时关闭所有弹窗;
    OnClose();
    if (auto* scene = Service<PlayNext>::Get()) scene->GoToNextLevel(ClassName);
}

void MoreCoinDialog::OnCloseAndOffer() {
    OnClose([] {
        if (auto* adverts = Service<Adverts>::Get()) adverts->OfferFreeCoins().Forget();
    });
}

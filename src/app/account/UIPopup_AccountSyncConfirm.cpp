#include "app/account/UIPopup_AccountSyncConfirm.h"

#include "ui/dialogs/YmUIDialogManager.h"
#include "ui/words/TextId.h"

static const TextId CloudIsLost{9609520}, PhoneIsLost{9609521};

void UIPopup_AccountSyncConfirm::Show(CloudCopy::Where side, YmRemoteStorage::Summary accdata, std::function<void()> confirmCallback) {
    YmUIDialogManager::ShowDialog<UIPopup_AccountSyncConfirm>([=](UIPopup_AccountSyncConfirm& popup) {
        popup.m_Side = side;
        popup.m_AccountData = accdata;
        popup.m_OnConfirmCallback = confirmCallback;
    }).Forget();
}

void UIPopup_AccountSyncConfirm::OnConfig() {
    YmUIDialog::OnConfig();
    OptionsShow = YmUIDialogOptionsShow::默认显示;
}

void UIPopup_AccountSyncConfirm::OnShow() {
    YmUIDialog::OnShow();
    BalanceBar::ShowNothing();
    m_Card->Show(m_AccountData, m_Side);
    m_Warning->OnSetLanCfgId(m_Side == CloudCopy::Where::Local ? CloudIsLost : PhoneIsLost);
}

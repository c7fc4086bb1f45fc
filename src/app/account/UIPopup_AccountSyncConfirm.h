#pragma once
#include "app/account/SaveCard.h"
#include "ui/dialogs/BareDialog.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "ui/words/TextId.h"
#include "ui/words/YmUILangText.h"

// Shows the chosen save once more, and says that the other one will be lost.
class UIPopup_AccountSyncConfirm final : public BareDialog {
    DIALOG(UIPopup_AccountSyncConfirm, "Assets/Kitchen/UI_Pub/Prefab/setting/popup_confirmaccountSync.prefab")
public:
    static void Show(CloudCopy::Where side, YmRemoteStorage::Summary accdata, std::function<void()> confirmCallback) {
        YmUIDialogManager::ShowDialog<UIPopup_AccountSyncConfirm>([=](UIPopup_AccountSyncConfirm& popup) {
            popup.m_Side = side;
            popup.m_AccountData = accdata;
            popup.m_OnConfirmCallback = confirmCallback;
        }).Forget();
    }

    void OnConfig() override {
        BareDialog::OnConfig();
        OptionsShow = YmUIDialogOptionsShow::默认显示;
    }

    void OnShow() override {
        BareDialog::OnShow();
        m_Card->Show(m_AccountData, m_Side);
        m_Warning->OnSetLanCfgId(m_Side == CloudCopy::Where::Local ? CloudIsLost : PhoneIsLost);
    }

private:
    static inline const TextId CloudIsLost{9609520}, PhoneIsLost{9609521};

    CloudCopy::Where m_Side{};
    YmRemoteStorage::Summary m_AccountData;
    std::function<void()> m_OnConfirmCallback;

    Child<SaveCard> m_Card{this, "Bg/chosen"};
    Child<YmUILangText> m_Warning{this, "Bg/warning"};
    Tap m_OnBack{this, "Bg/btn_back", &UIPopup_AccountSyncConfirm::OnCloseBtnClicked};
    Tap m_OnConfirm{this, "Bg/btn_keep", &UIPopup_AccountSyncConfirm::OnConfirm};

    void OnConfirm() { OnClose(m_OnConfirmCallback); }
};

#pragma once
#include "app/account/SaveCard.h"
#include "ui/dialogs/YmUIDialog.h"

// Shows the chosen save once more, and says that the other one will be lost.
class UIPopup_AccountSyncConfirm final : public YmUIDialog {
    DIALOG(UIPopup_AccountSyncConfirm, "Assets/Kitchen/UI_Pub/Prefab/setting/popup_confirmaccountSync.prefab")
public:
    static void Show(CloudCopy::Where side, YmRemoteStorage::Summary accdata, std::function<void()> confirmCallback);

    void OnConfig() override;
    void OnShow() override;

private:
    CloudCopy::Where m_Side{};
    YmRemoteStorage::Summary m_AccountData;
    std::function<void()> m_OnConfirmCallback;

    Child<SaveCard> m_Card{this, "Bg/chosen"};
    Child<YmUILangText> m_Warning{this, "Bg/warning"};
    Tap m_OnBack{this, "Bg/btn_back", &UIPopup_AccountSyncConfirm::OnCloseBtnClicked};
    Tap m_OnConfirm{this, "Bg/btn_keep", &UIPopup_AccountSyncConfirm::OnConfirm};

    void OnConfirm() { OnClose(m_OnConfirmCallback); }
};

#pragma once
#include "app/account/Patiently.h"
#include "app/account/UIPopup_AccountSync.h"
#include "app/account/YmAccount.h"
#include "ui/dialogs/BareDialog.h"
#include "ui/messages/MessageTips.h"
#include "ui/words/TextId.h"

// Offers the two ways of signing in.
class UIPopup_Connect final : public BareDialog {
    DIALOG(UIPopup_Connect, "Assets/Kitchen/UI_Pub/Prefab/setting/popup_connect.prefab")
public:
    using Done = std::function<void()>;

    static void Show(Done connected, Done synced) { // once it has closed; once the player has chosen between two saves
        YmUIDialogManager::ShowDialog<UIPopup_Connect>([=](UIPopup_Connect& popup) {
            popup.m_ConnectSuccessCallback = connected;
            popup.m_SyncSuccessCallback = synced;
        }).Forget();
    }

private:
    static inline const TextId Connecting{9200025}, Notice{9100053}, Close{9100004}, FacebookFailed{9200031}, AppleFailed{9200030},
        NoCloud{9609514};

    Done m_ConnectSuccessCallback, m_SyncSuccessCallback;
    bool m_Bound = false;

    Tap m_OnFacebook{this, "Bg/content/btn_fb", &UIPopup_Connect::OnFacebookLogin};
    Tap m_OnApple{this, "Bg/content/btn_apple", &UIPopup_Connect::OnAppleLogin};
    Tap m_OnClose{this, "Bg/btn_close", &UIPopup_Connect::OnCloseBtnClicked};

    Task<> OnFacebookLogin() { return SignIn(YmAccount::Network::Facebook); }
    Task<> OnAppleLogin() { return SignIn(YmAccount::Network::Apple); }

    Task<> SignIn(YmAccount::Network network) {
        const YmAccount::Sync sync = co_await Patiently(Connecting, Connect(network));
        if (!m_Bound) {
            MessageTips::ShowMessage(Notice, network == YmAccount::Network::Apple ? AppleFailed : FacebookFailed, Close, 0);
            co_return;
        }

        if (Alive()) OnClose(std::exchange(m_ConnectSuccessCallback, nullptr));
        UIPopup_AccountSync::Settle(sync, m_SyncSuccessCallback);
        if (sync.state == YmAccount::Sync::Failed) MessageTips::ShowMessage(Notice, NoCloud, Close, 0);
    }

    Task<YmAccount::Sync> Connect(YmAccount::Network network) {
        m_Bound = co_await YmAccount::Instance().Login(network);
        co_return m_Bound ? co_await YmAccount::Instance().CheckStorageSync() : YmAccount::Sync();
    }
};

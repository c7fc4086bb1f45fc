#pragma once
#include "app/account/YmAccount.h"
#include "ui/dialogs/BareDialog.h"

// Offers the two ways of signing in.
class UIPopup_Connect final : public BareDialog {
    DIALOG(UIPopup_Connect, "Assets/Kitchen/UI_Pub/Prefab/setting/popup_connect.prefab")
public:
    using Done = std::function<void()>;
    static void Show(Done connected, Done synced); // once it has closed; once the player has chosen between two saves

private:
    Done m_ConnectSuccessCallback, m_SyncSuccessCallback;
    bool m_Bound = false;

    Tap m_OnFacebook{this, "Bg/content/btn_fb", &UIPopup_Connect::OnFacebookLogin};
    Tap m_OnApple{this, "Bg/content/btn_apple", &UIPopup_Connect::OnAppleLogin};
    Tap m_OnClose{this, "Bg/btn_close", &UIPopup_Connect::OnCloseBtnClicked};

    Task<> OnFacebookLogin() { return SignIn(YmAccount::Network::Facebook); }
    Task<> OnAppleLogin() { return SignIn(YmAccount::Network::Apple); }
    Task<> SignIn(YmAccount::Network network);
    Task<YmAccount::Sync> Connect(YmAccount::Network network);
};

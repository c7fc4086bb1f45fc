#pragma once
#include "ui/dialogs/YmUIDialog.h"
#include "ui/words/YmUILangText.h"

// The notices that the law asks for. However one is closed, the check raises it again within five seconds while its cause lasts.
class AuthenticationNocticePopup final : public YmUIDialog {
    DIALOG(AuthenticationNocticePopup, "Assets/Kitchen/UI_Pub/Prefab/Authentication/popup_tips.prefab")
public:
    static constexpr int Minor = 1, MustVerify = 12, MinorInTime = 13; // those that the game raises
    static void ShowNotice(int id);

    void OnShow() override;

private:
    int _txtContentId = 0;

    Child<YmUILangText> _contentText{this, "Bg/notice"};
    Child<Node> _btnConfirm{this, "Bg/btn_ok"}, authenticationNode{this, "Bg/btn_verify"};
    Tap m_OnConfirm{this, "Bg/btn_ok", &AuthenticationNocticePopup::OnConfirmBtnClicked};
    Tap m_OnVerify{this, "Bg/btn_verify", &AuthenticationNocticePopup::OnAuthenticationBtnClicked};
    Tap m_OnClose{this, "Bg/btn_close", &AuthenticationNocticePopup::OnCloseBtnClicked};

    void OnConfirmBtnClicked();
    void OnAuthenticationBtnClicked();
};

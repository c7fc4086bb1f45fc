#pragma once
#include "engine/text/TextBox.h"
#include "ui/dialogs/YmUIDialog.h"

// Asks for the player's legal name and identity number.
class AuthenticationPopup final : public YmUIDialog {
    DIALOG(AuthenticationPopup, "Assets/Kitchen/UI_Pub/Prefab/Authentication/popup_RealName.prefab")
public:
    static void ShowAuthentication();

    void OnShow() override;

private:
    Child<TextBox> inputName{this, "Bg/input_name"}, inputId{this, "Bg/input_id"};
    Tap m_OnConfirm{this, "Bg/btn_submit", &AuthenticationPopup::OnConfirm};
    Tap m_OnClose{this, "Bg/btn_close", &AuthenticationPopup::OnCloseBtnClicked};

    Task<> OnConfirm();
};

#pragma once
#include "engine/text/TextBox.h"
#include "ui/dialogs/YmUIDialog.h"

// Takes a gift code, and stays open for the next one.
class YmCDKeyDialog final : public YmUIDialog {
    DIALOG(YmCDKeyDialog, "Assets/Kitchen/UI_Pub/Prefab/setting/popup_code.prefab")
public:
    static void Show();

    void OnShow() override;

private:
    Child<TextBox> _inputText{this, "Bg/input"};
    Tap m_OnConfirm{this, "Bg/btn_confirm", &YmCDKeyDialog::OnConfirmBtnClicked};
    Tap m_OnClose{this, "Bg/btn_close", &YmCDKeyDialog::OnCloseBtnClicked};

    void OnConfirmBtnClicked();
};

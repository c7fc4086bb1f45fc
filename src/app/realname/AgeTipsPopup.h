/*
 * Declares the age notice as a dialog that one static call opens and either of two buttons closes.
 */
#pragma once
#include "ui/dialogs/YmUIDialog.h"

// For which age the game is.
class AgeTipsPopup final : public YmUIDialog {
    DIALOG(AgeTipsPopup, "Assets/Kitchen/UI_Pub/Prefab/Authentication/popup_age_tips.prefab")
public:
    static void ShowAgeTips();

    void OnConfig() override;
    void OnShow() override;

private:
    Tap m_OnClose{this, {"Bg/btn_ok", "Bg/btn_close"}, &AgeTipsPopup::OnCloseBtnClicked};
};

#pragma once
#include "engine/text/TextBox.h"
#include "ui/dialogs/YmUIDialog.h"
#include "ui/words/YmUILangText.h"

// Erases all that the player has, in the cloud and then on this phone, and ends the game. A typed word guards it.
class UIPopup_EraseData final : public YmUIDialog {
    DIALOG(UIPopup_EraseData, "Assets/Kitchen/UI_Pub/Prefab/setting/popup_EraseData.prefab")
public:
    void OnShow() override;

private:
    Child<TextBox> _inputField{this, "Bg/input"};
    Child<YmUILangText> m_Ask{this, "Bg/ask"};
    Tap m_OnConfirm{this, "Bg/btn_erase", &UIPopup_EraseData::OnConfirmClicked};
    Tap m_OnClose{this, "Bg/btn_close", &UIPopup_EraseData::OnCloseBtnClicked};

    Task<> OnConfirmClicked();
    static bool EraseThisPhone();
};

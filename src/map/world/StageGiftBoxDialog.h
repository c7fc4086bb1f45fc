#pragma once
#include "engine/text/Text.h"
#include "ui/dialogs/YmUIDialog.h"

// Tells how many keys a gift box still needs, and leads to the next level.
class StageGiftBoxDialog final : public YmUIDialog {
    DIALOG(StageGiftBoxDialog, "Assets/Kitchen/UI_Pub/Prefab/stage_lock_popup.prefab")
public:
    static void Show(int currentKeyCount, int targetKeyCount);
    void OnShow() override;

private:
    int _iCurrenntCount = 0, _iTargetCount = 0;
    Child<Text> _keyText{this, "Bg/btn_gather/txt_number"};
    Tap m_OnGather{this, "Bg/btn_gather", &StageGiftBoxDialog::OnGather};
    Tap m_OnClose{this, "Bg/btn_close", &StageGiftBoxDialog::OnCloseBtnClicked};

    void OnGather();
};

#pragma once
#include "ui/dialogs/YmUIDialog.h"

// Says that a level with three stars is played again only while it is pink, and leads to the pink one.
class FindPinkLevelDialog final : public YmUIDialog {
    DIALOG(FindPinkLevelDialog, "Assets/Kitchen/UI_Pub/Prefab/find_pinklevel_popup.prefab")
public:
    static void Show();
    void OnShow() override;

private:
    Tap m_OnFind{this, "Bg/btn_find", &FindPinkLevelDialog::OnFind};
    Tap m_OnClose{this, "Bg/btn_close", &FindPinkLevelDialog::OnCloseBtnClicked};

    void OnFind();
};

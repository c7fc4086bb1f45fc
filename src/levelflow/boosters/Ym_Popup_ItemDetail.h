#pragma once
#include "ui/dialogs/BareDialog.h"
#include "ui/dialogs/YmUIDialogManager.h"

// Tells what the four boosters do.
class Ym_Popup_ItemDetail final : public BareDialog {
    DIALOG(Ym_Popup_ItemDetail, "Assets/Kitchen/KitchenFight/UI/Prefab/popup_boostsDescri.prefab")
public:
    static Task<Ref<Ym_Popup_ItemDetail>> Show() { return YmUIDialogManager::ShowDialog<Ym_Popup_ItemDetail>(); }

    void OnStart() override { OptionsCloseAni = YmUIDialogOptionsAni::默认动画; }

private:
    Tap m_OnClose{this, "Bg/btn_close", &Ym_Popup_ItemDetail::OnCloseBtnClicked, {.quick = true}};
};

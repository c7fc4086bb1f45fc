#pragma once
#include "map/dialogs/KeysDialog.h"

// At the end of a world's road: the keys that the boat to the next one asks for.
class WorldUnlockDialog final : public KeysDialog {
    DIALOG(WorldUnlockDialog, "Assets/Kitchen/UI_Pub/Prefab/world_lock_popup.prefab")
public:
    static Task<> Show(); // until it has closed

    void OnStart() override;

private:
    Child<Node> _btnEnter{this, "Bg/btn_unlock"};
    Tap m_OnPlay{this, "Bg/btn_unlock", &WorldUnlockDialog::OnPlayBtnClicked};

    void OnPlayBtnClicked();
};

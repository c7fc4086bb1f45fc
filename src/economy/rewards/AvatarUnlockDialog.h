#pragma once
#include "economy/rewards/AvatarPanel.h"
#include "ui/dialogs/BareDialog.h"

// Announces avatars that its caller has unlocked. A tap anywhere closes it.
class AvatarUnlockDialog final : public BareDialog {
    DIALOG(AvatarUnlockDialog, "Assets/Kitchen/UI_Pub/Prefab/get_head_portrait.prefab")
public:
    static Task<> Show(std::vector<int> avatars); // ends when it is gone

    void OnShow() override;

private:
    std::vector<int> _avatars;
    Child<AvatarPanel> m_Panel{this, "Bg"};
    Tap m_OnContinue{this, "Bg", &AvatarUnlockDialog::OnCloseBtnClicked, {.scale = false}};
};

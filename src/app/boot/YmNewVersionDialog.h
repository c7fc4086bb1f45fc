#pragma once
#include "ui/dialogs/YmUIDialog.h"

// A newer version waits in the store. When the update is forced, one updates or leaves the game.
class YmNewVersionDialog final : public YmUIDialog {
    DIALOG(YmNewVersionDialog, "Assets/Kitchen/UI_Pub/Prefab/popup_NewVersion.prefab")
public:
    static Task<> Show(bool updateIM);
    void SetUpdateIm(bool updateIM);

    void OnShow() override;
    bool OnEscapePressed() override;

private:
    Child<Node> m_Notyet{this, "Bg/btn_notyet"}, m_Upgrade{this, "Bg/btn_update"}, m_Upgrade1{this, "Bg/btn_update1"};
    Tap m_OnSkip{this, {"Bg/btn_notyet", "Bg/btn_close"}, &YmNewVersionDialog::OnSkip};
    Tap m_OnUpgrade{this, {"Bg/btn_update", "Bg/btn_update1"}, &YmNewVersionDialog::OnUpgrade};
    bool m_NeedUpdate = false;

    void UpdateButton();
    void OnSkip();
    void OnUpgrade();
};

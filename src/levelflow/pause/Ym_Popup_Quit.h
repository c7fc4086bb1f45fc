#pragma once
#include "levelflow/pause/QuitLevel.h"
#include "ui/dialogs/BareDialog.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "ui/words/YmUILangText.h"

// Asks whether the running level is to be given up, without telling what that costs.
class Ym_Popup_Quit final : public BareDialog {
    DIALOG(Ym_Popup_Quit, "Assets/Kitchen/KitchenFight/UI/Prefab/popup_quit.prefab")
public:
    static Task<Ref<Ym_Popup_Quit>> Show() { return YmUIDialogManager::ShowDialog<Ym_Popup_Quit>(); }

    void OnShow() override {
        BareDialog::OnShow();
        OptionsCloseAni = YmUIDialogOptionsAni::默认动画;
        ShowLevelName(*m_level_text);
    }
    bool OnEscapePressed() override {
        OnClosed();
        return true;
    }

private:
    Child<YmUILangText> m_level_text{this, "Bg/title/Text"};
    Tap m_OnPlay{this, "Bg/btn_play", &Ym_Popup_Quit::OnClosed};
    Tap m_OnQuit{this, "Bg/btn_quit", &Ym_Popup_Quit::OnQuit};

    void OnQuit() { OnClose(QuitLevel); }
};

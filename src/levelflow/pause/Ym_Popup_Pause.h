#pragma once
#include "levelflow/boosters/Ym_Com_ItemProp.h"
#include "ui/dialogs/BareDialog.h"

// The running level stands still. Boosters can be added to those that run.
class Ym_Popup_Pause final : public BareDialog {
    DIALOG(Ym_Popup_Pause, "Assets/Kitchen/KitchenFight/UI/Prefab/popup_pause.prefab")
public:
    static Task<Ref<Ym_Popup_Pause>> Show();

    void OnStart() override;
    void OnShow() override;
    bool OnEscapePressed() override;

private:
    Child<YmUILangText> m_level_text{this, "Bg/level_text"};
    Child<Ym_Com_ItemProp> m_ItemProp{this, "Bg/PropsGroup"};
    Child<Popup_LevelTips> m_LevelPopTip{this, "Bg/Tips/props_tip"};
    Tap m_OnContinue{this, "Bg/btn_play", &Ym_Popup_Pause::OnBtn_Continue};
    Tap m_OnQuit{this, "Bg/btn_quit", &Ym_Popup_Pause::OnBtn_QuitAsync};

    void OnBtn_Continue();
    void OnBtn_QuitAsync();
};

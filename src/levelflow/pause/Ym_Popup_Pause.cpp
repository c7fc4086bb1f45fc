#include "levelflow/pause/Ym_Popup_Pause.h"

#include "level/control/Ym_FightManager.h"
#include "levelflow/pause/LevelStakes.h"
#include "levelflow/pause/QuitLevel.h"
#include "ui/dialogs/YmUIDialogManager.h"

Task<Ref<Ym_Popup_Pause>> Ym_Popup_Pause::Show() { return YmUIDialogManager::ShowDialog<Ym_Popup_Pause>(); }

void Ym_Popup_Pause::OnStart() {
    WhileOpen(Ym_FightManager::Instance().Hold(Ym_FightManager::Why::Pause));
    OptionsCloseAni = YmUIDialogOptionsAni::默认动画;
    m_ItemProp->Init(*m_LevelPopTip, true);
    m_ItemProp->SetCanBuyAutoSelect(true);
}

void Ym_Popup_Pause::OnShow() {
    BareDialog::OnShow();
    ShowLevelName(*m_level_text);
    m_ItemProp->OnUpdateUI(*Ym_FightManager::Instance().FightData()->LevelCfg);
}

void Ym_Popup_Pause::OnBtn_Continue() {
    if (Closing()) return;
    OptionsClose = YmUIDialogOptionsClose::关闭时关闭所有弹窗;
    OnClose();
    Ym_FightManager::Instance().OnTriggerContinue(m_ItemProp->GetUsingItemList());
}

bool Ym_Popup_Pause::OnEscapePressed() {
    OnBtn_Continue();
    return true;
}

void Ym_Popup_Pause::OnBtn_QuitAsync() {
    if (Closing()) return;
    LevelStakes::OnCheckActConfirmPause().Forget();
}

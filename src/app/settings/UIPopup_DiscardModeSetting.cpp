/*
 * Stores the choice in the player's config and draws the ticks from what is stored, on showing and
 * after each choice.
 */
#include "app/settings/UIPopup_DiscardModeSetting.h"

#include "ui/dialogs/YmUIDialogManager.h"
#include "userdata/player/GUserData.h"

Task<> UIPopup_DiscardModeSetting::Show() { co_await YmUIDialogManager::ShowDialog<UIPopup_DiscardModeSetting>(); }
// Only 1 means three taps; whatever else is stored means two.
bool UIPopup_DiscardModeSetting::IsTripleTap() { return GUserData::Instance().GetConfigValueIntP1(GUserData::Key::S_误点模式) == 1; }

void UIPopup_DiscardModeSetting::OnShow() {
    YmUIDialog::OnShow();
    ShowTick();
}

void UIPopup_DiscardModeSetting::Choose(bool tripleTap) {
    // The bool is stored as 1 or 0.
    GUserData::Instance().SetConfigValueIntP1(GUserData::Key::S_误点模式, tripleTap);
    ShowTick();
}

void UIPopup_DiscardModeSetting::ShowTick() {
    m_Touch2Flag->SetActive(!IsTripleTap());
    m_Touch3Flag->SetActive(IsTripleTap());
}

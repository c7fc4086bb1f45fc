/*
 * Lets the player choose between two settings and ticks the chosen one. A tap goes through Choose,
 * which stores the value and then calls ShowTick; the dialog keeps no copy, so the ticks and
 * IsTripleTap read the same config entry.
 */
#pragma once
#include "ui/dialogs/YmUIDialog.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "userdata/player/GUserData.h"

// Two taps throw food away, or three.
class UIPopup_DiscardModeSetting final : public YmUIDialog {
    DIALOG(UIPopup_DiscardModeSetting, "Assets/Kitchen/UI_Pub/Prefab/setting/popup_discardmode.prefab")
public:
    static Task<> Show() { co_await YmUIDialogManager::ShowDialog<UIPopup_DiscardModeSetting>(); }
    static bool IsTripleTap() { return GUserData::Instance().GetConfigValueIntP1(GUserData::Key::S_误点模式) == 1; }

    void OnShow() override {
        YmUIDialog::OnShow();
        // Without this the ticks would stay as the prefab has them until the first tap.
        ShowTick();
    }

private:
    Child<Node> m_Touch2Flag{this, "Bg/content/btn/tick"}, m_Touch3Flag{this, "Bg/content/btn1/tick"};
    Tap m_OnTwo{this, "Bg/content/btn", &UIPopup_DiscardModeSetting::OnTouchSelect2, {.scale = false}};
    Tap m_OnThree{this, "Bg/content/btn1", &UIPopup_DiscardModeSetting::OnTouchSelect3, {.scale = false}};
    Tap OnBtn_Close{this, "Bg/btn_close", &UIPopup_DiscardModeSetting::OnCloseBtnClicked, {.scale = false}};

    void OnTouchSelect2() { Choose(false); }
    void OnTouchSelect3() { Choose(true); }
    void Choose(bool tripleTap) {
        GUserData::Instance().SetConfigValueIntP1(GUserData::Key::S_误点模式, tripleTap);
        // Has to follow the store, since ShowTick reads the value back.
        ShowTick();
    }
    void ShowTick() {
        m_Touch2Flag->SetActive(!IsTripleTap());
        m_Touch3Flag->SetActive(IsTripleTap());
    }
};

/*
 * Keeps the whole update dialog, whose one piece of state is m_NeedUpdate. Show sets it through
 * SetUpdateIm as the dialog opens, UpdateButton turns it into visible buttons, and OnSkip reads it
 * again when the player declines.
 */
#pragma once
#include "engine/frame/Frame.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "ui/dialogs/BareDialog.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "userdata/update/YmUpdateCheck.h"

// A newer version waits in the store. When the update is forced, one updates or leaves the game.
class YmNewVersionDialog final : public BareDialog {
    DIALOG(YmNewVersionDialog, "Assets/Kitchen/UI_Pub/Prefab/popup_NewVersion.prefab")
public:
    static Task<> Show(bool updateIM) {
        // The flag is captured by value, so the callback doesn't depend on the caller's variable.
        const auto dialog = co_await YmUIDialogManager::ShowDialog<YmNewVersionDialog>([=](auto& opened) { opened.SetUpdateIm(updateIM); });
        // The handle turns false once the dialog is gone, and that ends the wait.
        co_await Until([&] { return !dialog; });
    }
    void SetUpdateIm(bool updateIM) {
        // Set before UpdateButton, which reads it.
        m_NeedUpdate = updateIM;
        UpdateButton();
    }

    bool OnEscapePressed() override {
        OnSkip();
        return true;
    }

private:
    Child<Node> m_Notyet{this, "Bg/btn_notyet"}, m_Upgrade{this, "Bg/btn_update"}, m_Upgrade1{this, "Bg/btn_update1"};
    // Both nodes share one handler, so the close button also quits under a forced update.
    Tap m_OnSkip{this, {"Bg/btn_notyet", "Bg/btn_close"}, &YmNewVersionDialog::OnSkip};
    Tap m_OnUpgrade{this, {"Bg/btn_update", "Bg/btn_update1"}, &YmNewVersionDialog::OnUpgrade};
    bool m_NeedUpdate = false;

    void UpdateButton() {
        m_Notyet->SetActive(!m_NeedUpdate);
        m_Upgrade->SetActive(!m_NeedUpdate);
        m_Upgrade1->SetActive(m_NeedUpdate);
    }

    void OnSkip() {
        if (m_NeedUpdate) Frame::Quit(0);
        else OnClose();
    }

    // The dialog stays: the player may come back without the update.
    void OnUpgrade() {
        auto& check = YmUpdateCheck::Instance();
        if (auto* entry = check.CurrentVersionConfig()) check.SetUpdatedVersion(entry->latestVersion);
        YmBaseSDKManager::Instance().gotoUpdate();
    }
};

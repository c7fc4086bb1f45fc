/*
 * Shows the update dialog and waits until it is gone. The forced flag decides which buttons appear
 * and whether skipping closes the dialog or quits.
 */
#include "app/boot/YmNewVersionDialog.h"

#include "engine/frame/Frame.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "userdata/update/YmUpdateCheck.h"

Task<> YmNewVersionDialog::Show(bool updateIM) {
    const auto dialog = co_await YmUIDialogManager::ShowDialog<YmNewVersionDialog>([=](auto& opened) { opened.SetUpdateIm(updateIM); });
    co_await Until([&] { return !dialog; });
}

void YmNewVersionDialog::SetUpdateIm(bool updateIM) {
    m_NeedUpdate = updateIM;
    UpdateButton();
}

// Forced leaves btn_update1 alone on show; otherwise btn_notyet and btn_update stand side by side.
void YmNewVersionDialog::UpdateButton() {
    m_Notyet->SetActive(!m_NeedUpdate);
    m_Upgrade->SetActive(!m_NeedUpdate);
    m_Upgrade1->SetActive(m_NeedUpdate);
}

void YmNewVersionDialog::OnShow() {
    YmUIDialog::OnShow();
    BalanceBar::ShowNothing();
}

// The dialog stays: the player may come back without the update.
void YmNewVersionDialog::OnUpgrade() {
    auto& check = YmUpdateCheck::Instance();
    // The version is noted before the store opens, and skipped when there is no config entry for
    // the current one.
    if (auto* entry = check.CurrentVersionConfig()) check.SetUpdatedVersion(entry->latestVersion);
    YmBaseSDKManager::Instance().gotoUpdate();
}

void YmNewVersionDialog::OnSkip() {
    if (m_NeedUpdate) Frame::Quit(0);
    else OnClose();
}

// Escape counts as a skip, so under a forced update it quits the game.
bool YmNewVersionDialog::OnEscapePressed() {
    OnSkip();
    return true;
}

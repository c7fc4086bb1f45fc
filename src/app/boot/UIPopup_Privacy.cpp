/*
 * Shows the privacy question and waits until the stored answer is yes.
 */
#include "app/boot/UIPopup_Privacy.h"

#include "engine/files/Settings.h"
#include "engine/frame/Frame.h"
#include "ui/dialogs/YmUIDialogManager.h"

// A device without the key reads as 0, which means not accepted.
bool UIPopup_Privacy::Accepted() { return Settings::Get(KEY_USER_ACCEPT_PRIVACY, 0) != 0; }

Task<> UIPopup_Privacy::Show() {
    if (Accepted()) co_return;
    co_await YmUIDialogManager::ShowDialog<UIPopup_Privacy>();
    // Waits for the setting, not for the dialog to close.
    co_await Until(Accepted);
}

void UIPopup_Privacy::OnConfig() {
    YmUIDialog::OnConfig();
    OptionsShowAni = YmUIDialogOptionsAni::无动画;
}

void UIPopup_Privacy::OnConfirmBtnClicked() {
    Settings::Set(KEY_USER_ACCEPT_PRIVACY, 1);
    OnClose();
}

void UIPopup_Privacy::OnExitBtnClicked() { Frame::Quit(); }

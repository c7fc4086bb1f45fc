#include "app/boot/UIPopup_Privacy.h"

#include "engine/files/Settings.h"
#include "engine/frame/Frame.h"
#include "ui/dialogs/YmUIDialogManager.h"

bool UIPopup_Privacy::Accepted() { return Settings::Get(KEY_USER_ACCEPT_PRIVACY, 0) != 0; }

void UIPopup_Privacy::Show(std::function<void()> completeAction) {
    if (!Accepted())
        YmUIDialogManager::ShowDialog<UIPopup_Privacy>([=](UIPopup_Privacy& popup) { popup._onCompleteAction = completeAction; }).Forget();
    else if (completeAction) completeAction();
}

void UIPopup_Privacy::OnConfig() {
    YmUIDialog::OnConfig();
    OptionsShowAni = YmUIDialogOptionsAni::无动画;
}

void UIPopup_Privacy::OnConfirmBtnClicked() {
    Settings::Set(KEY_USER_ACCEPT_PRIVACY, 1);
    OnClose(_onCompleteAction);
}

void UIPopup_Privacy::OnExitBtnClicked() { Frame::Quit(); }

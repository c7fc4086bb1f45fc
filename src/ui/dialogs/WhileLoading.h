#pragma once
#include "ui/dialogs/YmUIDialogManager.h"

// Nothing can be touched until the last of these has ended, however its task ends.
inline Subscription WhileLoading() {
    YmUIDialogManager::ShowLoading();
    return Subscription(YmUIDialogManager::HideLoading);
}

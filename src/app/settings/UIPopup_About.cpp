/*
 * Shows the dialog and hands the wish to erase data to the account service.
 */
#include "app/settings/UIPopup_About.h"

#include "app/services/AccountPages.h"
#include "engine/core/Service.h"
#include "ui/dialogs/YmUIDialogManager.h"

Task<> UIPopup_About::Show() { co_await YmUIDialogManager::ShowDialog<UIPopup_About>(); }

void UIPopup_About::OnErasedataClicked() {
    // Without that service the tap does nothing.
    if (auto* account = Service<AccountPages>::Get()) account->ShowEraseData();
}

#pragma once
#include "ui/dialogs/BareDialog.h"
#include "ui/dialogs/YmUIDialogManager.h"

// Confirms that the ads between levels are gone.
class RemoveAdsSuccessDialog final : public BareDialog {
    DIALOG(RemoveAdsSuccessDialog, "Assets/Kitchen/UI_Pub/Prefab/removeads_dialog.prefab")
public:
    static void Show() { YmUIDialogManager::ShowDialog<RemoveAdsSuccessDialog>().Forget(); }

private:
    Tap btnGet{this, "Bg/btn_get", &RemoveAdsSuccessDialog::OnCloseBtnClicked};
};

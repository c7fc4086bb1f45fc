/*
 * Shows how many keys are held and how many are needed, writing the text once from counts that
 * must be set before OnShow runs. Gathering closes the dialog and leaves moving the map to
 * OnClose's callback.
 */
#include "map/world/StageGiftBoxDialog.h"

#include "map/world/GameMapScene.h"
#include "ui/dialogs/YmUIDialogManager.h"

void StageGiftBoxDialog::Show(int currentKeyCount, int targetKeyCount) {
    YmUIDialogManager::ShowDialog<StageGiftBoxDialog>([=](StageGiftBoxDialog& dialog) {
        dialog._iCurrenntCount = currentKeyCount;
        dialog._iTargetCount = targetKeyCount;
    }).Forget();
}

void StageGiftBoxDialog::OnShow() {
    YmUIDialog::OnShow();
    BalanceBar::ShowNothing();
    _keyText->SetText(fmt::format("<color=red>{}</color>/{}", _iCurrenntCount, _iTargetCount));
}

void StageGiftBoxDialog::OnGather() {
    OnClose([] {
        if (auto* map = GameMapScene::Instance()) map->LocateToBlueLevel(true, true);
    });
}

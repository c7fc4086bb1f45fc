#include "map/dialogs/WorldUnlockDialog.h"

#include "map/dialogs/WorldChoosePage.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "userdata/map/MapDataManager.h"

Task<> WorldUnlockDialog::Show(std::function<void()> completeAction) {
    OneShot<> done("world dialog", std::move(completeAction));
    if (!co_await YmUIDialogManager::ShowDialog<WorldUnlockDialog>([&](auto& dialog) { dialog.dismissAction = done; })) done();
}

void WorldUnlockDialog::OnStart() {
    const MapWorld* world = MapDataManager::Instance().CurrentMapWorldConfig();
    if (world) _btnEnter->SetActive(ShowKeys(world->GetCurrentKeyCount(), world->GetTotalKeyCount()));
}

void WorldUnlockDialog::OnPlayBtnClicked() {
    OnClose();
    WorldChoosePage::Show().Forget();
}

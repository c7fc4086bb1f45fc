#include "map/dialogs/WorldUnlockDialog.h"

#include "economy/calendar/PopupBase.h"
#include "map/dialogs/WorldChoosePage.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "userdata/map/MapDataManager.h"

Task<> WorldUnlockDialog::Show() { co_await PopupBase::Through(co_await YmUIDialogManager::ShowDialog<WorldUnlockDialog>()); }

void WorldUnlockDialog::OnStart() {
    const MapWorld* world = MapDataManager::Instance().CurrentMapWorldConfig();
    if (world) _btnEnter->SetActive(ShowKeys(world->GetCurrentKeyCount(), world->GetTotalKeyCount()));
}

void WorldUnlockDialog::OnPlayBtnClicked() {
    OnClose();
    WorldChoosePage::Show().Forget();
}

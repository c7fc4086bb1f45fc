#include "map/world/FindPinkLevelDialog.h"

#include "map/world/GameMapScene.h"
#include "ui/dialogs/YmUIDialogManager.h"

void FindPinkLevelDialog::Show() { YmUIDialogManager::ShowDialog<FindPinkLevelDialog>().Forget(); }

void FindPinkLevelDialog::OnShow() {
    YmUIDialog::OnShow();
    BalanceBar::ShowNothing();
}

void FindPinkLevelDialog::OnFind() {
    OnClose([] {
        if (auto* map = GameMapScene::Instance()) map->LocateToLatestPinkLevel();
    });
}

#pragma once
#include "map/world/GameMapScene.h"
#include "ui/dialogs/BareDialog.h"
#include "ui/dialogs/YmUIDialogManager.h"

// Says that a level with three stars is played again only while it is pink, and leads to the pink one.
class FindPinkLevelDialog final : public BareDialog {
    DIALOG(FindPinkLevelDialog, "Assets/Kitchen/UI_Pub/Prefab/find_pinklevel_popup.prefab")
public:
    static void Show() { YmUIDialogManager::ShowDialog<FindPinkLevelDialog>().Forget(); }

private:
    Tap m_OnFind{this, "Bg/btn_find", &FindPinkLevelDialog::OnFind};
    Tap m_OnClose{this, "Bg/btn_close", &FindPinkLevelDialog::OnCloseBtnClicked};

    void OnFind() {
        OnClose([] {
            if (auto* map = GameMapScene::Instance()) map->LocateToLatestPinkLevel();
        });
    }
};

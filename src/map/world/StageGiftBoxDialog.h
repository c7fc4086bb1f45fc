/*
 * Carries two key counts from the caller to a popup and, on gathering, leads the player to the
 * blue level. Show stores the counts through the setup callback, and OnShow turns them into the
 * label.
 */
#pragma once
#include "engine/text/Text.h"
#include "map/world/GameMapScene.h"
#include "ui/dialogs/BareDialog.h"
#include "ui/dialogs/YmUIDialogManager.h"

// Tells how many keys a gift box still needs, and leads to the next level.
class StageGiftBoxDialog final : public BareDialog {
    DIALOG(StageGiftBoxDialog, "Assets/Kitchen/UI_Pub/Prefab/stage_lock_popup.prefab")
public:
    static void Show(int currentKeyCount, int targetKeyCount) {
        YmUIDialogManager::ShowDialog<StageGiftBoxDialog>([=](StageGiftBoxDialog& dialog) {
            dialog._iCurrenntCount = currentKeyCount;
            dialog._iTargetCount = targetKeyCount;
        }).Forget();
    }

    void OnShow() override {
        BareDialog::OnShow();
        // The count held is red, whatever its value: 3 and 10 give a red 3 followed by /10.
        _keyText->SetText(fmt::format("<color=red>{}</color>/{}", _iCurrenntCount, _iTargetCount));
    }

private:
    int _iCurrenntCount = 0, _iTargetCount = 0;
    Child<Text> _keyText{this, "Bg/btn_gather/txt_number"};
    Tap m_OnGather{this, "Bg/btn_gather", &StageGiftBoxDialog::OnGather};
    Tap m_OnClose{this, "Bg/btn_close", &StageGiftBoxDialog::OnCloseBtnClicked};

    void OnGather() {
        OnClose([] {
            // Looked up when the callback runs, not captured, so without a map nothing is moved.
            if (auto* map = GameMapScene::Instance()) map->LocateToBlueLevel(true, true);
        });
    }
};

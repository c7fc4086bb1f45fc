#pragma once
#include "activities/season/decoration/DecorationConfig.h"
#include "economy/services/PlayNext.h"
#include "engine/core/Service.h"
#include "engine/text/Text.h"
#include "ui/dialogs/BareDialog.h"
#include "ui/dialogs/YmUIDialogManager.h"

// Behind a brown sign: what the fix costs, and the way to the next level.
class FixFailedDialog final : public BareDialog {
    DIALOG(FixFailedDialog, "Assets/Kitchen/Act_Season/map/Prefab/decorate_failed_tips.prefab")
public:
    static void Show(const DecorationConfig& cfg) {
        YmUIDialogManager::ShowDialog<FixFailedDialog>([cost = cfg.costStar](auto& dialog) { dialog.m_Cost = cost; }).Forget();
    }

    void OnShow() override {
        BareDialog::OnShow();
        _starCountText->SetText(std::to_string(m_Cost));
    }

private:
    int m_Cost = 0;
    Child<Text> _starCountText{this, "Bg/in_bg/content/count"};
    Tap m_OnGo{this, "Bg/btn_go", &FixFailedDialog::OnGoBtnClicked};
    Tap m_OnClose{this, "Bg/btn_close", &FixFailedDialog::OnCloseBtnClicked};

    void OnGoBtnClicked() {
        OnClose([] {
            if (auto* scene = Service<PlayNext>::Get()) scene->GoToNextLevel("FixFailedDialog");
        });
    }
};

/*
 * Shows the notice about the game's age group, which either of two buttons closes, and registers
 * it at game start as the AgeTips service.
 */
#include "app/services/AgeTips.h"
#include "engine/core/Service.h"
#include "ui/dialogs/BareDialog.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "userdata/saves/YmSaveManager.h"

namespace {

// For which age the game is.
class AgeTipsPopup final : public BareDialog {
    DIALOG(AgeTipsPopup, "Assets/Kitchen/UI_Pub/Prefab/Authentication/popup_age_tips.prefab")
public:
    void OnConfig() override {
        YmUIDialog::OnConfig();
        OptionsShowAni = YmUIDialogOptionsAni::无动画;
    }

private:
    Tap m_OnClose{this, {"Bg/btn_ok", "Bg/btn_close"}, &AgeTipsPopup::OnCloseBtnClicked};
};

struct Tips final : AgeTips {
    void ShowAgeTips() override { YmUIDialogManager::ShowDialog<AgeTipsPopup>().Forget(); }
};
// Callers need just the service's interface, so the popup's class stays private to this namespace.
const AtGameStart tips([] { Service<AgeTips>::Set(&Instances::Of<Tips>()); });

} // namespace

#include "app/realname/AgeTipsPopup.h"

#include "app/services/AgeTips.h"
#include "engine/core/Service.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "userdata/saves/YmSaveManager.h"

namespace {
struct Tips final : AgeTips {
    void ShowAgeTips() override { AgeTipsPopup::ShowAgeTips(); }
};
const AtGameStart tips([] { Service<AgeTips>::Set(&Instances::Of<Tips>()); });
} // namespace

void AgeTipsPopup::ShowAgeTips() { YmUIDialogManager::ShowDialog<AgeTipsPopup>().Forget(); }

void AgeTipsPopup::OnConfig() {
    YmUIDialog::OnConfig();
    OptionsShowAni = YmUIDialogOptionsAni::无动画;
}

void AgeTipsPopup::OnShow() {
    YmUIDialog::OnShow();
    BalanceBar::ShowNothing();
}

#include "economy/rewards/AvatarUnlockDialog.h"

#include "ui/dialogs/YmUIDialogManager.h"

Task<> AvatarUnlockDialog::Show(std::vector<int> avatars, std::function<void()> callback) {
    if (!avatars.empty()) {
        co_await AvatarPanel::CacheAvatarResource(avatars);
        auto dialog = co_await YmUIDialogManager::ShowDialog<AvatarUnlockDialog>([&](auto& opened) { opened._avatars = avatars; });
        co_await Until([&] { return !dialog; });
    }
    if (callback) callback();
}

void AvatarUnlockDialog::OnShow() {
    YmUIDialog::OnShow();
    BalanceBar::ShowNothing();
    m_Panel->Show(_avatars);
}

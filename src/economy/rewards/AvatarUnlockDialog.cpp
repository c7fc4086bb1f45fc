#include "economy/rewards/AvatarUnlockDialog.h"

#include "ui/dialogs/YmUIDialogManager.h"

Task<> AvatarUnlockDialog::Show(std::vector<int> avatars) {
    if (avatars.empty()) co_return;
    co_await AvatarPanel::CacheAvatarResource(avatars);
    auto dialog = co_await YmUIDialogManager::ShowDialog<AvatarUnlockDialog>([&](auto& opened) { opened._avatars = avatars; });
    co_await Until([&] { return !dialog; });
}

void AvatarUnlockDialog::OnShow() {
    BareDialog::OnShow();
    m_Panel->Show(_avatars);
}

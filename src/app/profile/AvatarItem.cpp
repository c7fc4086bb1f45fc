/*
 * Fills one grid cell from a config row and keeps its lock, price, red-dot and selection marks in
 * step with that row. UpdateItem has to come first, since selecting and tapping both read the row
 * it stores.
 */
#include "app/profile/AvatarItem.h"

#include "engine/core/Service.h"
#include "ui/dialogs/YmGameResManager.h"
#include "ui/widgets/BalanceBar.h"

void AvatarItem::UpdateItem(const AvatarConfig& cfg) {
    using Way = Enum_AvatarConfig_UnlockType;
    Bind(*GetNode());
    _config = &cfg;
    YmGameResManager::SetSprite(*_icon, AvatarConfig::PictureOf(cfg.id));
    _lockNode->SetActive(!cfg.IsUnlocked());
    _lockDiamond->SetActive(cfg.UnlockType_enum == Way::钻石解锁);
    _lockCoin->GetNode()->SetActive(cfg.UnlockType_enum == Way::金币解锁);
    if (auto* bar = Service<BalanceBar>::Get()) _lockCoin->SetPicture(bar->GetWorldCoinIcon(0));
    _retDot->SetActive(cfg.IsUnlocked() && !cfg.IsViewed());
    SetSelected(false);
}

void AvatarItem::SetSelected(bool selected) {
    _bgNormal->SetActive(!selected);
    _bgSelect->SetActive(selected);
    // A locked cell can be selected too, but gets the highlighted background without this frame.
    _selectFrame->SetActive(selected && _config->IsUnlocked());
}

void AvatarItem::OnItemClicked() {
    if (_config->IsUnlocked() && !_config->IsViewed()) _config->SetViewed();
    _retDot->SetActive(false);
    OnItemClickCallback(*this);
}

/*
 * A grid cell for one avatar config row: it draws the row's picture and state, and passes taps to
 * its owner through a callback. The owner sets the callback before the first tap and also keeps
 * the selection single, since a cell knows nothing of its neighbours.
 */
#pragma once
#include "config/game/AvatarConfig.h"
#include "engine/core/Service.h"
#include "engine/layout/Image.h"
#include "ui/dialogs/Bound.h"
#include "ui/dialogs/YmGameResManager.h"
#include "ui/widgets/BalanceBar.h"

// An avatar or a frame in the profile's grid.
class AvatarItem final : public Component, public Bound {
    COMPONENT(AvatarItem)
public:
    std::function<void(AvatarItem&)> OnItemClickCallback;

    const AvatarConfig& Config() const { return *_config; }

    void UpdateItem(const AvatarConfig& cfg) {
        using Way = Enum_AvatarConfig_UnlockType;
        Bind(*GetNode());
        // Keeps a pointer, not a copy, so the row has to outlive the cell's use of it.
        _config = &cfg;
        YmGameResManager::SetSprite(*_icon, AvatarConfig::PictureOf(cfg.id));
        _lockNode->SetActive(!cfg.IsUnlocked());
        _lockDiamond->SetActive(cfg.UnlockType_enum == Way::钻石解锁);
        _lockCoin->GetNode()->SetActive(cfg.UnlockType_enum == Way::金币解锁);
        // Without a BalanceBar the coin keeps the picture it has.
        if (auto* bar = Service<BalanceBar>::Get()) _lockCoin->SetPicture(bar->GetWorldCoinIcon(0));
        _retDot->SetActive(cfg.IsUnlocked() && !cfg.IsViewed());
        SetSelected(false);
    }

    void SetSelected(bool selected) {
        _bgNormal->SetActive(!selected);
        _bgSelect->SetActive(selected);
        _selectFrame->SetActive(selected && _config->IsUnlocked());
    }

    void OnItemClicked() {
        // A tap on a locked row doesn't count as a view, so the row can still show its dot once it
        // is unlocked.
        if (_config->IsUnlocked() && !_config->IsViewed()) _config->SetViewed();
        _retDot->SetActive(false);
        OnItemClickCallback(*this);
    }

private:
    const AvatarConfig* _config = nullptr;

    Child<Node> _bgNormal{this, "bg"}, _bgSelect{this, "bg_select"}, _selectFrame{this, "tick"}, _retDot{this, "red_dot"};
    Child<Node> _lockNode{this, "lock"}, _lockDiamond{this, "lock/diamond"};
    Child<Image> _icon{this, "icon"}, _lockCoin{this, "lock/coin"};
    Tap m_OnClick{this, "", &AvatarItem::OnItemClicked, {.quick = true}};
};

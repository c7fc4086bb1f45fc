#pragma once
#include "config/game/AvatarConfig.h"
#include "engine/layout/Image.h"
#include "ui/dialogs/Bound.h"

// An avatar or a frame in the profile's grid.
class AvatarItem final : public Component, public Bound {
    COMPONENT(AvatarItem)
public:
    std::function<void(AvatarItem&)> OnItemClickCallback;

    const AvatarConfig& Config() const { return *_config; }
    void UpdateItem(const AvatarConfig& cfg);
    void SetSelected(bool selected);
    void OnItemClicked();

private:
    const AvatarConfig* _config = nullptr;

    Child<Node> _bgNormal{this, "bg"}, _bgSelect{this, "bg_select"}, _selectFrame{this, "tick"}, _retDot{this, "red_dot"};
    Child<Node> _lockNode{this, "lock"}, _lockDiamond{this, "lock/diamond"};
    Child<Image> _icon{this, "icon"}, _lockCoin{this, "lock/coin"};
    Tap m_OnClick{this, "", &AvatarItem::OnItemClicked, {.quick = true}};
};

#pragma once
#include "engine/text/TextRenderer.h"
#include "map/camera/YmTouchAbleGameObject.h"
#include "ui/dialogs/Bound.h"

struct MapKitchen;

// A restaurant on the map: locked, with the keys that it takes, or open, with the sign for upgrades.
// Its node is called like its number.
class MapKitchenItem final : public Component, public Bound {
    COMPONENT(MapKitchenItem)
public:
    const MapKitchen* KitchenConfig() const { return _kitchenConfig; }
    void SetKitchenConfig(const MapKitchen& kitchen);
    void UpdateView();

    void OnKitchenBtnClicked();
    void OnUpgradeBtnClicked();

    void Awake() override;

private:
    const MapKitchen* _kitchenConfig = nullptr;

    Child<MapTouchAbleGameObject> _btnKitchen{this, "new_kitchen"}, _btnUpgrade{this, "upgrade"};
    Child<TextRenderer> _text{this, "new_kitchen/number"};
    Child<Node> keyBg{this, "new_kitchen/key_bg"};
    Child<Node> _upgradeContent{this, "upgrade/upgrade"}, _fullContent{this, "upgrade/full"};
    Child<Node> titleCN{this, "new_kitchen/bg/cn"}, titleEN{this, "new_kitchen/bg/en"};
    Child<Node> upgradeCN{this, "upgrade/upgrade/cn"}, upgradeEN{this, "upgrade/upgrade/en"};
    Child<Node> fullCN{this, "upgrade/full/cn"}, fullEN{this, "upgrade/full/en"};
};

// A restaurant that isn't part of the game yet. A tap says so.
class MapKitchenItem_Closed final : public Component {
    COMPONENT(MapKitchenItem_Closed)
public:
    void OnKitchenBtnClicked();
    void Awake() override;
};

// Where the camera goes when the kitchen that its node is called like is unlocked.
class MapKitchenUnlockPosition final : public Component {
    COMPONENT(MapKitchenUnlockPosition)
};

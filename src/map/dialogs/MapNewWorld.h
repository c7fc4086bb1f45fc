#pragma once
#include "map/camera/YmTouchAbleGameObject.h"
#include "ui/dialogs/Bound.h"

// The way out of a world, at the end of its road.
class MapNewWorld final : public Component, public Bound {
    COMPONENT(MapNewWorld)
public:
    void SetOnClickCallback(std::function<void()> callback) { _clickCallback = std::move(callback); }
    void UpdateView(); // to the language
    void OnNewWorldBtnClicked();

    void Awake() override;

private:
    Child<MapTouchAbleGameObject> _btnNewWorld{this, "btn"};
    Child<Node> titleCN{this, "btn/cn"}, titleEN{this, "btn/en"};
    std::function<void()> _clickCallback;
};

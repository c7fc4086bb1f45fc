#pragma once
#include "activities/scenes/map/EventMapScene.h"

// The park: the truck stands at the stop that is next, and the box waits at the end of the road.
class DiningCarMapScene final : public EventMapScene {
    COMPONENT(DiningCarMapScene)
public:
    DiningCarMapScene() : EventMapScene(LevelType::DiningCar, "DiningCar") {}

private:
    Child<MapTouchAbleGameObject> _giftBox{this, "Scene/Map/gift"};
    Child<Node> m_Box{this, "Scene/Map/gift/box"}, m_OverBox{this, "Scene/Map/gift/tip"}, m_Truck{this, "Scene/Map/truck"};

    Task<> Prepare() override;
    Task<> Arrive() override;
    void UpdateView() override;
    void OnGiftTouched();
    Task<> PayRun();
};

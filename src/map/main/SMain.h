#pragma once
#include "app/scenes/MainScene.h"
#include "map/main/MapMainUI.h"
#include "map/world/GameMapScene.h"

// The root of the map's scene: it builds the world behind the loading screen, and starts the main process once that is gone.
class SMain final : public Component, public Bound, public MainScene {
    COMPONENT(SMain)
public:
    Task<> GameStart(int worldId) override;
    void ListenToEscape() override;

    void Awake() override { Bind(*GetNode()); }

private:
    Child<MapMainUI> m_MainUI{this, "MapMainUI"};

    void WaitLoadingRemoved();
    void OnLoadingToMapRemoved(int eventID);
};

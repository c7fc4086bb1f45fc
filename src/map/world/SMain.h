#pragma once
#include "app/scenes/MainScene.h"
#include "map/world/GameMapScene.h"

// The root of the map's scene: it builds the world, and once that is seen, shows what has happened meanwhile.
class SMain final : public Component, public Bound, public MainScene {
    COMPONENT(SMain)
public:
    void GameStart(std::function<void()> complete, int worldId) override;
    void ListenToEscape() override { YmInputController::AddEscapeListener(*m_Map); }

    void Awake() override { Bind(*GetNode()); }

private:
    Child<GameMapScene> m_Map{this, "GameMapScene"};
    Tap m_OnWorlds{this, "MapMainUI/content/btn_map", &SMain::OnBtnMap};
    Routine m_MainProcess;

    Task<> BuildMap(std::function<void()> complete, int worldId);
    void WaitLoadingRemoved();
    void OnLoadingToMapRemoved(int eventID);
    void OnBtnMap();

    Task<> MainProcess();
    void PlaceCamera();
    static Task<> ChargeReservedLives();
};

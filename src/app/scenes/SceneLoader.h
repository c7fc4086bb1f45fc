#pragma once
#include "app/loading/SceneLoading.h"
#include "app/scenes/EventScene.h"
#include "foundation/core/YmSingleton.h"
#include "levelflow/SceneChange.h"

// Takes the player from scene to scene, behind the loading screen. Whatever was on the screen goes, dialogs too; only the map
// waits, switched off, while an event's scene shows. What is asked for while a load runs is dropped.
class SceneLoader final : public YmSingleton<SceneLoader>, public SceneChange {
public:
    std::string m_MainSceneKey;

    SceneLoader();
    Task<> LoadingMainScene();
    Task<> ReloadMainScene(); // a new map, for a save that was replaced
    Task<> ChangeWorld(int worldId);
    void Enter(LevelType type); // the scene of its row, else the map
    bool Loading() const { return m_Loading; }

    // The two halves of a load of the map, for the start, which has things to do between them.
    Task<SceneLoading::Loaded> LoadMainTemplate(); // asks the player until it is there
    Task<> BuildMap(SceneLoading::Loaded loaded, int worldId = 0);

    Task<> ShowCover() override;
    void HideCover() override;
    bool Covers() override { return m_Loading || SceneLoading::Shown(); }
    bool Leave(LevelType type, Node* level) override;

private:
    bool m_Loading = false;

    void BeginLoad();
    Task<> LoadMap(bool keepOldOne, int worldId);
    Task<> LoadEventScene(const EventScene::Row& row);
};

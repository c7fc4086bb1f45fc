#pragma once
#include "engine/frame/Task.h"

// The map, as the start and the scene loader know it: a component on the root of "SceneMain.prefab".
class MainScene {
public:
    virtual ~MainScene() = default;

    // Builds the map of a world; 0 is the one that the player stays in. Then the loading screen leaves, and the event
    // 加载主场景Loading移除 says when it is gone.
    virtual Task<> GameStart(int worldId) = 0;
    virtual void ListenToEscape() = 0;
};

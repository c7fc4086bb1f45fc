#pragma once
#include "config/levels/LevelType.h"
#include "engine/frame/Task.h"

class Node;

// The loading screen and the scenes around a level, as Service<SceneChange>.
class SceneChange {
public:
    virtual ~SceneChange() = default;
    virtual Task<> ShowCover() = 0; // ends when nothing else is seen
    virtual void HideCover() = 0;
    virtual bool Covers() = 0;

    // Covers the level, takes it away and goes to the scene of its type. False, and nothing happens, when there is none.
    virtual bool Leave(LevelType type, Node* level) = 0;
};

#pragma once
#include "engine/scene/Scene.h"
#include "map/camera/YmCameraController.h"

// The camera of an activity that has a map of its own.
class ActCameraController : public YmCameraController {
    COMPONENT(ActCameraController)
public:
    ActCameraController() {
        m_ReadsInput = m_PinsNarrowMap = m_JumpKeepsY = true;
        m_DragEndsFollow = false;
    }
    static ActCameraController* Instance() { return Scene::Find<ActCameraController>(Search::All); }
};

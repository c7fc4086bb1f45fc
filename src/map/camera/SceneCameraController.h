/*
 * Adds no behaviour to the base, only a type by which Instance searches the scene at each call.
 */
#pragma once
#include "engine/scene/Scene.h"
#include "map/camera/YmCameraController.h"

// The world map's camera.
class SceneCameraController final : public YmCameraController {
    COMPONENT(SceneCameraController)
public:
    static SceneCameraController* Instance() { return Scene::Find<SceneCameraController>(Search::All); }
};

#pragma once
#include "engine/scene/Scene.h"

class Camera;
class YmCameraController;

// Tells the input controllers which camera shows the map.
class SceneCamera final : public Component {
    COMPONENT(SceneCamera)
public:
    Ref<Camera> m_CurrentCamera; // else its node's

    void Describe(Fields& f) override;
    void Awake() override;
};

// Steps the world map's camera once a frame. Only one may be active, or the camera steps twice.
class MapInputController : public Component {
public:
    static constexpr int Order = -60; // as the camera

    static void ReportNoCamera();
    void SetSCameraController(YmCameraController* controller);
    void UpdateInputControl(Camera* camera);

    void LateUpdate() override;

private:
    Ref<YmCameraController> mSCameraController;
    Ref<SceneCamera> m_SceneCamera;
};

class NormalModeInputController final : public MapInputController {
    COMPONENT(NormalModeInputController)
public:
    static NormalModeInputController* Instance() { return Scene::Find<NormalModeInputController>(Search::All); }
};

class BuildModeInputController final : public MapInputController {
    COMPONENT(BuildModeInputController)
public:
    static BuildModeInputController* Instance() { return Scene::Find<BuildModeInputController>(Search::All); }
};

#include "map/camera/MapInputController.h"

#include "engine/core/Log.h"
#include "engine/scene/Fields.h"
#include "map/camera/YmCameraController.h"

void SceneCamera::Describe(Fields& f) { f("m_CurrentCamera", &m_CurrentCamera); }

void SceneCamera::Awake() {
    if (!m_CurrentCamera) m_CurrentCamera = GetNode()->Get<Camera>();
}

void MapInputController::ReportNoCamera() { Log::Error("Not found Camera in YmInputController!"); }

void MapInputController::SetSCameraController(YmCameraController* controller) { mSCameraController = controller; }

void MapInputController::UpdateInputControl(Camera* camera) {
    if (mSCameraController) mSCameraController->UpdateCamera(camera);
}

void MapInputController::LateUpdate() {
    if (!m_SceneCamera) m_SceneCamera = Scene::Find<SceneCamera>();
    if (!m_SceneCamera) return Log::Info("m_SceneCamera");
    if (!m_SceneCamera->m_CurrentCamera) return ReportNoCamera();
    UpdateInputControl(m_SceneCamera->m_CurrentCamera.Get());
}

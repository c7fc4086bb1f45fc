/*
 * Sets the camera's size from the design and the screen, and does so again when the screen or the
 * kind of fit changes.
 */
#include "ui/dialogs/YmCameraUI2D.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"

void YmCameraUI2D::Describe(Fields& f) {
    f("design", &_DesignResolution);
    f("pixelsPerUnit", &_DesiredHeight);
    f("fit", &_CameraFitType);
}

Camera* YmCameraUI2D::GetCamera() {
    if (!m_Camera) m_Camera = Ref<Camera>(GetNode()->Get<Camera>());
    return m_Camera.Get();
}

void YmCameraUI2D::SetCameraFitType(YmCameraUI2DFitType type) {
    _CameraFitType = type;
    UpdateCamera();
}

void YmCameraUI2D::UpdateCamera() {
    // Noted before the camera is looked for, so that without one Update doesn't repeat this each
    // frame.
    resolution = Screen::Size();
    currentFitType = _CameraFitType;
    if (!GetCamera()) return;
    float design = _DesignResolution.x / _DesignResolution.y, screen = float(resolution.x) / resolution.y;
    float base = _DesignResolution.y * 0.5f / _DesiredHeight;
    bool byWidth = _CameraFitType == YmCameraUI2DFitType::FitWidth || (_CameraFitType == YmCameraUI2DFitType::FitAuto && design > screen);
    // A design of 720x1440 at 100 pixels a unit gives base 7.2. On a 1080x2400 screen 0.5 > 0.45,
    // so the width decides: 7.2 * 0.5 / 0.45 = 8.
    m_Camera->m_Size = byWidth ? base * design / screen : base;
}

void YmCameraUI2D::Update() {
    if (Screen::Size() != resolution || currentFitType != _CameraFitType) UpdateCamera();
}

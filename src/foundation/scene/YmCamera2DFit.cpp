/*
 * Derives the camera's orthographic size and viewport from the screen and the design's size.
 * Update does this again when the screen or fit type has changed, and also eases the scale towards
 * its target, refitting the size at each step. The size counts on the viewport's proportions, so
 * both take them from the same function.
 */
#include "foundation/scene/YmCamera2DFit.h"

#include "engine/core/Service.h"
#include "engine/draw/Screen.h"
#include "engine/frame/Time.h"
#include "engine/motion/Spring.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"

namespace {
// Screens narrower than 4:3 show a band of 2:1 in their middle.
Box ViewportOf(glm::vec2 screen) {
    float aspect = screen.x / screen.y;
    // The tolerance lets 1.32 still count as 4:3. A square screen gets height 0.5 from 0.25 up,
    // which is 2:1.
    if (aspect / 1.3333334f >= 0.99f) return {{0, 0}, {1, 1}};
    float height = aspect / 2, low = (1 - height) / 2;
    return {{0, low}, {1, low + height}};
}
} // namespace

void YmCamera2DFit::Start() {
    m_Camera = Ref<Camera>(GetNode()->Get<Camera>());
    Update();
}

void YmCamera2DFit::SetCameraFitType(CameraFitType type) {
    _CameraFitType = type;
    UpdateCamera();
}

void YmCamera2DFit::UpdateCamera() {
    if (!m_Camera) return;
    glm::vec2 screen = Screen::Size(), shown = screen * ViewportOf(screen).Size();
    float base = _DesignResolution.y * 0.5f / _DesiredHeight;
    // With 1440 by 720 at 100 pixels a unit, base is 3.6. A 4:3 screen gives ratio 1.5 and, by
    // width, size 5.4: still 14.4 units across.
    float ratio = _DesignResolution.x / _DesignResolution.y / (shown.x / shown.y);
    bool byWidth = _CameraFitType == CameraFitType::FitWidth || (_CameraFitType == CameraFitType::FitAuto && ratio > 1);
    _defaultCameraOrthographicSize = byWidth ? base * ratio : base;
    m_Camera->m_Size = _defaultCameraOrthographicSize * m_CameraScale;
    // Comes after the new size is set, since the limits follow it.
    if (auto* limits = Service<YmCameraLimits>::Get()) limits->OnUpdateCameraBound(true);
}

void YmCamera2DFit::UpdateCameraViewport() {
    if (m_Camera) m_Camera->m_Viewport = ViewportOf(Screen::Size());
}

void YmCamera2DFit::Update() {
    // The remembered resolution starts at zero, so the call from Start already fits.
    if (resolution != glm::vec2(Screen::Size()) || currentFitType != _CameraFitType) {
        resolution = Screen::Size();
        currentFitType = _CameraFitType;
        UpdateCamera();
        UpdateCameraViewport();
    }
    if (std::abs(m_CameraScale - m_CameraScale_Target) > 0.001f) {
        m_CameraScale = SmoothDamp(m_CameraScale, m_CameraScale_Target, CameraScaleVelocity, CameraScaleDuration, Time::Delta());
        UpdateCamera();
    } else {
        CameraScaleDuration = 0.3f;
    }
}

void YmCamera2DFit::Describe(Fields& f) {
    f("_DesignResolution", &_DesignResolution);
    f("_DesiredHeight", &_DesiredHeight);
    f("_CameraFitType", &_CameraFitType);
}

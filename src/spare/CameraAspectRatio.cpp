#include "spare/CameraAspectRatio.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"

void CameraAspectRatio::Describe(Fields& f) { f("targetAspect", &targetAspect); }

void CameraAspectRatio::UpdateCameraViewport() {
    float ratio = Screen::Aspect() / targetAspect;
    glm::vec2 size = ratio >= 1 ? glm::vec2(1 / ratio, 1) : glm::vec2(1, ratio);
    if (auto* mainCamera = GetNode()->Get<Camera>()) mainCamera->m_Viewport = {(1.f - size) / 2.f, (1.f + size) / 2.f};
}

#include "spare/YmCameraZoomHandler.h"

#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/scene/Node.h"
#include "map/camera/YmCameraController.h"
#include "ui/touch/YmCanvasEvent.h"

#include <glm/geometric.hpp>

constexpr float PixelsPerNotch = 10;

void YmCameraZoomHandler::UpdateCamera(Camera* camera) {
    if (!_bIsScaleAble || YmCanvasEvent::AnyActive()) return;
    _camera = camera;
    if (!Input::HasTouch()) return ZoomCamera(Input::Wheel() * PixelsPerNotch);

    auto& touches = Input::Touches();
    if (touches.size() < 2) return Reset(); // the next pinch isn't measured against this one
    auto before = std::exchange(_lastZoomPositions, {touches[0].position, touches[1].position});
    if (std::exchange(_bIsZoomAction, true))
        ZoomCamera(glm::distance(touches[0].position, touches[1].position) - glm::distance(before[0], before[1]));
}

void YmCameraZoomHandler::ZoomCamera(float offset) {
    auto* controller = offset != 0 ? YmCameraController::Instance() : nullptr;
    auto* fit = controller ? controller->Fit() : nullptr;
    if (!fit) return;
    int half = std::min(Screen::Size().x, Screen::Size().y) / 2;
    fit->SetCameraScale(std::clamp(fit->CameraScale() - offset / half * (MazZoom - MinZoom), MinZoom, MazZoom));
    controller->OnUpdateCameraBound(false);
    if (_camera) _camera->GetNode()->SetWorldPosition(controller->Clamp(_camera->GetNode()->WorldPosition()));
}

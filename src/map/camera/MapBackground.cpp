#include "map/camera/MapBackground.h"

#include "engine/scene/Fields.h"
#include "map/camera/ActCameraController.h"
#include "map/camera/SceneCameraController.h"

#include <glm/common.hpp>

void MapBackground::Describe(Fields& f) { f("m_Renderers", &m_Renderers); }

void MapBackground::Awake() {
    if (!m_Renderers.empty()) return;
    for (auto* renderer : GetNode()->FindAllIn<Renderer>(Search::BelowStart)) m_Renderers.emplace_back(renderer);
}

void MapBackground::Start() {
    YmCameraController* controller = Controller();
    if (!controller) return;
    controller->SetUpdateBoundsAction(WhileAlive(*this, [this](Box& box) { OnUpdateCameraBounds(box); }));
    controller->OnUpdateCameraBound(true);
}

void MapBackground::OnUpdateCameraBounds(Box& box) const {
    for (auto& renderer : m_Renderers) {
        if (!renderer) continue;
        Box own = renderer->WorldBox();
        box = {glm::min(box.min, own.min), glm::max(box.max, own.max)};
    }
}

YmCameraController* SBackground::Controller() const { return SceneCameraController::Instance(); }
YmCameraController* ActBackground::Controller() const { return ActCameraController::Instance(); }

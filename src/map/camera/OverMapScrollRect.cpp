/*
 * Holds the map cameras from a press on the list's content to the drag's end; a press without a
 * drag is cleared by each camera's own Release.
 */
#include "map/camera/OverMapScrollRect.h"

#include "engine/scene/Scene.h"
#include "map/camera/YmCameraController.h"

static void HoldCameras(bool held) {
    for (auto* camera : Scene::FindAll<YmCameraController>(Search::All)) camera->IsScrollDraged = held;
}

void OverMapScrollRect::OnPotentialDrag(PointerEvent& event) {
    ScrollView::OnPotentialDrag(event);
    if (m_Content && m_Content->WorldArea().Holds(event.World())) HoldCameras(true);
}

void OverMapScrollRect::OnEndDrag(PointerEvent& event) {
    ScrollView::OnEndDrag(event);
    HoldCameras(false);
}

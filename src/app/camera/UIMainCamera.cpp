/*
 * Finds the interface camera by its marker and hands it to the canvases below an attaching node.
 */
#include "app/camera/UIMainCamera.h"

#include "engine/layout/Canvas.h"
#include "engine/scene/Scene.h"

Camera* UIMainCamera::UICamera() {
    auto* marked = Scene::Find<UIMainCamera>(Search::All);
    return marked ? marked->GetNode()->Get<Camera>() : nullptr;
}

void UIMainCamera::Awake() {
    // Keeps z at -1 or less: 0 becomes -1, while -10 stays.
    glm::vec3 at = GetNode()->Position();
    GetNode()->SetPosition({at.x, at.y, std::min(at.z, -1.f)});
}

void UIMainCameraAttach::Awake() {
    GetNode()->SetLayer(Layer::UI);
    // Looked up once, here, so the marked camera has to exist by now.
    Ref<Camera> camera(UIMainCamera::UICamera());
    for (Canvas* canvas : GetNode()->FindAllIn<Canvas>(Search::All))
        if (!canvas->GetNode()->Get<UIMainCameraAttachIgnore>()) canvas->m_Camera = camera;
}

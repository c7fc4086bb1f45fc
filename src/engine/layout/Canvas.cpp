#include "engine/layout/Canvas.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/input/EventSystem.h"
#include "engine/scene/Fields.h"

#include <cmath>
#include <glm/common.hpp>

namespace {
constexpr glm::vec2 design{1440, 720};
constexpr float unit = 0.01f; // of the world, for a design pixel
} // namespace

void Canvas::Describe(Fields& f) {
    f("sortingLayer", &m_SortingLayer);
    f("order", &m_SortingOrder);
    f("ownOrder", &m_OwnOrder);
    f("match", &m_Match);
    f("camera", &m_Camera);
}

bool Canvas::IsRoot() const { return !GetNode()->Parent() || !GetNode()->Parent()->FindUp<Canvas>(); }

Canvas& Canvas::Root() {
    Canvas* root = this;
    while (Node* above = root->GetNode()->Parent()) {
        Canvas* next = above->FindUp<Canvas>();
        if (!next) break;
        root = next;
    }
    return *root;
}

Camera* Canvas::GetCamera() const {
    if (m_Camera) return m_Camera.Get();
    Camera* top = nullptr;
    for (Camera* camera : Camera::All())
        if (camera->Shows(GetNode()->GetLayer())) top = camera;
    return top;
}

void Canvas::Enter(DrawScope& scope) {
    if (m_OwnOrder || IsRoot()) scope.order = {m_SortingLayer, m_SortingOrder, GetNode()->WorldPosition().z};
}

void Canvas::Fit() {
    if (!IsRoot()) return;
    glm::vec2 pixels = Screen::Size();
    Box view{-design * unit * 0.5f, design * unit * 0.5f};
    if (Camera* camera = GetCamera()) {
        view = camera->View();
        pixels = view.Size() * camera->PixelsPerUnit();
    }
    glm::vec2 ratio = pixels / design;
    float factor = m_Match < 0 ? std::min(ratio.x, ratio.y) : std::exp2(glm::mix(std::log2(ratio.x), std::log2(ratio.y), m_Match));
    glm::vec2 size = pixels / factor;

    Node* node = GetNode();
    Rect rect = node->GetRect();
    rect.extra = size;
    node->SetRect(rect);
    float scale = view.Size().y / size.y;
    node->SetWorldScale({scale, scale, 1});
    node->SetWorldPosition(view.Centre() + (rect.pivot - 0.5f) * view.Size());
}

void Canvas::OnEnable() {
    EventSystem::Get(); // from now on there is something to touch
    Fit();
}

#include "engine/input/EventSystem.h"

#include "engine/core/Service.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/frame/Frame.h"
#include "engine/input/Input.h"
#include "engine/input/Touchable.h"
#include "engine/layout/CanvasGroup.h"
#include "engine/scene/Scene.h"

#include <algorithm>
#include <cmath>
#include <ranges>

glm::vec2 PointerEvent::World() const {
    auto& camera = pressHit.camera ? pressHit.camera : hit.camera;
    return camera ? camera->ToWorld(position) : hit.world;
}

// ---------------------------------------------------------------- what lies under a point

namespace {

struct Found {
    const Node* node = nullptr;
    DrawOrder order;
};

bool LaterInTree(const Node* a, const Node* b) {
    auto chain = [](const Node* node) {
        std::vector<const Node*> nodes;
        for (; node; node = node->Parent()) nodes.push_back(node);
        return nodes;
    };
    auto ofA = chain(a), ofB = chain(b);
    while (!ofA.empty() && !ofB.empty() && ofA.back() == ofB.back()) ofA.pop_back(), ofB.pop_back();
    if (ofA.empty() || ofB.empty()) return ofB.empty() && !ofA.empty(); // children lie over their parent
    return ofA.back()->SiblingIndex() > ofB.back()->SiblingIndex();
}

bool DrawnLater(const Found& a, const Found& b) {
    if (a.order.layer != b.order.layer) return a.order.layer > b.order.layer;
    if (a.order.order != b.order.order) return a.order.order > b.order.order;
    if (a.order.depth != b.order.depth) return a.order.depth < b.order.depth;
    return LaterInTree(a.node, b.node);
}

// What canvases, groups and masks above a node make of it. False: fingers go through.
bool Enter(const Node* node, DrawScope& scope) {
    bool touch = !node->Parent() || Enter(node->Parent(), scope);
    for (auto& component : node->Components()) {
        if (!component || !component->Running()) continue;
        if (auto* group = As<CanvasGroup>(component.Raw())) touch &= group->m_Touch;
        if (auto* changer = As<ScopeChanger>(component.Raw())) changer->Enter(scope);
    }
    return touch;
}

} // namespace

Hit EventSystem::HitTest(glm::vec2 point) {
    auto cameras = Camera::All();
    for (Camera* camera : std::views::reverse(cameras)) {
        glm::vec2 world = camera->ToWorld(point);
        if (!camera->View().Holds(world)) continue;
        Found top;
        for (Touchable* touchable : Touchable::All()) {
            const Component& self = touchable->Self();
            if (!self.Running() || !camera->Shows(self.GetNode()->GetLayer())) continue;
            const Affine& place = self.GetNode()->World();
            if (std::abs(place.a * place.d - place.b * place.c) < 1e-10f || !touchable->Holds(world)) continue; // flat: nobody sees it
            DrawScope scope;
            if (!Enter(self.GetNode(), scope) || (scope.clip && !scope.clip->Holds(world))) continue;
            Found found{self.GetNode(), touchable->TouchOrder(scope)};
            if (!top.node || DrawnLater(found, top)) top = found;
        }
        if (top.node) return {Ref<Node>(const_cast<Node*>(top.node)), Ref<Camera>(camera), world};
    }
    return {};
}

bool EventSystem::LiesOver(const Node& a, const Node& b) {
    auto place = [](const Node& node) {
        DrawScope scope;
        Enter(&node, scope);
        auto* picture = node.FindIn<Drawable>();
        return Found{&node, picture ? picture->OrderIn(scope) : scope.order};
    };
    auto camera = [](const Node& node) {
        int number = 0, top = 0;
        for (Camera* camera : Camera::All()) ++number, top = camera->Shows(node.GetLayer()) ? number : top;
        return top;
    };
    int ofA = camera(a), ofB = camera(b);
    return ofA != ofB ? ofA > ofB : DrawnLater(place(a), place(b));
}

// ---------------------------------------------------------------- each frame

EventSystem& EventSystem::Get() { return Instances::Of<EventSystem>(); }

EventSystem::EventSystem() {
    Input::MousePosition(); // its step comes first
    if (s_MakeModule) m_Module = Ref<PointerModule>(s_MakeModule());
    m_Step = Frame::On(Frame::Phase::Input, [this] { Process(); });
    m_OnFocus = Lifecycle::OnFocus().Add([this](bool focused) { m_Focused = focused; });
}

EventSystem::~EventSystem() {
    if (m_Module) m_Module->Destroy();
}

void EventSystem::Process() {
    if (!m_Module) return;
    m_Module->PreProcess();
    if (!m_Focused) return;
    if (!m_Active) {
        m_Active = true;
        m_Module->Activate();
    }
    m_Module->Process();
    if (Input::KeyUp(Key::Back)) {
        Event event;
        Events::Execute(Selected(), event, &BackHandler::OnBack);
        if (auto listener = m_OnBack; listener && !event.used) listener();
    }
}

void EventSystem::Select(Node* node) {
    if (m_Selected == node) return;
    Event event;
    Ref<Node> before = std::exchange(m_Selected, Ref<Node>(node));
    Events::Execute(before.Get(), event, &DeselectHandler::OnDeselect);
    if (m_Selected == node) Events::Execute(node, event, &SelectHandler::OnSelect);
}

float EventSystem::DragThreshold() { return std::max(5.f, Screen::Size().y / 72.f); } // 10 design pixels

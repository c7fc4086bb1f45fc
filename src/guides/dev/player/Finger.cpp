#include "guides/dev/player/Finger.h"

#include "engine/core/Log.h"
#include "engine/core/Service.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/frame/Time.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/layout/ScrollView.h"
#include "engine/scene/Scene.h"
#include "guides/dev/GuideBot.h"
#include "ui/touch/YmUIButton.h"

#include <glm/common.hpp>

namespace {

constexpr float TapSeconds = 0.2f, DragSeconds = 0.8f;
constexpr int DragFrames = 20, RestingFrames = 12; // a finger that rests before it leaves flings nothing

bool EndsWith(const Node* node, std::string_view path) {
    for (; node; node = node->Parent()) {
        const std::size_t slash = path.rfind('/');
        const std::string_view name = path.substr(slash + 1); // npos + 1 is 0
        if (name.ends_with('*') ? !node->Name().starts_with(name.substr(0, name.size() - 1)) : node->Name() != name) return false;
        if (slash == path.npos) return true;
        path = path.substr(0, slash);
    }
    return false;
}

// Also beyond the screen's edge.
glm::vec2 ScreenPoint(const Node& node) {
    for (Camera* camera : Camera::All())
        if (camera->Shows(node.GetLayer()))
            return camera->ToScreen(node.HasRect() ? node.WorldArea().Centre() : glm::vec2(node.WorldPosition()));
    return {};
}

Task<> Drag(glm::vec2 from, glm::vec2 to) {
    Input::SendTouch(0, Touch::Phase::Began, from);
    for (int i = 1; i <= DragFrames + RestingFrames; ++i) {
        co_await NextFrame();
        if (i <= DragFrames) Input::SendTouch(0, Touch::Phase::Moved, glm::mix(from, to, float(i) / DragFrames));
    }
    Input::SendTouch(0, Touch::Phase::Ended, to);
}

} // namespace

void Finger::Look() {
    m_Seen.clear();
    auto visit = [&](auto& self, Node& node) -> void {
        if (!node.ActiveInTree()) return;
        m_Seen.push_back(&node);
        for (auto& child : node.Children()) self(self, *child);
    };
    for (auto& root : Scene::Roots()) visit(visit, *root);
}

std::vector<Node*> Finger::FindAll(std::string_view path) const {
    const char first = path[path.rfind('/') + 1];
    std::vector<Node*> found;
    for (Node* node : m_Seen)
        if ((first == '*' || node->Name()[0] == first) && EndsWith(node, path)) found.push_back(node);
    return found;
}

Node* Finger::Find(std::string_view path) const {
    std::vector<Node*> found = FindAll(path);
    return found.empty() ? nullptr : found.back();
}

std::string Finger::Buttons() const {
    std::string list;
    for (Node* node : m_Seen)
        if (node->Get<YmUIButton>() && Reaches(*node)) list += "\n    " + node->Path();
    return list.empty() ? " none" : list;
}

bool Finger::Reaches(const Node& node) {
    if (auto* button = node.Get<YmUIButton>(); button && (!button->Enable() || button->Locked())) return false;
    std::optional<glm::vec2> point = GuideBot::OnScreen(node);
    Node* hit = point ? EventSystem::HitTest(*point).node.Get() : nullptr;
    auto* button = node.FindUp<YmUIButton>();
    return hit && (hit->IsBelow(&node) || (button && hit->IsBelow(button->GetNode())));
}

Listeners<const Node&>& Finger::OnTap() {
    struct Taps : Listeners<const Node&> {};
    return Instances::Of<Taps>();
}

bool Finger::Tap(const Node* node) {
    if (!node || !Reaches(*node)) return false;
    Log::Info("bot taps {}", node->Path());
    OnTap().Call(*node);
    GuideBot::Tap(*GuideBot::OnScreen(*node));
    m_BusyUntil = Time::RealSeconds() + TapSeconds;
    return true;
}

void Finger::DragTowards(const Node& node) {
    const auto* list = node.FindUp<ScrollView>();
    const glm::vec2 screen = Screen::Size(), from = list ? ScreenPoint(*list->GetNode()) : screen * 0.5f;
    glm::vec2 to = from + from - ScreenPoint(node);
    if (!list && std::abs(to.x - from.x) < screen.x / 10) to.x = from.x + screen.x / 5; // it is there, but something covers it
    Log::Info("bot drags towards {}", node.Path());
    Drag(from, glm::clamp(to, screen * 0.02f, screen * 0.98f)).Forget();
    m_BusyUntil = Time::RealSeconds() + DragSeconds;
}

void Finger::PressBack() {
    Log::Info("bot presses back");
    Go([]() -> Task<> {
        Input::SendKey(Key::Back, true);
        co_await NextFrame();
        Input::SendKey(Key::Back, false);
    }).Forget();
    m_BusyUntil = Time::RealSeconds() + TapSeconds;
}

bool Finger::Busy() const { return Time::RealSeconds() < m_BusyUntil; }

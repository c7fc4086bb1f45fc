#include "engine/draw/DrawList.h"

#include "engine/core/Service.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Node.h"
#include "engine/scene/Scene.h"

#include <bit>

DrawList& DrawList::Shared() { return Instances::Of<DrawList>(); }

namespace {
std::uint64_t KeyOf(const DrawOrder& order) {
    std::uint32_t bits = std::bit_cast<std::uint32_t>(-order.depth); // nearer is later
    bits = bits >> 31 ? ~bits : bits | 0x80000000u;                  // now it sorts as the number does
    constexpr int half = 1 << 23;
    return std::uint64_t(order.layer) << 56 | std::uint64_t(std::clamp(order.order, -half, half - 1) + half) << 32 | bits;
}
} // namespace

void DrawList::Collect(const Node* only) {
    m_Items.clear();
    m_Scopes.clear();
    const DrawScope* scope = &m_Scopes.emplace_back();
    if (only) Add(*only, scope);
    else
        for (auto& root : Scene::Roots()) Add(*root, scope);
    std::sort(m_Items.begin(), m_Items.end());
}

const DrawScope* DrawList::Enter(const Node& node, const DrawScope* scope) {
    for (auto& component : node.Components())
        if (auto* changer = As<ScopeChanger>(component.Raw()); changer && component->Running()) {
            scope = &m_Scopes.emplace_back(*scope);
            Safely(*component, [&] { changer->Enter(m_Scopes.back()); });
        }
    return scope;
}

void DrawList::Add(const Node& node, const DrawScope* scope) {
    if (!node.ActiveSelf()) return;
    scope = Enter(node, scope);
    if (scope->alpha <= 0 || (scope->clip && scope->clip->Empty())) return; // nothing below can be seen
    for (auto& component : node.Components())
        if (auto* drawable = As<Drawable>(component.Raw()); drawable && component->Running())
            m_Items.push_back({KeyOf(drawable->OrderIn(*scope)), int(m_Items.size()), drawable, scope});
    for (auto& child : node.Children()) Add(*child, scope);
}

void DrawList::Begin(glm::ivec2 size) {
    m_Batches.Begin(size);
    m_Painter.Begin(m_Batches, size);
}

void DrawList::Draw(const Affine& view, const Box& area, const Box& world, LayerMask layers, Colour background) {
    m_Painter.Look(view, area);
    if (background.a > 0) {
        Mesh& mesh = m_Painter.Scratch();
        mesh.AddQuad(world, background);
        m_Painter.m_Scope = &m_Scopes.front();
        m_Painter.Draw(mesh, Affine());
    }
    for (auto& item : m_Items) {
        if (!(int(layers) >> int(item.drawable->GetNode()->GetLayer()) & 1) || !item.drawable->Seen(world)) continue;
        m_Painter.m_Scope = item.scope;
        Safely(*item.drawable, [&] { item.drawable->Draw(m_Painter); });
    }
}

std::vector<Painter::Stroke> DrawList::Record(const Node& only, const Camera& camera) {
    std::vector<Painter::Stroke> strokes;
    m_Items.clear();
    m_Scopes.assign(1, {});
    auto within = [&](auto& self, const Node* node) -> const DrawScope* {
        return node ? Enter(*node, self(self, node->Parent())) : &m_Scopes.front();
    };
    Add(only, within(within, only.Parent()));
    std::sort(m_Items.begin(), m_Items.end());
    Begin(Screen::Size());
    m_Painter.m_Record = &strokes;
    Draw(camera.ToPixels(), camera.ScreenArea(), camera.View(), camera.m_Layers, {0, 0, 0, 0});
    m_Painter.m_Record = nullptr;
    return strokes;
}

void DrawList::DrawCameras(float scale) {
    Affine smaller = Affine::Make(glm::vec3(0), 0, glm::vec3(scale));
    for (Camera* camera : Camera::All())
        Draw(smaller * camera->ToPixels(), smaller.Around(camera->ScreenArea()), camera->View(), camera->m_Layers, camera->m_Background);
}

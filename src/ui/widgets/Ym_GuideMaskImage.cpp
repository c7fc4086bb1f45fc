/*
 * Darkens the screen with a small alpha picture that has holes in it. AddHighlight places a child
 * node for each hole, OnRefresh turns the active children into shares of the root canvas, and
 * DrawPicture paints them when the list differs from the one last drawn or a redraw was asked for.
 * LateUpdate runs these steps in that order and then moves the image's alpha towards its target,
 * so moved or switched-off holes show without further calls.
 */
#include "ui/widgets/Ym_GuideMaskImage.h"

#include "engine/frame/Time.h"
#include "engine/layout/Canvas.h"
#include "engine/layout/Image.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

void Ym_GuideMaskImage::CheckComponent() {
    if (!m_Image) m_Image = Ref<Image>(GetNode()->Get<Image>());
    // Holes are measured against the root canvas, not the nearest one. It is looked up again only
    // while none is held.
    if (Canvas* nearest = m_Canvas ? nullptr : GetNode()->FindUp<Canvas>()) m_Canvas = Ref<Canvas>(&nearest->Root());
}

void Ym_GuideMaskImage::SetAlpha(float alpha) {
    CheckComponent();
    m_BackgroundAlphaTarget = int(alpha * 100 + 0.001f); // 0.29 × 100 is a little less than 29
    if (m_Image) m_BackgroundAlpha = int(m_Image->m_Colour.a * 100 + 0.001f);
}

void Ym_GuideMaskImage::ClearHighlight() {
    for (auto holes = GetNode()->Children(); auto& hole : holes) hole->Destroy();
    m_BackgroundAlphaTarget = 0;
    m_NeedUpdateMaterial = true;
}

void Ym_GuideMaskImage::AddHole(Node& target, Ym_GuideTargetType type, glm::vec2 size) {
    Node* hole = Node::New("Target", GetNode());
    hole->SetRect({.extra = size});
    hole->SetWorldPosition(target.HasRect() ? target.WorldArea().Centre() : glm::vec2(target.WorldPosition()));
    // Taking over the target's world position can bring a depth along; the hole keeps x and y and
    // lies flat in the mask.
    hole->SetPosition(glm::vec3(glm::vec2(hole->Position()), 0));
    hole->Add<Ym_GuideTarget>()->m_Type = type;
    m_NeedUpdateMaterial = true;
}

void Ym_GuideMaskImage::AddHighlight(Node* target, Ym_GuideTargetType type, bool autoSize, float width, float height) {
    if (!target || !target->Alive()) return;
    // With autoSize the hole is 16 larger than the target each way: 100 by 50 becomes 116 by 66. A
    // target without a rect takes the given size.
    AddHole(*target, type, autoSize && target->HasRect() ? target->Size() + 16.f : glm::vec2(width, height));
}

void Ym_GuideMaskImage::AddHighlight(Node* target, float width, float height, Ym_GuideTargetType type) {
    if (!target || !target->Alive()) return;
    AddHole(*target, type, target->HasRect() ? target->Size() : glm::vec2(width, height));
}

void Ym_GuideMaskImage::OnRefresh() {
    CheckComponent();
    m_HighlightList.clear();
    if (!m_Canvas) return;
    glm::vec2 whole = m_Canvas->GetNode()->Size();
    for (auto& child : GetNode()->Children()) {
        Ym_GuideTarget* target = child->ActiveSelf() ? child->Get<Ym_GuideTarget>() : nullptr;
        // Holes beyond the fifth are passed over, in child order.
        if (!target || int(m_HighlightList.size()) == m_ShaderHighlightCount) continue;
        // Child positions count from the canvas centre. On a canvas of 1440 by 720, a child of 144
        // by 72 at (360, 0) has its middle at (1080, 360) and the area 0.7, 0.45, 0.8, 0.55.
        glm::vec2 middle = whole / 2.f + glm::vec2(child->Position()), half = child->Size() / 2.f;
        bool rounded = target->m_Type == Ym_GuideTargetType::圆角矩形;
        m_HighlightList.push_back({glm::vec4((middle - half) / whole, (middle + half) / whole), rounded});
    }
}

void Ym_GuideMaskImage::LateUpdate() {
    CheckComponent();
    if (!m_Image) return;
    OnRefresh();
    if (std::exchange(m_NeedUpdateMaterial, false) || m_HighlightList != m_Drawn) DrawPicture();

    if (m_BackgroundAlpha == m_BackgroundAlphaTarget) return;
    // Five hundred percent a second: a frame of 0.05 s moves 25, so 0 to 80 goes 25, 50, 75, 80.
    // The clamp keeps the last step from overshooting.
    int step = int(Time::Delta() * 500), way = m_BackgroundAlphaTarget - m_BackgroundAlpha;
    m_BackgroundAlpha += std::clamp(way, -step, step);
    m_Image->m_Colour.a = m_BackgroundAlpha / 100.f;
}

// Alpha alone: dark everywhere but in the holes, with a soft edge around them.
void Ym_GuideMaskImage::DrawPicture() {
    m_Drawn = m_HighlightList;
    constexpr glm::ivec2 size{360, 180};
    // Canvas units that one picture pixel covers: 4 by 4 for a canvas of 1440 by 720.
    glm::vec2 whole = m_Canvas ? m_Canvas->GetNode()->Size() : glm::vec2(1440, 720), unit = whole / glm::vec2(size);
    constexpr float soft = 10, corner = 24;
    Pixels pixels(size);
    std::ranges::fill(pixels.rgba, std::uint8_t(255));
    for (auto& hole : m_HighlightList) {
        glm::vec2 from = glm::vec2(hole.area.x, hole.area.y) * whole, to = glm::vec2(hole.area.z, hole.area.w) * whole;
        glm::vec2 middle = (from + to) / 2.f, half = (to - from) / 2.f;
        // A circle takes half the longer side, so 100 by 60 gives radius 50. A rectangle's corner
        // never exceeds half its shorter side, or the shape would fold over itself.
        float radius = hole.rounded ? std::min({corner, half.x, half.y}) : std::max(half.x, half.y);
        if (!hole.rounded) half = glm::vec2(radius);
        // Just the pixels the hole and its soft edge can reach are visited, cut to the picture;
        // last is exclusive.
        glm::ivec2 first = glm::max(glm::ivec2((middle - half - soft) / unit), glm::ivec2(0));
        glm::ivec2 last = glm::min(glm::ivec2((middle + half + soft) / unit) + 1, size);
        for (int y = first.y; y < last.y; ++y) {
            for (int x = first.x; x < last.x; ++x) {
                glm::vec2 away = glm::abs((glm::vec2(x, y) + 0.5f) * unit - middle) - half + radius;
                // Signed distance to the hole's edge, negative inside. For a circle half equals
                // radius, so this comes down to the distance from the middle less the radius.
                float outside = glm::length(glm::max(away, glm::vec2(0))) + std::min(std::max(away.x, away.y), 0.f) - radius;
                // Hole coordinates grow upwards while picture rows are filled the other way round:
                // y 0 goes to row 179.
                std::uint8_t& alpha = pixels.At(x, size.y - 1 - y)[3];
                // The smaller alpha wins, so overlapping holes join and one hole's soft edge
                // doesn't darken another.
                alpha = std::min(alpha, std::uint8_t(255 * glm::smoothstep(0.f, soft, outside)));
            }
        }
    }
    if (m_Picture) m_Picture->SetPixels(std::move(pixels));
    else m_Picture = Picture::Make(std::move(pixels), whole);
    m_Image->m_Picture = m_Picture;
}

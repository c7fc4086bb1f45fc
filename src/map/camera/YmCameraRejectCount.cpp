/*
 * Switches renderers off while they are far from a camera's view. LateUpdate refreshes the lists
 * of candidates from time to time, sprites and meshes in different frames, and Cull then tests
 * them against the view with a margin, a share of the list in a frame or all of it after a jump.
 * Show does the switching and keeps in m_ItemCacheTime what it has hidden.
 */
#include "map/camera/YmCameraRejectCount.h"

#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/frame/Time.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Puppet.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"

#include <glm/geometric.hpp>

namespace {
constexpr float Margin = 10; // units around the view
constexpr int Slots = 10, ScanFrames = 300, MostFrames = 5000;

template <class T, class Exempt, class Entry>
void Collect(const Node& world, std::vector<Ref<Entry>>& list) {
    for (T* one : world.FindAllIn<T>(Search::All))
        if (!one->GetNode()->template Get<Exempt>()) list.emplace_back(one);
}
} // namespace

bool YmCameraRejectCount::IsRectIntersects(float left1, float top1, float right1, float bottom1, float left2, float top2, float right2,
                                           float bottom2) {
    return Box{{left1, top1}, {right1, bottom1}}.Touches({{left2, top2}, {right2, bottom2}});
}

void YmCameraRejectCount::Describe(Fields& f) { f("m_Enable", &m_Enable), f("world", &m_World); }

void YmCameraRejectCount::LateUpdate() {
    auto* camera = GetNode()->Get<Camera>();
    if (!m_Enable || !m_World || !camera) return;
    bool first = !std::exchange(inited, true);
    // Runs from 1 to 5000; that is a multiple of 10, so the slots keep their turn at the wrap.
    frameCount = frameCount % MostFrames + 1;
    if (first || frameCount % ScanFrames == 0) ScanSprites();
    // Half a round after the sprites, so that the two scans never share a frame but the first.
    if (first || frameCount % ScanFrames == ScanFrames / 2) ScanMeshes();

    // A camera that would cross the margin before everything had its turn can't wait for that.
    Box before = std::exchange(m_View, camera->View());
    // More than 1 unit in a frame could use up the 10 units of margin within the ten frames of a
    // full round.
    bool jumped = glm::distance(before.Centre(), m_View.Centre()) > Margin / Slots;
    if (jumped) Cull(0, 1);
    else Cull(frameCount % Slots, Slots);
}

void YmCameraRejectCount::ScanSprites() {
    m_CurrentRenderers.clear();
    m_CurrentAnimators.clear();
    Collect<SpriteRenderer, YmCameraRejectDisable>(*m_World, m_CurrentRenderers);
    Collect<Animator, YmCameraRejectDisableAnimator>(*m_World, m_CurrentAnimators);
    std::erase_if(m_CurrentAnimators, [](auto& animator) { return animator->GetNode()->HasRect(); });
    // Drops entries whose component is gone, as the keys are bare pointers and an address can be
    // used again.
    std::erase_if(m_ItemCacheTime, [](auto& entry) { return !entry.second.what; });
}

void YmCameraRejectCount::ScanMeshes() {
    m_MeshRenderers.clear();
    Collect<MeshRenderer, YmCameraRejectDisable>(*m_World, m_MeshRenderers);
    Collect<Puppet, YmCameraRejectDisable>(*m_World, m_MeshRenderers);
}

void YmCameraRejectCount::Cull(std::size_t first, std::size_t step) {
    Box near{m_View.min - Margin, m_View.max + Margin};
    for (auto i = first; i < m_CurrentRenderers.size(); i += step)
        if (auto* sprite = m_CurrentRenderers[i].Get(); sprite && Show(*sprite, sprite->WorldBox().Touches(near)))
            sprite->GetNode()->GetOrAdd<YmCameraRejectShow>();

    // A view 20 wide gives 40 with the margins, so figures within 20 units either way stay on.
    float reach = near.Size().x / 2; // also upward: figures may be tall
    Box around{m_View.Centre() - reach, m_View.Centre() + reach};
    for (auto i = first; i < m_MeshRenderers.size(); i += step)
        if (auto* mesh = m_MeshRenderers[i].Get()) Show(*mesh, around.Holds(mesh->GetNode()->WorldPosition()));
}

bool YmCameraRejectCount::Show(Component& what, bool shown) {
    if (what.Enabled() == shown) return false;
    if (!shown) {
        what.SetEnabled(false);
        m_ItemCacheTime[&what] = {&what, Time::RealSeconds() + m_ShowAniTime};
        return false;
    }
    auto hidden = m_ItemCacheTime.extract(&what);
    // It was switched off by someone else, so it stays off.
    if (!hidden) return false;
    what.SetEnabled(true);
    return Time::RealSeconds() > hidden.mapped().longFrom;
}

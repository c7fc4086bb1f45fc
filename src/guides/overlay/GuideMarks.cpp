#include "guides/overlay/GuideMarks.h"

#include "engine/draw/Camera.h"
#include "engine/layout/Canvas.h"
#include "engine/layout/Image.h"
#include "ui/dialogs/YmUIRootObject.h"
#include "ui/sound/YmKitchenSoundsManager.h"

#include <glm/common.hpp>

namespace {

struct Marking {
    bool mask, hole, circle, hand, button;
};
// By Enum_CD2_1_Guide_ht.
constexpr Marking markings[] = {
    {true, false, false, false, false}, {true, true, false, false, true}, {true, true, true, false, true},
    {true, true, true, true, true},     {false, false, true, true, true}, {false, false, false, true, true},
    {false, false, true, false, true},
};

constexpr float SmallestButton = 128, HandReach = 150;

bool IsRound(const YmGuideCfg& target) { return target.m_HighlightType == Ym_GuideTargetType::圆; }

} // namespace

void GuideMarks::SetBackgroundAlpha(float alpha) { m_YmGuideMaskBg->SetAlpha(m_Alpha = alpha); }
bool GuideMarks::IsDimmed() const { return m_YmGuideMaskBg->GetNode()->Get<Image>()->m_Colour.a > 0; }

void GuideMarks::ClearHighlight() {
    m_Targets.clear();
    m_Covered.clear();
    m_YmGuideMaskBg->ClearHighlight();
    SetBackgroundAlpha(m_Alpha);
}

void GuideMarks::ShowTarget(const std::vector<YmGuideCfg>& targets, bool doubleTouch) {
    ClearHighlight();
    if (targets.empty()) return;
    m_Targets = targets;
    for (const YmGuideCfg& target : m_Targets) m_YmGuideMaskBg->AddHighlight(GetNode(), target.m_HighlightType, false, 0, 0);
    SetFirst(targets[0], doubleTouch);
    LateUpdate();
}

void GuideMarks::SetFirst(const YmGuideCfg& cfg, bool doubleTouch) {
    const auto kind = std::size_t(cfg.m_TargetType);
    const Marking& marking = markings[kind < std::size(markings) ? kind : 0];
    m_YmGuideMaskBg->GetNode()->Child(0)->SetActive(marking.hole);
    if (!marking.mask) SetBackgroundAlpha(0);

    m_BtnTarget->SetActive(marking.button);
    m_Ring->SetActive(IsRound(cfg));
    m_Frame->SetActive(!IsRound(cfg));
    m_CircleAni->GetNode()->SetActive(marking.circle);
    m_HandTarget->SetActive(marking.hand);
    if (marking.hand) m_HandAnimator->Play(doubleTouch ? "guide_hand_d" : "guide_hand");
    if (marking.circle) YmKitchenSoundsManager::Play(Sound::Chalk);
}

void GuideMarks::Hide() {
    for (Node* mark : {m_BtnTarget.Get(), m_HandTarget.Get(), m_CircleAni->GetNode()}) mark->SetActive(false);
}

std::optional<glm::vec2> GuideMarks::SeenAt(const Node* node) const {
    if (!node || !node->ActiveInTree()) return std::nullopt;
    const glm::vec2 middle = node->HasRect() ? node->WorldArea().Centre() : glm::vec2(node->WorldPosition());
    for (Camera* camera : Camera::All()) {
        if (!camera->Shows(node->GetLayer())) continue;
        glm::vec2 at = GetNode()->ToLocal(YmUIRootObject::Instance().GetCamera().ToWorld(camera->ToScreen(middle)));
        if (GetNode()->Area().Holds(at)) return at;
    }
    return std::nullopt;
}

void GuideMarks::LateUpdate() {
    m_Covered.clear();
    for (int i = 0; i < int(m_Targets.size()); ++i) {
        const std::optional<glm::vec2> at = SeenAt(m_Targets[i].m_GObject.Get());
        if (!at) continue;
        glm::vec2 size = m_Targets[i].HoleSize();
        if (Canvas* canvas = m_Targets[i].m_GObject->FindUp<Canvas>()) // that of an event's scene has larger units on a tablet
            size *= GetNode()->Size().x / canvas->Root().GetNode()->Size().x;
        Node& hole = *m_YmGuideMaskBg->GetNode()->Child(i);
        hole.SetPosition(*at);
        hole.SetSize(size);
        if (IsRound(m_Targets[i])) size = glm::vec2(std::max(size.x, size.y));
        m_Covered.push_back({*at - size / 2.f, *at + size / 2.f});
        if (i == 0) UpdateBtnTarget(*at, size);
    }
}

void GuideMarks::UpdateBtnTarget(glm::vec2 at, glm::vec2 hole) {
    for (Node* mark : {m_BtnTarget.Get(), m_CircleAni->GetNode()}) {
        mark->SetPosition(at);
        mark->SetSize(glm::max(hole, SmallestButton));
    }
    // The hand comes from the lower right, or from where the screen has room for it.
    const Box screen = GetNode()->Area();
    const glm::vec2 mirror(at.x + HandReach > screen.max.x ? -1 : 1, at.y - HandReach < screen.min.y ? -1 : 1);
    const glm::vec2 wrist = at + mirror * glm::vec2(HandReach, -HandReach);
    m_HandTarget->SetPosition(at);
    m_HandTarget->SetScale(glm::vec3(mirror, 1));
    if (m_HandTarget->ActiveSelf()) m_Covered.push_back({glm::min(at, wrist), glm::max(at, wrist)});
}

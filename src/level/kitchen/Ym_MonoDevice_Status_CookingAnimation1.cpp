/*
 * Walks a figure from its home to the slots queued for it, keeps it at work there while they cook,
 * and brings it home when none is left. Update drives the states, and GoOn picks the next slot or
 * the way home. Begin starts each state that has an animation of its own. m_Tick serves two
 * purposes, a share of the way while walking and seconds while at work, so Begin sets it back to
 * 0.
 */
#include "level/kitchen/Ym_MonoDevice_Status_CookingAnimation1.h"

#include "engine/frame/Time.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"
#include "level/kitchen/ToolParts.h"
#include "level/kitchen/Ym_MonoDeviceTool.h"
#include "level/rules/Ym_DeviceTool.h"

void Ym_MonoDevice_Status_CookingAnimation1::Describe(Fields& f) {
    f("m_AniStart", &m_AniStart), f("m_AniStartLoop", &m_AniStartLoop), f("m_AniStart2", &m_AniStart2), f("m_AniEnd", &m_AniEnd);
}

void Ym_MonoDevice_Status_CookingAnimation1::AddTargetTool(Ym_MonoDeviceTool& tool) {
    // Compares waiting slots only. The slot being visited has already left the list, so it can be
    // queued again for another visit.
    if (std::ranges::find(m_DeviceToolList, Ref(&tool)) == m_DeviceToolList.end()) m_DeviceToolList.push_back(&tool);
}

void Ym_MonoDevice_Status_CookingAnimation1::Begin(Status status, const std::string& animation) {
    m_Status = status;
    m_Tick = 0;
    // Walk measures from this point, so a figure whose target vanishes halfway goes on from where
    // it stands.
    m_From = GetNode()->WorldPosition();
    if (auto* animator = GetNode()->Get<Animator>(); animator && !animation.empty()) animator->Play(animation);
}

void Ym_MonoDevice_Status_CookingAnimation1::GoOn(Status way, const std::string& animation) {
    m_TargetTool = nullptr;
    // References that have become null are passed over.
    while (!m_TargetTool && !m_DeviceToolList.empty()) {
        m_TargetTool = m_DeviceToolList.front();
        m_DeviceToolList.erase(m_DeviceToolList.begin());
    }
    if (m_TargetTool) Begin(way, animation);
    else if (m_Status != Init) Begin(End, m_AniEnd);
}

// Depth arrives at half time, so that it passes in front of what it passes.
bool Ym_MonoDevice_Status_CookingAnimation1::Walk(glm::vec3 to, float speed) {
    // The speed is a share of the way per second, so distance does not change the time: 1.5 takes
    // about 0.67 s, 2.6 about 0.38 s.
    m_Tick = std::min(1.f, m_Tick + speed * Time::Delta());
    glm::vec3 part(m_Tick, m_Tick, std::min(1.f, 2 * m_Tick));
    GetNode()->SetWorldPosition(m_From + (to - m_From) * part);
    return m_Tick >= 1;
}

bool Ym_MonoDevice_Status_CookingAnimation1::Done() const {
    if (!m_TargetTool || !m_TargetTool->m_DeviceTool) return true;
    // While others wait, the stay ends after 0.75 s even if this slot still cooks.
    if (!m_DeviceToolList.empty()) return m_Tick > ShortStay;
    auto status = m_TargetTool->m_DeviceTool->Status;
    return status == Ym_DeviceTool::Idle || status == Ym_DeviceTool::Cooking1_DonePre || status == Ym_DeviceTool::Cooking1_Done ||
           status == Ym_DeviceTool::Cooking2;
}

void Ym_MonoDevice_Status_CookingAnimation1::Update() {
    switch (m_Status) {
    case Init: return GoOn(MoveToTarget, m_AniStart);
    case MoveToTarget:
    case MoveToNextTarget: {
        if (!m_TargetTool) return GoOn(MoveToNextTarget, m_AniStart2);
        auto* place = m_TargetTool->GetNode()->FindIn<Ym_MonoDevice_Status_CookingAnimation1Target>(Search::All);
        if (Walk((place ? place->GetNode() : m_TargetTool->GetNode())->WorldPosition(), m_Status == MoveToTarget ? 1.5f : 2.6f))
            Begin(Cooking, m_AniStartLoop);
        return;
    }
    case Cooking:
        m_Tick += Time::Delta();
        if (Done()) GoOn(MoveToNextTarget, m_AniStart2);
        return;
    case End:
        // Slots queued during the walk home stay in the list until Init, where the next Update
        // sets out again.
        if (!Walk(GetNode()->Parent()->WorldPosition(), 1.8f)) return;
        GetNode()->SetPosition(glm::vec3(0));
        m_Status = Init;
        return;
    }
}

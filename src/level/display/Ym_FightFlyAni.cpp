#include "level/display/Ym_FightFlyAni.h"

#include "engine/frame/Time.h"
#include "foundation/core/YmBezier.h"

void Ym_FightFlyAni::SetTarget(Node& target, glm::vec2 control1, glm::vec2 control2, float speed) {
    m_Target = &target;
    m_Tick = 0;
    m_Speed = speed;
    m_StartPos = GetNode()->WorldPosition();
    m_TargetPos = target.WorldPosition();
    m_ControlPos1 = control1;
    m_ControlPos2 = control2;
    float size = GetNode()->Size().x > 0 && target.Size().x > 0 ? target.Size().x / GetNode()->Size().x : 1;
    SetScale(GetNode()->WorldScale(), glm::vec2(target.WorldScale()) * size); // it ends as large as the target
}

void Ym_FightFlyAni::Update() {
    m_Tick = m_Target ? std::min(1.f, m_Tick + Time::Delta() * m_Speed) : 1; // nowhere to go: what it brings arrives at once
    if (m_Target && m_Follows) m_TargetPos = m_Target->WorldPosition();
    float t = m_Eased ? YmBezier::Bezier4(0.f, 0.f, 1.f, 1.f, m_Tick) : m_Tick;
    GetNode()->SetWorldPosition(YmBezier::Bezier4(m_StartPos, m_ControlPos1, m_ControlPos2, m_TargetPos, t));
    GetNode()->SetWorldScale(glm::vec3(YmBezier::Bezier4(m_StartScale, m_WayScale, m_WayScale, m_TargetScale, t), 1));
    if (m_Tick < 1) return;
    if (auto completed = std::exchange(m_OnCompletedCallback, nullptr)) Safely(*this, completed);
    GetNode()->Destroy();
}

void Ym_FightInIconAni::SetTarget(Node& target, float speed) {
    Ym_FightFlyAni::SetTarget(target, GetNode()->WorldPosition(), target.WorldPosition(), speed);
    m_Follows = false;
}

void Ym_FightItemUseAni::SetTarget(Node& target, float speed) {
    glm::vec2 from = GetNode()->WorldPosition(), to = target.WorldPosition();
    Ym_FightFlyAni::SetTarget(target, from - glm::vec2(0, 2), {(from.x + to.x) / 2, to.y - 2}, speed);
    m_Follows = false;
}

void Ym_FightTargetIconAni::SetTarget(Node& target, float speed, bool eased) {
    glm::vec2 from = GetNode()->WorldPosition(), to = target.WorldPosition();
    Ym_FightFlyAni::SetTarget(target, from + glm::vec2(2, 0), to - glm::vec2(2, 0), speed);
    SetScale(m_StartScale, m_StartScale);
    m_Follows = false;
    m_Eased = eased;
}

void Ym_FightOrderItemAni::SetTarget(Node& icon, float speed) {
    glm::vec2 to = icon.WorldPosition();
    Ym_FightFlyAni::SetTarget(icon, to, to, speed);
}

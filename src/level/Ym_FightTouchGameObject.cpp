#include "level/Ym_FightTouchGameObject.h"

#include "engine/Node.h"
#include "engine/Time.h"
#include "level/Ym_FightManager.h"

void Ym_FightTouchGameObject::OnTouchDown() {
    if (Ym_FightManager::Instance().FightState() != Ym_FightState::Start) return;
    m_Touched = true;
    m_Scale = 1 + TouchScaleMul;
    Update();
    if (m_TouchDownCallback) m_TouchDownCallback();

    double now = Time::RealSeconds();
    bool quick = m_TouchedCount > 0 && now - m_LastTouchTime < DoubleTouchTime;
    m_TouchedCount = quick ? m_TouchedCount + 1 : 1;
    m_LastTouchTime = now;
    if (m_TouchedCount == 2 && m_TouchedDoubleCallback) m_TouchedDoubleCallback();
    if (m_TouchedCount == 3) {
        m_TouchedCount = 0;
        if (m_TouchedTrebleCallback) m_TouchedTrebleCallback();
    }
    if (std::exchange(m_NeedResetTouchCount, false)) m_TouchedCount = 0;
}

void Ym_FightTouchGameObject::OnTouchUp() {
    m_Scale = 1;
    if (std::exchange(m_Touched, false)) OnTouched();
}

void Ym_FightTouchGameObject::OnTouchCancel() {
    m_Scale = 1;
    m_Touched = false;
}

void Ym_FightTouchGameObject::SimTouchDownAnimation() {
    m_Scale = 1 + TouchScaleMul;
    Go([self = Ref<Ym_FightTouchGameObject>(this)]() -> Task<> {
        co_await Seconds(0.075f);
        self->m_Scale = 1;
    }).Forget();
}

void Ym_FightTouchGameObject::Update() {
    Node* node = m_LinkedAniTransform ? m_LinkedAniTransform.Get() : GetNode();
    glm::vec3 scale = node->Scale();
    if (!m_EnableTouchScaleAni || (scale.x == m_Scale && scale.y == m_Scale)) return;
    float part = std::clamp((m_Scale > scale.x ? 50.f : 26.f) * Time::Delta(), 0.f, 1.f); // grows faster than it shrinks
    scale.x += (m_Scale - scale.x) * part;
    scale.y += (m_Scale - scale.y) * part;
    if (std::abs(scale.x - m_Scale) < 1e-3f) scale.x = scale.y = m_Scale;
    node->SetScale(scale);
    for (auto& linked : m_LinkedAniTransforms)
        if (linked) linked->SetScale(scale);
}

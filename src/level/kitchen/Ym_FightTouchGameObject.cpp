#include "level/kitchen/Ym_FightTouchGameObject.h"

#include "engine/frame/Time.h"
#include "engine/scene/Node.h"
#include "level/control/Ym_FightManager.h"
#include "level/control/Ym_FightMono.h"

void Ym_FightTouchGameObject::OnTouchDown() {
    Ym_FightManager& controller = Ym_FightManager::Instance();
    if (controller.FightState() != Ym_FightState::Start) return;
    if (controller.FightMono()) controller.FightMono()->m_DeviceTipClick->HideTip();
    m_Touched = true;
    SwellTo(1 + TouchScaleMul);
    if (m_TouchDownCallback) m_TouchDownCallback();

    double now = Time::Now(); // a frame that hangs doesn't part the two taps
    bool quick = m_TouchedCount > 0 && now - m_LastTouchTime < DoubleTouchTime;
    m_TouchedCount = quick ? m_TouchedCount + 1 : 1;
    m_LastTouchTime = now;
    // Two quick taps throw food away; three, for those who often tap by mistake.
    const bool throws = m_TouchedCount == (Ym_FightManager::IsMisTapMode() ? 3 : 2);
    if (m_TouchedCount == 3) m_TouchedCount = 0;
    if (throws && m_ThrowCallback && controller.EnableTouch()) m_ThrowCallback();
    if (std::exchange(m_NeedResetTouchCount, false)) m_TouchedCount = 0;
}

void Ym_FightTouchGameObject::OnTouchUp() {
    ChangeDefaultScale();
    if (std::exchange(m_Touched, false)) OnTouched();
}

void Ym_FightTouchGameObject::OnTouchCancel() {
    ChangeDefaultScale();
    m_Touched = false;
}

void Ym_FightTouchGameObject::SimPress(std::function<void()> then) {
    SwellTo(1 + TouchScaleMul);
    Go([self = Ref<Ym_FightTouchGameObject>(this), then = std::move(then)]() -> Task<> {
        co_await Seconds(0.075f);
        self->ChangeDefaultScale();
        if (self && then) then();
    }).Forget();
}
void Ym_FightTouchGameObject::SimTouchDownAnimation() { SimPress({}); }
void Ym_FightTouchGameObject::SimTouchDown() { SimPress(m_TouchDownCallback); }
void Ym_FightTouchGameObject::SimTouch() {
    SimPress([this] {
        m_Touched = false;
        OnTouched();
    });
}

void Ym_FightTouchGameObject::SwellTo(float scale) {
    if (m_LinkedAni) return m_LinkedAni->SwellTo(scale);
    m_Scale = scale;
    m_TouchAni = m_EnableTouchScaleAni;
    if (scale > 1) Update(); // in this very frame
}

void Ym_FightTouchGameObject::Update() {
    if (!m_TouchAni) return;
    glm::vec3 scale = GetNode()->Scale();
    float part = std::clamp((m_Scale > scale.x ? 50.f : 26.f) * Time::Delta(), 0.f, 1.f); // grows faster than it shrinks
    scale.x += (m_Scale - scale.x) * part;
    scale.y += (m_Scale - scale.y) * part;
    if (std::abs(scale.x - m_Scale) < 1e-3f) scale.x = scale.y = m_Scale, m_TouchAni = false;
    GetNode()->SetScale(scale);
    for (auto& linked : m_LinkedAniTransforms)
        if (linked) linked->SetScale(scale);
}

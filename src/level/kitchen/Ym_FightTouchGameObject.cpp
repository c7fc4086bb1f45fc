/*
 * Turns presses into callbacks and into a swelling of the node. A real press goes through
 * OnTouchDown, which counts taps, and OnTouchUp; a simulated one goes through SimPress and skips
 * the count. SwellTo sets the target size, and Update moves towards it until it is reached.
 */
#include "level/kitchen/Ym_FightTouchGameObject.h"

#include "level/control/Ym_FightManager.h"
#include "level/control/Ym_FightMono.h"

void Ym_FightTouchGameObject::OnTouchDown() {
    Ym_FightManager& controller = Ym_FightManager::Instance();
    if (controller.FightState() != Ym_FightState::Start) return;
    if (controller.FightMono()) controller.FightMono()->m_DeviceTipClick->HideTip();
    m_Touched = true;
    SwellTo(1 + TouchScaleMul);
    if (m_TouchDownCallback) m_TouchDownCallback();

    // Two quick taps throw food away; three, for those who often tap by mistake.
    const bool throws = m_Taps.Tap() == (Ym_FightManager::IsMisTapMode() ? 3 : 2);
    if (throws && m_ThrowCallback && controller.EnableTouch()) m_ThrowCallback();
    // Read after the callbacks, so a reset they ask for ends the series with this tap included.
    if (std::exchange(m_NeedResetTouchCount, false)) m_Taps.End();
}

void Ym_FightTouchGameObject::OnTouchUp() {
    ChangeDefaultScale();
    // Cleared before the call, so one press gives at most one OnTouched; a cancel in between gives
    // none.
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
    m_Swell.To(scale);
    // With the animation switched off, Update returns at once and the scale is left alone.
    m_TouchAni = m_EnableTouchScaleAni;
    if (scale > 1) Update(); // in this very frame
}

void Ym_FightTouchGameObject::Update() {
    if (!m_TouchAni) return;
    // The linked nodes are set after the step, so they get the last scale too before the movement
    // stops.
    m_TouchAni = m_Swell.Step(*GetNode());
    for (auto& linked : m_LinkedAniTransforms)
        if (linked) linked->SetScale(GetNode()->Scale());
}

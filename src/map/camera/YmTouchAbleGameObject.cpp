/*
 * Turns a press on a node of the world into taps, double and treble taps and long presses, and
 * swells the node meanwhile. m_Touched links the ways out of a press: OnTouchDown sets it, a
 * release taps only if it still stands, and a cancel or a completed long press clears it first.
 * Update watches the long press and steps the swell; the simulated touches share Press but bypass
 * ResponseTouchEvent.
 */
#include "map/camera/YmTouchAbleGameObject.h"

#include "engine/frame/Time.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "ui/sound/YmKitchenSoundsManager.h"

#include <glm/geometric.hpp>

namespace {
constexpr float TouchScaleMul = 0.12f, PressedSeconds = 0.5f;
constexpr float LongTouchMoveThreshold = 10; // pixels
} // namespace

void YmTouchAbleGameObject::Describe(Fields& f) {
    f("mEnableButtonClickScaleAni", &mEnableButtonClickScaleAni);
    f("m_LinkedAniTransform", &m_LinkedAniTransform), f("m_LinkedAniTransforms", &m_LinkedAniTransforms);
}

// The scale at this moment is the rest size that the swelling starts from.
void YmTouchAbleGameObject::Start() { m_Swell.goal = m_Swell.rest = GetNode()->Scale(); }

void YmTouchAbleGameObject::Update() {
    // Without a long-press callback the build-up is not told either.
    if (m_Touched && m_TouchedLongTimeCallback) WatchLongPress();
    if (mEnableButtonClickScaleAni) Animate();
}

void YmTouchAbleGameObject::Call(Callback call) {
    if (call) call();
}

// ---------------------------------------------------------------- taps

void YmTouchAbleGameObject::OnTouchDown() {
    if (!ResponseTouchEvent) return;
    m_LastTouchTime = Time::RealSeconds();
    m_Touched = true;
    m_LongTouched_StartPos = Input::MousePosition();
    Press();
    Call(m_TouchDownCallback);

    // The plain down callback has been called by now, for the second and third tap as well.
    const int taps = m_Taps.Tap();
    if (taps == 2) OnTouchedDouble();
    if (taps == 3) OnTouchedTreble();
}

void YmTouchAbleGameObject::OnPointerUp(PointerEvent& event) {
    // A flick can end in the very frame in which the drag's mask first lies over it, before any exit is told.
    if (!event.hit || !event.hit.node->IsBelow(GetNode())) OnTouchCancel();
    OnTouchUp();
}

void YmTouchAbleGameObject::OnTouchUp() {
    if (!ResponseTouchEvent) return;
    m_Swell.To(1);
    // A cancelled or long press has cleared the flag, so it ends here without sound or tap.
    if (!std::exchange(m_Touched, false)) return;
    YmKitchenSoundsManager::Instance().PlayButtonSound(); // not at the press, which may begin a drag
    OnTouched();
}

void YmTouchAbleGameObject::OnTouchCancel() {
    m_Touched = false;
    m_Swell.To(1);
}

// ---------------------------------------------------------------- long presses

void YmTouchAbleGameObject::SetTouchedLongTimeCallbackAction(Callback call, float seconds) {
    m_TouchedLongTimeCallback = std::move(call);
    m_LongTouchedTime = seconds;
}

void YmTouchAbleGameObject::SetTouchedLongTimeTriggerCallback(Callback call, float seconds) {
    m_TouchedLongTimeTriggerCallback = std::move(call);
    m_LongTouchTriggerThreshold = seconds;
}

void YmTouchAbleGameObject::WatchLongPress() {
    // With the default 1 and 0.2 seconds, a still finger gets the build-up call in each frame
    // after 0.2 and the long press once after 1.
    double held = Time::RealSeconds() - m_LastTouchTime;
    if (glm::distance(m_LongTouched_StartPos, Input::MousePosition()) > LongTouchMoveThreshold) OnTouchUp();
    else if (held > m_LongTouchedTime) OnTouchLong();
    else if (held > m_LongTouchTriggerThreshold) OnLongTouchBeginTrigger();
}

void YmTouchAbleGameObject::OnTouchLong() {
    if (!ResponseTouchEvent) return;
    // Cleared before the callback, so that the watch stops and the later release is no tap.
    m_Touched = false;
    Call(m_TouchedLongTimeCallback);
}

// ---------------------------------------------------------------- simulated

void YmTouchAbleGameObject::SimTouchDownAnimation() { Simulate(200, {}).Forget(); }

void YmTouchAbleGameObject::SimTouchDown() {
    Simulate(100, [this] { Call(m_TouchDownCallback); }).Forget();
}

void YmTouchAbleGameObject::SimTouch() {
    Simulate(100, [this] {
        m_Touched = false;
        OnTouched();
    }).Forget();
}

Task<> YmTouchAbleGameObject::Simulate(int milliseconds, Callback then) {
    Press();
    co_await Milliseconds(milliseconds);
    m_Swell.To(1);
    // The callbacks use this, so they run only if the component outlived the wait.
    if (Alive()) Call(std::move(then));
}

// ---------------------------------------------------------------- the pressed look

void YmTouchAbleGameObject::Press() {
    if (!mEnableButtonClickScaleAni) return;
    m_Swell.To(1 + TouchScaleMul);
    // Even under a finger that stays down, the node shrinks back after about half a second.
    UpdateDefaultTick = PressedSeconds;
    GetNode()->SetScale(glm::vec3(m_Swell.goal, GetNode()->Scale().z)); // at once
    ResizeLinked();
}

void YmTouchAbleGameObject::Animate() {
    if (m_Swell.Step(*GetNode())) ResizeLinked();
    else if (m_Swell.goal != m_Swell.rest && (UpdateDefaultTick -= Time::Delta()) < 0) m_Swell.To(1);
}

void YmTouchAbleGameObject::ResizeLinked() {
    if (m_LinkedAniTransform) m_LinkedAniTransform->SetScale(GetNode()->Scale());
    for (auto& linked : m_LinkedAniTransforms)
        if (linked) linked->SetScale(GetNode()->Scale());
}

#pragma once
#include "engine/input/Events.h"
#include "ui/touch/Press.h"

// What the player taps in a kitchen: counts quick taps, and swells under the finger. Taps count when the finger comes down,
// and only while the level runs.
class Ym_FightTouchGameObject : public Component, public PointerDownHandler, public PointerUpHandler, public PointerExitHandler {
public:
    static constexpr float TouchScaleMul = 0.135f;

    bool m_EnableTouchScaleAni = true;
    Ref<Ym_FightTouchGameObject> m_LinkedAni;     // swells in this one's place
    std::vector<Ref<Node>> m_LinkedAniTransforms; // swell along

    void SetToucheDownCallbackAction(std::function<void()> call) { m_TouchDownCallback = std::move(call); }
    void SetThrowCallbackAction(std::function<void()> call) { m_ThrowCallback = std::move(call); }
    void ResetTouchCount() { m_NeedResetTouchCount = true; } // the present tap belongs to no series

    void OnTouchDown();
    void OnTouchUp();
    void OnTouchCancel();
    virtual void OnTouched() {} // released over it

    // A lesson presses it, whatever the level's state, and no tap is counted.
    void SimTouchDownAnimation();
    void SimTouchDown(); // then it acts as under a finger that comes down
    void SimTouch();     // then it acts as when the finger leaves

    void OnPointerDown(PointerEvent&) override { OnTouchDown(); }
    void OnPointerUp(PointerEvent&) override { OnTouchUp(); }
    void OnPointerExit(PointerEvent&) override { OnTouchCancel(); }
    void OnDisable() override { OnTouchCancel(); } // a served dish leaves its place as it was
    void Update() override;

private:
    bool m_Touched = false, m_NeedResetTouchCount = false;
    QuickTaps m_Taps;
    Swell m_Swell{.speed = 50, .speedBack = 26};
    bool m_TouchAni = false; // it is on its way there; at rest others may move it
    void SimPress(std::function<void()> then);
    void SwellTo(float scale);
    void ChangeDefaultScale() { SwellTo(1); }
    std::function<void()> m_TouchDownCallback, m_ThrowCallback;
};

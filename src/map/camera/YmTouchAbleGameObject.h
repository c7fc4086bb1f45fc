#pragma once
#include "ui/touch/Press.h"

#include "engine/input/Events.h"

// Something in the world that can be tapped, by the Collider of its node or of one below. It grows while it is pressed.
class YmTouchAbleGameObject : public Component, public PointerDownHandler, public PointerUpHandler, public PointerExitHandler {
    COMPONENT(YmTouchAbleGameObject)
public:
    using Callback = std::function<void()>;

    bool ResponseTouchEvent = true; // false: only simulated touches count
    bool mEnableButtonClickScaleAni = true;
    Ref<Node> m_LinkedAniTransform; // these grow with it
    std::vector<Ref<Node>> m_LinkedAniTransforms;
    Callback m_TouchDownCallback, m_TouchedCallback, m_TouchedDoubleCallback, m_TouchedTrebleCallback;

    void SetToucheDownCallbackAction(Callback call) { m_TouchDownCallback = std::move(call); }
    void SetTouchedCallbackAction(Callback call) { m_TouchedCallback = std::move(call); }
    void SetTouchedDoubleCallbackAction(Callback call) { m_TouchedDoubleCallback = std::move(call); }
    void SetTouchedTrebleCallbackAction(Callback call) { m_TouchedTrebleCallback = std::move(call); }
    void SetTouchedLongTimeCallbackAction(Callback call, float seconds = 1);
    void SetTouchedLongTimeTriggerCallback(Callback call, float seconds = 0.2f); // in each frame while a long press builds up

    // Without a finger. They return at once.
    virtual void SimTouchDownAnimation();
    virtual void SimTouchDown();
    virtual void SimTouch();

    void OnPointerDown(PointerEvent&) override { OnTouchDown(); }
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerExit(PointerEvent&) override { OnTouchCancel(); }
    void Describe(Fields& f) override;
    void Start() override;
    void Update() override;

protected:
    bool IsTouched() const { return m_Touched; }
    virtual void OnTouchDown();
    virtual void OnTouchCancel();
    virtual void OnTouchUp();
    virtual void OnTouched() { Call(m_TouchedCallback); }
    virtual void OnTouchedDouble() { Call(m_TouchedDoubleCallback); }
    virtual void OnTouchedTreble() { Call(m_TouchedTrebleCallback); }
    virtual void OnTouchLong();
    virtual void OnLongTouchBeginTrigger() { Call(m_TouchedLongTimeTriggerCallback); }

private:
    bool m_Touched = false; // it may still end as a tap
    QuickTaps m_Taps;
    double m_LastTouchTime = 0; // real seconds

    Callback m_TouchedLongTimeCallback, m_TouchedLongTimeTriggerCallback;
    float m_LongTouchedTime = 1, m_LongTouchTriggerThreshold = 0.2f;
    glm::vec2 m_LongTouched_StartPos{0};

    Swell m_Swell{.speed = 30};
    float UpdateDefaultTick = 0; // seconds until a pressed look springs back

    static void Call(Callback call); // by a copy: it may replace itself
    void Press();
    Task<> Simulate(int milliseconds, Callback then);
    void WatchLongPress();
    void Animate();
    void ResizeLinked();
};

class MapTouchAbleGameObject : public YmTouchAbleGameObject { // on the world map
    COMPONENT(MapTouchAbleGameObject)
};

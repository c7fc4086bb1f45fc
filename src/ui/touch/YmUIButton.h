#pragma once
#include "engine/draw/Drawable.h"
#include "engine/input/Events.h"
#include "ui/touch/Press.h"

#include <functional>

// Every tappable control of the interface: taps, double taps, long presses, touch down and up. Presses are spaced out over
// all buttons, and only one button is held at a time.
class YmUIButton : public Component,
                   public PointerDownHandler,
                   public PointerUpHandler,
                   public PointerClickHandler,
                   public PointerEnterHandler,
                   public PointerExitHandler,
                   public ScopeChanger {
    COMPONENT(YmUIButton)
public:
    using Callback = std::function<void()>;

    bool m_CanQuickTouch = false; // no pause after a tap, and a shorter one between presses
    bool m_EnableTouchScaleAni = true;
    float m_ButtonTouchScale = 1; // how much it grows: 1 is a tenth
    std::string m_Class, m_Path;  // who bound it, and where; for the log

    bool Enable() const { return m_Enable; }
    void SetEnable(bool enable);
    // Its dialog's switch, apart from its own: a locked button hears no finger, and a press under way ends.
    bool Locked() const { return !Enabled(); }
    void SetLocked(bool locked) { SetEnabled(!locked); }

    static YmUIButton& BindEventTouched(Node& node, Callback touched, bool quick = false); // the node becomes a button

    void SetTouchedCallBack(Callback callback) { m_OnTouchedCallBack = std::move(callback); }
    void SetLongTouchCallBack(Callback callback, float delta = 0.5f); // again and again while it is held
    void SetDoubleTouchCallBack(Callback callback) { m_OnDoubleTouchCallBack = std::move(callback); }
    void SetTouchDownCallBack(Callback callback) { m_TouchDownCallBack = std::move(callback); }
    void SetTouchUpCallBack(std::function<void(bool pressed)> callback) { m_TouchUpCallBack = std::move(callback); }
    void SetTouchEnterCallBack(Callback callback) { m_TouchEnterCallBack = std::move(callback); }
    void SetTouchExitCallBack(Callback callback) { m_TouchExitCallBack = std::move(callback); }

    void SimTouched(); // a tutorial's tap
    virtual void ResetAnimation();
    virtual void OnTouchedCallBack();
    virtual void OnTouched() {} // a tap that nobody listens to

    // ---- all buttons together
    static bool UIButtonTouched();       // one is held: no other accepts a press
    static bool PointerDownInUIButton(); // a pointer is down on one, also on a disabled one: the world below ignores it
    static bool CanUIButtonTouch(bool quickTouch);
    static void UIButtonTouchdown();
    static void SetSoundCallBack(Callback callback);
    static void SetGlobalCallBack(Callback callback);

    void Describe(Fields& f) override;
    void OnAdded() override;
    void OnEnable() override;
    void OnDisable() override;
    void Update() override;
    void Enter(DrawScope& scope) override; // darker while it is held
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerClick(PointerEvent& event) override;
    void OnPointerEnter(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;

private:
    struct Shared;
    static Shared& All();
    void Hold(bool held);
    void SetPointerDown(bool down);

    bool m_Enable = true;
    float m_QuickTouchTick = 0; // pause left after a tap
    Swell m_Swell;
    float m_LongTouchTick = 0.5f;
    double m_LongTouchCurrentTick = 0; // when the next long-press call is due; 0: none
    QuickTaps m_Taps;
    bool m_TouchDown = false; // pressed, and neither tapped nor left yet
    bool m_PointerDown = false;
    int m_HeldBy = 0; // the pointer that pressed it

    Callback m_OnTouchedCallBack, m_OnLongTouchCallBack, m_OnDoubleTouchCallBack;
    Callback m_TouchDownCallBack, m_TouchEnterCallBack, m_TouchExitCallBack;
    std::function<void(bool)> m_TouchUpCallBack;
};

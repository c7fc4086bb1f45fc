#include "ui/touch/YmUIButton.h"

#include "engine/core/Service.h"
#include "engine/frame/Time.h"
#include "engine/scene/Fields.h"
#include "foundation/core/YmDebug.h"

struct YmUIButton::Shared {
    const YmUIButton* held = nullptr;
    int pointersDown = 0; // buttons with a pointer on them
    double nextTouchTick = 0;
    Callback sound, global;
};
YmUIButton::Shared& YmUIButton::All() { return Instances::Of<Shared>(); }

namespace {
// A callback may replace itself, or end the button that holds it.
template <class F, class... Args>
void Run(F callback, Args... args) {
    if (callback) callback(args...);
}
} // namespace

void YmUIButton::Describe(Fields& f) {
    f("enable", &m_Enable);
    f("quick", &m_CanQuickTouch);
    f("grows", &m_EnableTouchScaleAni);
    f("growth", &m_ButtonTouchScale);
}

// ---------------------------------------------------------------- all buttons together

bool YmUIButton::UIButtonTouched() { return All().held; }
bool YmUIButton::PointerDownInUIButton() { return All().pointersDown > 0; }

bool YmUIButton::CanUIButtonTouch(bool quickTouch) { return Time::RealSeconds() > All().nextTouchTick + (quickTouch ? 0.05 : 0.2); }
void YmUIButton::UIButtonTouchdown() { All().nextTouchTick = Time::RealSeconds(); }
void YmUIButton::SetSoundCallBack(Callback callback) { All().sound = std::move(callback); }
void YmUIButton::SetGlobalCallBack(Callback callback) { All().global = std::move(callback); }

void YmUIButton::Hold(bool held) {
    if (held) All().held = this;
    else if (All().held == this) All().held = nullptr;
}

void YmUIButton::SetPointerDown(bool down) {
    if (m_PointerDown == down) return;
    m_PointerDown = down;
    All().pointersDown += down ? 1 : -1;
}

// ---------------------------------------------------------------- one button

YmUIButton& YmUIButton::BindEventTouched(Node& node, Callback touched, bool quick) {
    YmUIButton& button = *node.GetOrAdd<YmUIButton>();
    button.m_CanQuickTouch |= quick;
    button.SetTouchedCallBack(std::move(touched));
    return button;
}

void YmUIButton::SetEnable(bool enable) {
    m_Enable = enable;
    if (enable) return;
    if (All().held == this) { // its release won't be listened to
        Hold(false);
        SetPointerDown(false);
        if (m_EnableTouchScaleAni) m_Swell.To(1);
    }
    m_LongTouchCurrentTick = 0;
}

void YmUIButton::SetLongTouchCallBack(Callback callback, float delta) {
    m_OnLongTouchCallBack = std::move(callback);
    m_LongTouchTick = delta;
}

void YmUIButton::OnAdded() { m_Swell.rest = m_Swell.goal = GetNode()->Scale(); }

void YmUIButton::OnEnable() {
    m_TouchDown = false;
    ResetAnimation();
}

void YmUIButton::OnDisable() {
    Hold(false);
    SetPointerDown(false);
    m_TouchDown = false;
}

void YmUIButton::OnPointerDown(PointerEvent& event) {
    SetPointerDown(true);
    if (!m_Enable) return;
    if (!m_CanQuickTouch && m_QuickTouchTick > 0) return;
    if (!CanUIButtonTouch(m_CanQuickTouch) || UIButtonTouched()) return;
    Hold(true);
    m_HeldBy = event.id;
    UIButtonTouchdown();
    Run(All().global);
    Run(All().sound);
    if (m_EnableTouchScaleAni) m_Swell.To(1 + 0.1f * m_ButtonTouchScale);
    if (m_OnLongTouchCallBack) m_LongTouchCurrentTick = Time::RealSeconds() + m_LongTouchTick;
    if (m_OnDoubleTouchCallBack && m_Taps.Tap() == 2) {
        m_Taps.End();
        Run(m_OnDoubleTouchCallBack);
    }
    m_TouchDown = true;
    Run(m_TouchDownCallBack);
}

void YmUIButton::OnPointerUp(PointerEvent& event) {
    if (All().held == this && m_HeldBy != event.id) return; // a second finger doesn't end the first one's press
    SetPointerDown(false);
    if (!m_Enable) return;
    if (m_EnableTouchScaleAni) m_Swell.To(1);
    m_LongTouchCurrentTick = 0;
    Run(m_TouchUpCallBack, m_TouchDown);
    Hold(false);
}

void YmUIButton::OnPointerClick(PointerEvent&) {
    if (m_EnableTouchScaleAni) m_Swell.To(1);
    if (!m_TouchDown) return;
    m_TouchDown = false;
    OnTouchedCallBack();
}

void YmUIButton::OnPointerEnter(PointerEvent&) {
    if (m_Enable) Run(m_TouchEnterCallBack);
}

void YmUIButton::OnPointerExit(PointerEvent& event) {
    if (All().held == this && m_HeldBy != event.id) return;
    SetPointerDown(false);
    if (!m_Enable) return;
    if (m_EnableTouchScaleAni) m_Swell.To(1);
    m_TouchDown = false;
    m_LongTouchCurrentTick = 0;
    Run(m_TouchExitCallBack);
    Run(m_TouchUpCallBack, false);
    Hold(false);
}

void YmUIButton::OnTouchedCallBack() {
    if (!Alive()) return;
    if (!m_CanQuickTouch) m_QuickTouchTick = 0.2f;
    if (m_OnTouchedCallBack) Run(m_OnTouchedCallBack);
    else OnTouched();
}

void YmUIButton::SimTouched() {
    if (Alive() && (m_CanQuickTouch || m_QuickTouchTick <= 0)) OnTouchedCallBack();
}

void YmUIButton::Update() {
    if (!m_CanQuickTouch && m_QuickTouchTick > 0) m_QuickTouchTick -= Time::UnscaledDelta();

    double now = Time::RealSeconds();
    if (m_OnLongTouchCallBack && m_TouchDown && m_LongTouchCurrentTick > 0 && now >= m_LongTouchCurrentTick) {
        m_LongTouchCurrentTick = now + m_LongTouchTick;
        Run(m_OnLongTouchCallBack);
    }
    if (m_EnableTouchScaleAni && Alive()) m_Swell.Step(*GetNode());
}

void YmUIButton::Enter(DrawScope& scope) {
    if (All().held == this) scope.tint = scope.tint * Colour{0.86f, 0.82f, 0.86f, 1};
}

void YmUIButton::ResetAnimation() {
    if (!m_EnableTouchScaleAni) return;
    m_Swell.To(1);
    if (Alive() && GetNode()->Alive()) GetNode()->SetScale(glm::vec3(m_Swell.rest, 1));
    else YmDebug::LogWarning("YmUIButton绑定的对象[{}]:[{}]已被销毁！", m_Class, m_Path);
}

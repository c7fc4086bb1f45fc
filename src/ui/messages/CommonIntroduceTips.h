#pragma once
#include "engine/motion/Animator.h"
#include "ui/dialogs/BareDialog.h"

// The base of the screens that explain an event. The dialog below stays visible.
class CommonIntroduceTips : public BareDialog {
public:
    void OnConfig() override;
    void OnAnimationIn() override;

private:
    Child<Animator> _animator{this, ""};
    Tap m_OnClose{this, "Bg/btn_close", &CommonIntroduceTips::OnClosed}; // at once, without a sound

    Task<> ComeIn();
};

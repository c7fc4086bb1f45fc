#pragma once
#include "engine/motion/Animator.h"
#include "ui/dialogs/YmUIDialog.h"

// The base of the screens that explain an event. The dialog below stays visible.
class CommonIntroduceTips : public YmUIDialog {
public:
    void Init(Node* node) override;
    void OnConfig() override;
    void OnShow() override;
    void OnAnimationIn() override;

private:
    Child<Animator> _animator{this, ""};
    Tap m_OnClose{this, "Bg/btn_close", &CommonIntroduceTips::OnClosed}; // at once, without a sound

    Task<> ComeIn();
};

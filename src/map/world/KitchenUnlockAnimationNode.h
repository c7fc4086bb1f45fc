#pragma once
#include "engine/motion/Animator.h"
#include "ui/dialogs/Bound.h"
#include "ui/touch/YmInputController.h"

// Celebrates a new restaurant over the whole screen, and goes.
class KitchenUnlockAnimationNode final : public Component, public Bound, public YmEscapeListener {
    COMPONENT(KitchenUnlockAnimationNode)
public:
    static Task<> ShowAnimation(); // it ends, whatever is missing

    bool OnEscapePressed() override { return true; }
    void Awake() override;

private:
    Child<Animator> _animator{this, "bg/ani"};

    Task<> Fanfare();
};

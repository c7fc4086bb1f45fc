#pragma once
#include "engine/motion/Animator.h"
#include "ui/dialogs/YmUIDialog.h"

// A dialog's own way in, for OnAnimationIn: plays the state, then OnShowed. False when it was closed or covered before.
Task<bool> PlayEntrance(Ref<YmUIDialog> dialog, Animator& animator, std::string state);

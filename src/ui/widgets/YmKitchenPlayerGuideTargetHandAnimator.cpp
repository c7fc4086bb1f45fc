/*
 * Writes the kind of touch into the "click" integer of the node's Animator, if there is one.
 */
#include "ui/widgets/YmKitchenPlayerGuideTargetHandAnimator.h"

#include "engine/motion/Animator.h"
#include "engine/scene/Node.h"

void YmKitchenPlayerGuideTargetHandAnimator::Show(int click) {
    if (auto* animator = GetNode()->Get<Animator>()) animator->SetInteger("click", click);
}

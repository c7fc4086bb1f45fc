#include "ui/looks/AnimationEventHandler.h"

#include "engine/scene/Fields.h"

void AnimationEventHandler::Describe(Fields& f) { f.Call("OnAnimationEventTriggered", &AnimationEventHandler::OnAnimationEventTriggered); }
void AnimationEventHandler1::Describe(Fields& f) {
    f.Call("OnAnimationEventTriggered1", &AnimationEventHandler1::OnAnimationEventTriggered1);
}
void AnimationEventHandler2::Describe(Fields& f) {
    f.Call("OnAnimationEventTriggered2", &AnimationEventHandler2::OnAnimationEventTriggered2);
}

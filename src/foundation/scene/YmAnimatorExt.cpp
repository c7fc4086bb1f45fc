/*
 * Turns animator states and the calls placed in their clips into tasks that can be awaited. The
 * clip calls a trigger, the trigger runs the function in its slot, and that function completes the
 * waiting task with true. The clip's end completes it with false, so a wait doesn't hang on a
 * moment that its clip lacks.
 */
#include "foundation/scene/YmAnimatorExt.h"

#include "engine/scene/Node.h"

void YmAnimatorEventTrigger::Describe(Fields& f) {
    f.Call("OnTrigger_1", &YmAnimatorEventTrigger::OnTrigger_1);
    f.Call("OnTrigger_2", &YmAnimatorEventTrigger::OnTrigger_2);
    f.Call("OnTrigger_3", &YmAnimatorEventTrigger::OnTrigger_3);
}

std::function<void()>* YmAnimatorExt::Slot(YmAnimatorEventTrigger& trigger, YmAnimatorEventTriggerEnum which) {
    switch (which) {
    case YmAnimatorEventTriggerEnum::Trigger_1: return &trigger.Event1;
    case YmAnimatorEventTriggerEnum::Trigger_2: return &trigger.Event2;
    case YmAnimatorEventTriggerEnum::Trigger_3: return &trigger.Event3;
    }
    return nullptr;
}

Task<bool> YmAnimatorExt::PlayAsync(Animator& animator, std::string animationName) {
    if (!animator.HasState(animationName)) co_return false;
    animator.GetNode()->SetActive(true);
    animator.Play(animationName);
    co_return co_await animator.End(animationName);
}

Task<bool> YmAnimatorExt::PlayAsync(Animator& animator, std::string animationName, YmAnimatorEventTrigger& trigger,
                                    YmAnimatorEventTriggerEnum which) {
    // Both checks come before the node is switched on, so false here leaves everything as it was.
    if (!Slot(trigger, which) || !animator.HasState(animationName)) co_return false;
    animator.GetNode()->SetActive(true);
    animator.Play(animationName);
    co_return co_await Moment(animator, animationName, trigger, which);
}

Task<bool> YmAnimatorExt::ThenAsync(Animator& animator, YmAnimatorEventTrigger& trigger, YmAnimatorEventTriggerEnum which) {
    // The state's name is taken at the call, so the wait is bound to what plays now.
    return Moment(animator, animator.StateName(), trigger, which);
}

// Ends with the clip in which the moment lies, should it never come.
Task<bool> YmAnimatorExt::Moment(Animator& animator, std::string animationName, YmAnimatorEventTrigger& trigger,
                                 YmAnimatorEventTriggerEnum which) {
    // A slot holds one function: a second wait on the same moment replaces the first, which then
    // ends only with its clip.
    auto* slot = Slot(trigger, which);
    if (!slot) co_return false;
    Completion<bool> moment;
    *slot = [moment]() mutable { moment.Set(true); };
    // Both are parameters, not captures: a coroutine keeps its parameters in its own frame, while
    // captures would go with this temporary lambda.
    [](Completion<bool> end, Completion<bool> moment) -> Task<> {
        co_await end;
        moment.Set(false);
    }(animator.End(animationName), moment)
                                                             .Forget();
    co_return co_await moment;
}

Task<bool> YmAnimatorExt::ThenAsyncCompleted(Animator& animator, std::string animationName) {
    if (!animator.HasState(animationName)) co_return false;
    co_return co_await animator.End(animationName);
}

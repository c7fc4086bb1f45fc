#include "foundation/scene/YmAnimatorExt.h"

#include "engine/scene/Node.h"

namespace {

// Holds the callback that waits for a clip's end.
class YmAnimatorEventReceiver final : public Component {
    COMPONENT(YmAnimatorEventReceiver)
public:
    std::string animationName;
    std::function<void()> EventDelegate;

    Task<> Wait(Completion<bool> end) {
        int order = ++m_Order;
        bool came = co_await end;
        if (order != m_Order) co_return;
        auto call = std::exchange(EventDelegate, nullptr); // which may play the next one here
        if (came && call) call();
    }

private:
    int m_Order = 0;
};

Task<> CallNextFrame(std::function<void()> call) {
    co_await NextFrame();
    call();
}

void SwitchOn(Animator& animator) { animator.GetNode()->SetActive(true); }

} // namespace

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

void YmAnimatorExt::Play(Animator& animator, std::string animationName, std::function<void()> complete) {
    if (!animator.Alive()) return;
    if (!animator.Play(animationName)) { // in the next frame: it may well play the same again
        if (complete) CallNextFrame(std::move(complete)).Forget();
        return;
    }
    auto* receiver = animator.GetNode()->GetOrAdd<YmAnimatorEventReceiver>();
    receiver->animationName = animationName;
    receiver->EventDelegate = std::move(complete);
    receiver->Wait(animator.End(animationName)).Forget();
}

void YmAnimatorExt::ClearAnimationEvent(Animator& animator, std::string_view animationName) {
    auto* receiver = animator.GetNode()->Get<YmAnimatorEventReceiver>();
    if (receiver && receiver->animationName == animationName) receiver->EventDelegate = nullptr;
}

Task<bool> YmAnimatorExt::PlayAsync(Animator& animator, std::string animationName) {
    if (!animator.HasState(animationName)) co_return false;
    SwitchOn(animator);
    animator.Play(animationName);
    co_return co_await animator.End(animationName);
}

Task<bool> YmAnimatorExt::PlayAsync(Animator& animator, std::string animationName, YmAnimatorEventTrigger& trigger,
                                    YmAnimatorEventTriggerEnum which) {
    if (!Slot(trigger, which) || !animator.HasState(animationName)) co_return false;
    SwitchOn(animator);
    animator.Play(animationName);
    co_return co_await Moment(animator, animationName, trigger, which);
}

Task<bool> YmAnimatorExt::ThenAsync(Animator& animator, YmAnimatorEventTrigger& trigger, YmAnimatorEventTriggerEnum which) {
    return Moment(animator, animator.StateName(), trigger, which);
}

// Ends with the clip in which the moment lies, should it never come.
Task<bool> YmAnimatorExt::Moment(Animator& animator, std::string animationName, YmAnimatorEventTrigger& trigger,
                                 YmAnimatorEventTriggerEnum which) {
    auto* slot = Slot(trigger, which);
    if (!slot) co_return false;
    Completion<bool> moment;
    *slot = [moment]() mutable { moment.Set(true); };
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

#pragma once
#include "engine/motion/Animator.h"

// Three moments that authors place in clips, with the calls OnTrigger_1 to OnTrigger_3.
enum class YmAnimatorEventTriggerEnum { Trigger_1 = 1, Trigger_2 = 2, Trigger_3 = 3 };

class YmAnimatorEventTrigger final : public Component {
    COMPONENT(YmAnimatorEventTrigger)
public:
    std::function<void()> Event1, Event2, Event3;

    void OnTrigger_1() { Call(Event1); }
    void OnTrigger_2() { Call(Event2); }
    void OnTrigger_3() { Call(Event3); }
    void Describe(Fields& f) override;

private:
    static void Call(std::function<void()> event) {
        if (event) event();
    }
};

// Plays a state, and ends when its clip has run to its end.
class YmAnimatorExt {
public:
    // From its start, and switches the node on. True at the end; false when there is no such state, when something else is
    // played, or when the node goes.
    static Task<bool> PlayAsync(Animator& animator, std::string animationName);
    static Task<bool> PlayAsync(Animator& animator, std::string animationName, YmAnimatorEventTrigger& trigger,
                                YmAnimatorEventTriggerEnum which);
    static Task<bool> ThenAsync(Animator& animator, YmAnimatorEventTrigger& trigger, YmAnimatorEventTriggerEnum which);
    static Task<bool> ThenAsyncCompleted(Animator& animator, std::string animationName); // plays nothing

private:
    static std::function<void()>* Slot(YmAnimatorEventTrigger& trigger, YmAnimatorEventTriggerEnum which); // none for any other number
    static Task<bool> Moment(Animator& animator, std::string animationName, YmAnimatorEventTrigger& trigger,
                             YmAnimatorEventTriggerEnum which);
};

#pragma once
#include "engine/scene/Component.h"

#include <functional>

// Clips call these by the handlers' names; code says what happens then.
class AnimationEventRelay : public Component {
public:
    std::function<void()> EventDelegate;

protected:
    void Call() {
        if (auto call = EventDelegate) call(); // which may set another one
    }
};

class AnimationEventHandler final : public AnimationEventRelay {
    COMPONENT(AnimationEventHandler)
public:
    void OnAnimationEventTriggered() { Call(); }
    void Describe(Fields& f) override;
};

class AnimationEventHandler1 final : public AnimationEventRelay {
    COMPONENT(AnimationEventHandler1)
public:
    void OnAnimationEventTriggered1() { Call(); }
    void Describe(Fields& f) override;
};

class AnimationEventHandler2 final : public AnimationEventRelay {
    COMPONENT(AnimationEventHandler2)
public:
    void OnAnimationEventTriggered2() { Call(); }
    void Describe(Fields& f) override;
};

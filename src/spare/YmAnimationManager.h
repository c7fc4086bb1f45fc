#pragma once
#include "engine/motion/Animator.h"
#include "foundation/core/YmSingleton.h"

#include <map>

enum class YmAnimatorEvent {
    BEGIN = 1, // a state is entered
    END = 2,   // its clip has run once, or it is left before that; once a visit
};

using OnAnimationEventListener = std::function<void(const Animator::Notice& state, YmAnimatorEvent event)>;

// One listener for each animator: a new one replaces it, and it goes with the animator.
class YmAnimationManager : public YmSingleton<YmAnimationManager> {
public:
    static void SetAnimationLisitener(Animator& animator, OnAnimationEventListener listener);
    static void RemoveAnimationLisitener(Animator& animator);
    static void DispatchAnimationEvent(Animator& animator, const Animator::Notice& state, YmAnimatorEvent event);
    static const AnimationClip* GetAnimationClip(const Animator* animator, std::string_view name); // the first of that name

private:
    struct Entry {
        OnAnimationEventListener listener;
        Subscription notices;
    };
    std::map<const Animator*, Entry> _listeners;
};

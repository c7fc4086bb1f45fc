#include "spare/YmAnimationManager.h"

void YmAnimationManager::SetAnimationLisitener(Animator& animator, OnAnimationEventListener listener) {
    auto [entry, isNew] = Instance()._listeners.try_emplace(&animator);
    entry->second.listener = std::move(listener);
    if (!isNew) return;
    entry->second.notices = animator.Listen([&animator](const Animator::Notice& notice) {
        using Kind = Animator::Notice::Kind;
        if (notice.kind == Kind::Entered) DispatchAnimationEvent(animator, notice, YmAnimatorEvent::BEGIN);
        if (notice.kind == Kind::Ended || notice.early) DispatchAnimationEvent(animator, notice, YmAnimatorEvent::END);
    });
    animator.Own(Subscription([&animator] { Instance()._listeners.erase(&animator); }));
}

void YmAnimationManager::RemoveAnimationLisitener(Animator& animator) {
    if (auto entry = Instance()._listeners.find(&animator); entry != Instance()._listeners.end()) entry->second.listener = nullptr;
}

void YmAnimationManager::DispatchAnimationEvent(Animator& animator, const Animator::Notice& state, YmAnimatorEvent event) {
    auto entry = Instance()._listeners.find(&animator);
    if (entry == Instance()._listeners.end() || !entry->second.listener) return;
    auto listener = entry->second.listener; // it may remove itself
    listener(state, event);
}

const AnimationClip* YmAnimationManager::GetAnimationClip(const Animator* animator, std::string_view name) {
    if (!animator || name.empty()) return nullptr;
    for (const Animator::State& state : animator->States())
        if (state.clip && state.clip->Name() == name) return state.clip.Get();
    return nullptr;
}

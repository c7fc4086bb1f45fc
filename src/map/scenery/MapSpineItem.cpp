#include "map/scenery/MapSpineItem.h"

#include "engine/core/Random.h"

void MapSpineItem::Start() {
    if (!_skeleton) return;
    for (auto& clip : _skeleton->Clips()) _animations.push_back(clip->Name());
    if (_animations.empty()) return;
    const bool alone = _animations.size() < 2;
    _skeleton->Play(_animations[0], alone);
    if (alone) return;
    Own(_skeleton->Listen([this](const Puppet::Notice& notice) {
        if (notice.kind == Puppet::Notice::Kind::Completed) OnRoleAnimationComplete(notice.clip);
    }));
}

void MapSpineItem::OnRoleAnimationComplete(const std::string& completed) {
    constexpr float mixSeconds = 0.2f;
    Random::Shared().Shuffle(_animations);
    const std::string& next = _animations[_animations[0] == completed ? 1 : 0];
    _skeleton->SetMix(completed, next, GetNode()->Name() == "selfie_girl" ? 0 : mixSeconds);
    _skeleton->Play(next);
}

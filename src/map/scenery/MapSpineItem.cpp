/*
 * Chains a puppet's clips at random. Start gathers their names and plays the first, and from then
 * on each completion notice shuffles the names and starts one that differs from the finished clip.
 * With a single clip there is nothing to choose, so no listener is registered.
 */
#include "engine/core/Random.h"
#include "engine/motion/Puppet.h"
#include "ui/dialogs/Bound.h"

namespace {

// Something that lives on the map. The puppet of its child "spine" plays its clips by chance, none twice in a row.
class MapSpineItem final : public Component, public Bound {
    COMPONENT(MapSpineItem)
public:
    void Awake() override { Bind(*GetNode()); }

    void Start() override {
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

private:
    Child<Puppet> _skeleton{this, "spine"};
    std::vector<std::string> _animations;

    void OnRoleAnimationComplete(const std::string& completed) {
        constexpr float mixSeconds = 0.2f;
        Random::Shared().Shuffle(_animations);
        // If the finished clip came out first, the second name is taken. That needs two names,
        // which Start ensures before it listens.
        const std::string& next = _animations[_animations[0] == completed ? 1 : 0];
        _skeleton->SetMix(completed, next, GetNode()->Name() == "selfie_girl" ? 0 : mixSeconds);
        _skeleton->Play(next);
    }
};

} // namespace

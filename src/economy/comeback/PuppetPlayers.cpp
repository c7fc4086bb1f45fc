#include "engine/core/Random.h"
#include "engine/motion/Puppet.h"
#include "engine/scene/Component.h"
#include "engine/scene/Node.h"

namespace {

// Both play clips of the Puppet on their node.

// In an order of chance, never one twice in a row.
class RerunRewardRigItem final : public Component {
    COMPONENT(RerunRewardRigItem)
public:
    std::vector<std::string> _animations;

    void Describe(Fields& f) override { f("animations", &_animations); }

    void Start() override {
        auto* puppet = GetNode()->Get<Puppet>();
        if (!puppet || _animations.empty()) return;
        puppet->Play(_animations[0], _animations.size() < 2);
        if (_animations.size() < 2) return;
        Own(puppet->Listen([this, puppet](const Puppet::Notice& notice) {
            if (notice.kind != Puppet::Notice::Kind::Completed) return;
            Random::Shared().Shuffle(_animations);
            puppet->Play(_animations[_animations[0] == notice.clip]);
        }));
    }
};

// One after another; the last one goes round and round.
class YmRigGraphicsAnimation final : public Component {
    COMPONENT(YmRigGraphicsAnimation)
public:
    std::vector<std::string> PlayAnimations;

    void Describe(Fields& f) override { f("animations", &PlayAnimations); }
    void Start() override {
        if (auto* puppet = GetNode()->Get<Puppet>())
            for (auto& clip : PlayAnimations) puppet->Queue(clip, &clip == &PlayAnimations.back());
    }
};

} // namespace

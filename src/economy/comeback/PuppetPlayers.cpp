#include "economy/comeback/PuppetPlayers.h"

#include "engine/core/Random.h"
#include "engine/motion/Puppet.h"
#include "engine/scene/Node.h"

void RerunRewardRigItem::Describe(Fields& f) { f("animations", &_animations); }

void RerunRewardRigItem::Start() {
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

void YmRigGraphicsAnimation::Describe(Fields& f) { f("animations", &PlayAnimations); }

void YmRigGraphicsAnimation::Start() {
    if (auto* puppet = GetNode()->Get<Puppet>())
        for (auto& clip : PlayAnimations) puppet->Queue(clip, &clip == &PlayAnimations.back());
}

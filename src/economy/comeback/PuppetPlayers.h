#pragma once
#include "engine/scene/Component.h"

// Both play clips of the Puppet on their node.

// In an order of chance, never one twice in a row.
class RerunRewardRigItem final : public Component {
    COMPONENT(RerunRewardRigItem)
public:
    std::vector<std::string> _animations;

    void Describe(Fields& f) override;
    void Start() override;
};

// One after another; the last one goes round and round.
class YmRigGraphicsAnimation final : public Component {
    COMPONENT(YmRigGraphicsAnimation)
public:
    std::vector<std::string> PlayAnimations;

    void Describe(Fields& f) override;
    void Start() override;
};

#pragma once
#include "engine/scene/Component.h"

// A box that is there for as long as its effect "ef_box/Particle System" plays.
class GiftBox final : public Component {
    COMPONENT(GiftBox)
public:
    std::function<void()> ParticleTriggerAction; // at the effect's own moment

    void Start() override;
};

#include "economy/rewards/GiftBox.h"

#include "engine/particles/Particles.h"
#include "engine/scene/Node.h"

void GiftBox::Start() {
    Node* effect = GetNode()->Find("ef_box/Particle System");
    auto* particles = effect ? effect->Get<Particles>() : nullptr;
    if (!particles) return;
    Own(particles->SetOnStop([this] { GetNode()->SetActive(false); }));
    Own(particles->SetOnTrigger([this] {
        if (ParticleTriggerAction) ParticleTriggerAction();
    }));
}

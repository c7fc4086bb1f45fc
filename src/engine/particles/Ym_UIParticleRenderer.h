#pragma once
#include "engine/particles/Particles.h"

// An emitter for dense streams, such as the glitter behind a coin. Those below the topmost one go by its clock.
class Ym_UIParticleRenderer final : public Particles {
    COMPONENT(Ym_UIParticleRenderer)
public:
    Ym_UIParticleRenderer() {
        rateOverTime = 50;
        m_OnMainClock = true;
    }
};

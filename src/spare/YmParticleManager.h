#pragma once
#include "engine/particles/Particles.h"
#include "foundation/core/YmSingleton.h"

#include <map>

using OnParticleSystemStopped = std::function<void()>;

// One listener for the stop of each effect: a new one replaces it, and it goes with the effect.
class YmParticleManager : public SingleTon<YmParticleManager> {
public:
    static void SetStoppedLisitenerForParticle(Particles& particle, OnParticleSystemStopped listener);
    static void RemoveStoppedLisitener(Particles& particle);

private:
    std::map<const Particles*, Subscription> _listeners;
};

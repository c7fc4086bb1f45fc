/*
 * Keeps one stop subscription for each effect under its address.
 */
#include "spare/YmParticleManager.h"

void YmParticleManager::SetStoppedLisitenerForParticle(Particles& particle, OnParticleSystemStopped listener) {
    auto [entry, isNew] = Instance()._listeners.try_emplace(&particle);
    entry->second = particle.SetOnStop(std::move(listener));
    // Attached once for each entry, so that no dead address stays in the map.
    // RemoveStoppedLisitener therefore keeps the entry.
    if (isNew) particle.Own(Subscription([&particle] { Instance()._listeners.erase(&particle); }));
}

void YmParticleManager::RemoveStoppedLisitener(Particles& particle) {
    if (auto entry = Instance()._listeners.find(&particle); entry != Instance()._listeners.end()) entry->second.End();
}

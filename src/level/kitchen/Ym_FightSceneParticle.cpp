/*
 * Lets copies of a prefab appear under its node at intervals and takes each away when its time is
 * up. Update does the timing and leaves the choice, the removal and the pause between two to Make,
 * Finish and NextInterval. The base class puts finished nodes aside for reuse, while the random
 * variant destroys them and copies a new pick each time.
 */
#include "level/kitchen/Ym_FightSceneParticle.h"

#include "engine/core/Random.h"
#include "engine/frame/Time.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Template.h"

void Ym_FightSceneParticle::Describe(Fields& f) {
    f("StartDelay", &StartDelay), f("Duration", &Duration), f("Interval", &Interval), f("MaxParticles", &MaxParticles);
    f("Prefab", &Prefab), f("MinX", &MinX), f("MaxX", &MaxX);
}

void Ym_FightSceneParticle::Update() {
    float dt = Time::Delta();
    // Runs before the spawning below, so a place freed in this frame can be filled in it. Nodes
    // that are already gone are dropped without Finish.
    std::erase_if(Particles, [&](Particle& one) {
        one.left -= dt;
        if (one.node && one.left <= 0) Finish(*one.node);
        return !one.node || one.left <= 0;
    });
    // After the delay, m_Wait runs down only while there is room under MaxParticles; at the limit
    // it stands still. It starts at 0, so the first one comes in the first frame after the delay.
    if (m_CurrentTick < StartDelay) {
        m_CurrentTick += dt;
    } else if (int(Particles.size()) < MaxParticles && (m_Wait -= dt) <= 0) {
        // Set before Make, so a failed attempt also waits a full interval.
        m_Wait = NextInterval();
        Node* node = Make();
        if (!node) return;
        node->SetActive(true);
        Particles.push_back({node, Duration});
    }
}

Node* Ym_FightSceneParticle::Make() {
    Node* node = nullptr;
    if (!InActiveParticles.empty()) {
        node = InActiveParticles.front().Get();
        InActiveParticles.erase(InActiveParticles.begin());
    } else if (Prefab) {
        node = Copy(*Prefab, GetNode());
    }
    // Only x is drawn anew, for reused nodes too; y and z stay as they are.
    if (node) node->SetPosition({Random::Shared().Range(MinX, MaxX), node->Position().y, node->Position().z});
    return node;
}

void Ym_FightSceneParticle::Finish(Node& node) {
    node.SetActive(false);
    InActiveParticles.push_back(&node);
}

void Ym_FightSceneParticleRandom::Describe(Fields& f) {
    Ym_FightSceneParticle::Describe(f);
    f("RandomPrefab", &RandomPrefab), f("RandomLocation", &RandomLocation), f("IntervalMin", &IntervalMin), f("IntervalMax", &IntervalMax);
}

Node* Ym_FightSceneParticleRandom::Make() {
    Ref<Node> look = RandomPrefab.empty() ? Prefab : Random::Shared().Pick(RandomPrefab);
    if (!look) return nullptr;
    Node* node = Copy(*look, GetNode());
    // With no locations, or an empty entry picked, the copy keeps the position it came with.
    if (!RandomLocation.empty())
        if (auto& place = Random::Shared().Pick(RandomLocation)) node->SetPosition(glm::vec2(place->Position()));
    return node;
}

void Ym_FightSceneParticleRandom::Finish(Node& node) { node.Destroy(); }
float Ym_FightSceneParticleRandom::NextInterval() { return Random::Shared().Range(IntervalMin, IntervalMax); }

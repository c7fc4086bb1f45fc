#pragma once
#include "engine/scene/Component.h"

// Lets things appear in the scene for a while, now and then: a gull, a sparkle, somebody who passes the window.
class Ym_FightSceneParticle : public Component {
    COMPONENT(Ym_FightSceneParticle)
public:
    float StartDelay = 2, Duration = 1, Interval = 1; // seconds before the first, of each one's life, and between two
    int MaxParticles = 2;                             // at a time
    Ref<Node> Prefab;
    float MinX = 0, MaxX = 0; // where they appear

    void Describe(Fields& f) override;
    void Update() override;

protected:
    virtual Node* Make();
    virtual void Finish(Node& node); // its time is over
    virtual float NextInterval() { return Interval; }

private:
    struct Particle {
        Ref<Node> node;
        float left;
    };
    std::vector<Particle> Particles;
    std::vector<Ref<Node>> InActiveParticles; // wait to be used again
    float m_CurrentTick = 0, m_Wait = 0;
};

// Each time another one, at another place, after another while.
class Ym_FightSceneParticleRandom final : public Ym_FightSceneParticle {
    COMPONENT(Ym_FightSceneParticleRandom)
public:
    std::vector<Ref<Node>> RandomPrefab, RandomLocation;
    float IntervalMin = 1, IntervalMax = 3;

    void Describe(Fields& f) override;

protected:
    Node* Make() override;
    void Finish(Node& node) override;
    float NextInterval() override;
};

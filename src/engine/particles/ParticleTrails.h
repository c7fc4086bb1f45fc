#pragma once
#include "engine/draw/Material.h"
#include "engine/motion/Curve.h"
#include "engine/particles/Particle.h"

class Fields;
struct Affine;
struct Mesh;

// The bands that an emitter's particles leave behind them. A band that has ended keeps its memory for the next one.
class ParticleTrails {
public:
    static constexpr int MostPoints = 1024; // that one emitter draws

    bool trailsEnabled = false;
    float trailRatio = 1;                                // of the particles that have one
    float trailLifetime = 0.6f;                          // of each point
    float minimumVertexDistance = 10;                    // between two points
    Curve trailWidth{Curve::Keys{{0, 0.5f}, {0.5f, 0}}}; // in the particle's widths, from head to tail
    Gradient trailColorOverLifetime, trailColorOverTrail;
    bool inheritParticleColor = false, dieWithParticle = false;
    Ref<Material> trailMaterial;

    void Describe(Fields& f);

    void Begin(Particle& particle, float chance);
    void Follow(const Particle& particle);
    bool Outlives(const Particle& particle) const { return !dieWithParticle && PointCount(particle) > 1; }
    void End(const Particle& particle);
    void Clear();
    void Carry(const Affine& change); // all points, when the emitter has moved under them

    int PointCount(const Particle& particle) const { return particle.trail < 0 ? 0 : int(m_Trails[particle.trail].points.size()); }
    void AddStrip(Mesh& mesh, const Particle& particle) const;

private:
    struct TrailPoint {
        glm::vec2 place;
        float time; // the particle's age when it was there
    };
    struct Trail {
        std::vector<TrailPoint> points;   // the oldest first; the last one is the particle's own place
        glm::vec2 lastTrailPoint, newest; // where the first and the last one were set
    };
    std::vector<Trail> m_Trails;
    std::vector<int> m_Unused;
};

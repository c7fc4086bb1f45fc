/*
 * Keeps the band of points behind each particle and turns it into a mesh strip. A particle holds
 * only the number of its band, which Begin hands out from the unused ones and End gives back. In
 * between, Follow must run after each move of the particle, to set points at the head and take old
 * ones from the tail.
 */
#include "engine/particles/ParticleTrails.h"

#include "engine/draw/Mesh.h"
#include "engine/scene/Affine.h"
#include "engine/scene/Fields.h"

using namespace ParticleMath;

void ParticleTrails::Describe(Fields& f) {
    f("trailsEnabled", &trailsEnabled), f("trailRatio", &trailRatio), f("trailLifetime", &trailLifetime), f("trailWidth", &trailWidth);
    f("trailColorOverLifetime", &trailColorOverLifetime), f("trailColorOverTrail", &trailColorOverTrail);
    f("inheritParticleColor", &inheritParticleColor), f("dieWithParticle", &dieWithParticle);
    f("minimumVertexDistance", &minimumVertexDistance), f("trailMaterial", &trailMaterial);
}

// With a ratio of 0.3, a chance of 0.2 gets a band and 0.5 gets none.
void ParticleTrails::Begin(Particle& particle, float chance) {
    if (!trailsEnabled || chance > trailRatio) return;
    if (m_Unused.empty()) {
        constexpr int UsualPoints = 40; // one a frame for a trail's usual life
        m_Unused.push_back(int(m_Trails.size()));
        m_Trails.emplace_back().points.reserve(UsualPoints);
    }
    particle.trail = m_Unused.back();
    m_Unused.pop_back();
    Trail& trail = m_Trails[particle.trail];
    trail.points.assign(1, {particle.position, 0});
    trail.lastTrailPoint = trail.newest = particle.position;
}

void ParticleTrails::Follow(const Particle& particle) {
    if (particle.trail < 0) return;
    auto& [points, lastTrailPoint, newest] = m_Trails[particle.trail];
    if (particle.Alive()) {
        // The last point rides along with the particle. Once it is far enough from `newest`, the
        // copy pushed below becomes the rider and this one stays behind.
        points.back() = {particle.position, particle.age};
        if (glm::distance(particle.position, newest) > std::max(minimumVertexDistance, 1.f)) {
            newest = particle.position;
            points.push_back(points.back());
        }
    }
    while (points.size() > 1 && particle.age >= points[0].time + trailLifetime) {
        points.erase(points.begin());
        // Keeps the point's true place, since the slide below overwrites the one in `points`.
        lastTrailPoint = points[0].place;
    }
    if (points.size() < 2) return;
    // The oldest point slides onto the next one just before it goes, so that the tail never jumps.
    float left = std::abs(Share(particle.age, points[0].time + trailLifetime, points[1].time + trailLifetime));
    // With times 0 and 0.1 and a lifetime of 0.6, the point rests until age 0.5, is halfway at
    // 0.55 and reaches the next one at 0.6, when it is removed.
    points[0].place = glm::mix(points[1].place, lastTrailPoint, std::min(left, 1.f));
}

void ParticleTrails::End(const Particle& particle) {
    if (particle.trail < 0) return;
    m_Trails[particle.trail].points.clear();
    m_Unused.push_back(particle.trail);
}

// Makes all numbers free again, so no particle may keep one; the old points go when Begin assigns
// new ones.
void ParticleTrails::Clear() {
    m_Unused.resize(m_Trails.size());
    std::iota(m_Unused.begin(), m_Unused.end(), 0);
}

void ParticleTrails::Carry(const Affine& change) {
    for (Trail& trail : m_Trails) {
        for (TrailPoint& point : trail.points) point.place = change * point.place;
        trail.lastTrailPoint = change * trail.lastTrailPoint, trail.newest = change * trail.newest;
    }
}

void ParticleTrails::AddStrip(Mesh& mesh, const Particle& particle) const {
    int count = PointCount(particle);
    // Each point takes two corners. A band that would pass the limit is left out whole, not cut.
    if (count < 2 || int(mesh.corners.size()) / 2 + count > MostPoints) return;
    auto& points = m_Trails[particle.trail].points;
    Colour tint = trailColorOverLifetime.At(particle.Life(), particle.blends.colour);
    if (inheritParticleColor) tint = tint * particle.colour;
    float length = glm::distance(points[0].place, particle.position);
    glm::vec2 way(0);
    for (int i = 0; i < count; ++i) {
        glm::vec2 place = points[i].place;
        // At the last point, or where two coincide, the direction before it stays in force.
        if (i + 1 < count && points[i + 1].place != place) way = Direction(points[i + 1].place - place);
        // 1 at the tail, 0 at the head: with a length of 40, a point 10 from the tail gets 0.75.
        // The tail is set by hand because Share gives 1 for a length of 0.
        float back = i == 0 ? 1 : 1 - Share(glm::distance(points[0].place, place), 0, length);
        glm::vec2 side = glm::vec2(-way.y, way.x) * (particle.size.x * trailWidth.At(back, particle.blends.size) / 2);
        Colour colour = tint * trailColorOverTrail.At(back, particle.blends.colour);
        int first = mesh.AddCorner(place - side, colour);
        mesh.AddCorner(place + side, colour);
        if (i == 0) continue;
        mesh.AddTriangle(first - 2, first - 1, first);
        mesh.AddTriangle(first, first - 1, first + 1);
    }
}

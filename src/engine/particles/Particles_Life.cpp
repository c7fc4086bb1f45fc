// How an emitter's particles come about, fly and look.
#include "engine/core/Random.h"
#include "engine/core/Service.h"
#include "engine/particles/Particles.h"
#include "engine/scene/Node.h"

#include <glm/gtc/noise.hpp>

using namespace ParticleMath;

namespace {

constexpr int MostParticles = 16000; // whose corners one mesh can number

// Of effects alone, so that they never change what the game draws.
struct EffectChance {
    Random random{7};
};

// Where a ray from the middle meets the border of a rectangle.
glm::vec2 BorderPoint(glm::vec2 size, float degrees) {
    float c = std::cos(degrees * Degree), s = std::sin(degrees * Degree);
    glm::vec2 point(c > 0 ? size.x / 2 : -size.x / 2, s > 0 ? size.y / 2 : -size.y / 2);
    if (std::abs(s * point.x) < std::abs(c * point.y)) point.y = c == 0 ? point.y : s * point.x / c;
    else point.x = s == 0 ? point.x : c * point.y / s;
    return point;
}

} // namespace

// ---------------------------------------------------------------- new ones

void Particles::Emit(float seconds) {
    bool within = m_Time < duration + startDelay || loop;
    auto spread = [this](float turns) { return 360 * turns * spreadLoop; };
    if (rateOverTime > 0 && within && (m_Time > startDelay || startDelay == 0)) {
        m_Due += seconds;
        for (float interval = 1 / rateOverTime; m_Due >= interval;) {
            m_Due -= interval;
            Add(spread(float(++m_Numbers[0]) / rateOverTime / std::max(duration, 1e-6f)), m_Due);
        }
    }
    if (rateOverLifetime > 0 && duration > 0 && within && m_Time >= startDelay) {
        m_DueOverLifetime += seconds;
        for (float interval = duration / rateOverLifetime; m_DueOverLifetime >= interval;) {
            m_DueOverLifetime -= interval;
            Add(spread(float(++m_Numbers[1]) / rateOverLifetime), m_DueOverLifetime);
        }
    }
    glm::vec2 place = GetNode()->WorldPosition();
    if (rateOverDistance > 0 && glm::length(place - m_LastPlace) > 1 / rateOverDistance) {
        m_LastPlace = place;
        Add(spread(float(++m_Numbers[2]) / rateOverDistance / std::max(duration, 1e-6f)), 0);
    }
    for (Burst& one : burst) {
        if (one.used || one.time + startDelay > m_BurstTime) continue;
        one.used = true;
        for (int i = 0; i < one.count; ++i) Add(spread(float(i) / float(one.count)), 0);
    }
    if (loop && m_BurstTime >= duration) RenewBursts();
    if (!loop && m_Time >= duration + startDelay) m_State = State::RunningOut;
    if (loop && m_LoopTime >= duration + startDelay) {
        m_LoopTime = 0;
        std::ranges::fill(m_Numbers, 0);
    }
}

void Particles::Add(float turn, float age) {
    if (particleCount() >= MostParticles) return;
    Random& chance = Instances::Of<EffectChance>().random;
    bool even = spreadType == ParticleSpreadType::Uniform;
    float wrapped = turn - std::floor(turn / 361) * 361, part = chance.Value();
    auto anyDirection = [&] { return Turned({0, 1}, chance.Range(0.f, 360.f)); };
    glm::vec2 position(0), direction(0, 1);
    switch (shape) {
    case ParticleEmitterShape::Point: direction = even ? Turned({0, 1}, turn) : anyDirection(); break;
    case ParticleEmitterShape::Circle: {
        glm::vec2 way = even ? Turned({0, 1}, turn) : anyDirection();
        if (emitOnSurface) position = way * circleRadius * (even ? part : std::sqrt(part));
        else position = way * (circleRadius - emitterThickness * part);
        direction = Direction(position);
        break;
    }
    case ParticleEmitterShape::Rectangle: {
        glm::vec2 size(rectWidth, rectHeight);
        float angle = even ? turn : chance.Range(0.f, 360.f);
        if (!emitOnSurface) position = glm::mix(BorderPoint(size, angle), BorderPoint(size - emitterThickness, angle), part);
        else if (even) position = BorderPoint(size, angle) * part;
        else position = {chance.Range(-rectWidth / 2, rectWidth / 2), chance.Range(-rectHeight / 2, rectHeight / 2)};
        direction = Direction(position);
        break;
    }
    case ParticleEmitterShape::Line: position.x = lineLength * ((even ? wrapped / 360 : part) - 0.5f); break;
    case ParticleEmitterShape::Directional: {
        direction = Turned({0, 1}, -directionAngle * ((even ? wrapped / 360 : part) - 0.5f));
        break;
    }
    }
    auto draw = [&](auto& curve) { return curve.At(chance.Value(), chance.Value()); };
    Particle made;
    made.position = made.unattracted = position;
    made.velocity = direction * draw(startSpeed);
    made.firstAngle = made.angle = draw(startRotation);
    made.firstColour = made.colour = draw(startColor);
    made.firstSize = made.size = draw(startSize);
    made.lifetime = draw(lifetime);
    made.age = age;
    made.firstTilt = made.tilt = {draw(tilt).x, draw(tilt).y};
    auto any = [&] { return chance.Value(); };
    made.blends = {any(), any(), any(), any(), any(), any(), any(), any(), any(), any()};
    made.aim = {any() - 0.5f, any() - 0.5f};
    m_Trails.Begin(made, any());
    particles.push_back(made);
}

// ---------------------------------------------------------------- their lives

Particles::Surroundings Particles::LookAround() const {
    const Node& node = *GetNode();
    Affine inward = node.World().Inverse();
    Surroundings around;
    around.right = Direction({inward.a, inward.b});
    around.up = Direction({inward.c, inward.d});
    around.upright = std::atan2(-around.up.x, around.up.y) / Degree;
    around.noiseOffset = noiseOffset + (space == ParticleSimulation::World ? glm::vec2(node.Position()) : glm::vec2(0));
    if (attractorTarget) {
        glm::vec2 pivot = inward * PlaceOf(*attractorTarget);
        bool surface = attractorType == ParticleAttractorType::Surface && attractorTarget->HasRect();
        around.attractor = surface ? inward.Around(attractorTarget->WorldArea()) : Box{pivot, pivot};
    }
    return around;
}

void Particles::Advance(Particle& p, float seconds, const Surroundings& around) const {
    p.age += seconds;
    float life = p.Life();
    const Particle::Blends& blend = p.blends;

    glm::vec2 velocity = p.velocity * speedOverLifetime.At(life, blend.speed);
    if (!velocityOverLifetime.Is(0)) {
        glm::vec2 more = velocityOverLifetime.At(life, blend.velocity);
        velocity += velocitySpace == ParticleSimulation::World ? around.right * more.x + around.up * more.y : more;
    }
    if (!gravity.Is(0)) p.fall += around.up * (gravity.At(life, blend.gravity) * seconds);
    if (noiseStrength != 0)
        velocity += Turned({noiseStrength, 0}, 180 * glm::simplex((p.position + around.noiseOffset) * (noiseFrequency / 100)));
    velocity += p.fall;
    p.unattracted += velocity * (seconds * 100);
    if (!vortexStrength.Is(0)) p.unattracted = Turned(p.unattracted, vortexStrength.At(life, blend.vortex) * seconds * 100);

    glm::vec2 before = std::exchange(p.position, p.unattracted);
    if (around.attractor) {
        glm::vec2 goal = around.attractor->Centre() + around.attractor->Size() * p.aim;
        p.position = glm::mix(p.position, goal, attractorLerp.At(life, blend.attractor));
    }
    glm::vec2 way = p.position - before;
    auto speedIn = [&](glm::vec2 range) { return Share(seconds > 0 ? glm::length(way) / seconds / 100 : 0, range.x, range.y); };

    p.colour = p.firstColour;
    if (!colorOverLifetime.White()) p.colour = p.colour * colorOverLifetime.At(life, blend.colour);
    if (!colorBySpeed.White()) p.colour = p.colour * colorBySpeed.At(speedIn(colorSpeedRange));
    p.size = p.firstSize;
    if (!sizeOverLifetime.Is(1)) p.size *= sizeOverLifetime.At(life, blend.size);
    if (!sizeBySpeed.Is(1)) p.size *= sizeBySpeed.At(speedIn(sizeSpeedRange), blend.size);

    p.angle = p.firstAngle;
    if (!rotationOverLifetime.Is(0)) p.angle += rotationOverLifetime.Turn(life, blend.turn);
    if (!rotationBySpeed.Is(0)) p.angle += rotationBySpeed.At(speedIn(rotationSpeedRange), blend.turn);
    if (way == glm::vec2(0)) way = velocity;
    p.angle += alignToDirection ? std::atan2(-way.x, way.y) / Degree : around.upright;
    p.tilt = p.firstTilt;
    if (!tiltOverLifetime.Is(0)) p.tilt += tiltOverLifetime.Turn(life, blend.turn);
    if (!tiltBySpeed.Is(0)) p.tilt += tiltBySpeed.At(speedIn(rotationSpeedRange), blend.turn);
}

void Particles::AddQuad(Mesh& mesh, const Particle& p) const {
    glm::vec2 right = Turned({1, 0}, p.angle);
    glm::vec2 across = right * (p.size.x / 2), up = glm::vec2(-right.y, right.x) * (p.size.y / 2);
    if (p.tilt != glm::vec2(0)) { // around x, then around y; what comes towards the eye is lost
        glm::vec2 sine = glm::sin(p.tilt * Degree), cosine = glm::cos(p.tilt * Degree);
        for (glm::vec2* edge : {&across, &up}) *edge = {edge->x * cosine.y + edge->y * sine.x * sine.y, edge->y * cosine.x};
    }

    Box uv{{0, 0}, {1, 1}};
    glm::ivec2 tiles = glm::max(glm::ivec2(textureTile), 1);
    if (int count = tiles.x * tiles.y; count > 1) {
        float frame = textureSheetStartFrame.At(0, p.blends.startFrame) + textureSheetFrameOverTime.At(p.Life(), p.blends.frame);
        int tile = (int(std::floor(frame)) % count + count) % count;
        glm::vec2 corner(tile % tiles.x, tiles.y - 1 - tile / tiles.x);
        uv = {corner / glm::vec2(tiles), (corner + 1.f) / glm::vec2(tiles)};
    }

    int first = mesh.AddCorner(p.position - across - up, p.colour, uv.min);
    mesh.AddCorner(p.position + across - up, p.colour, {uv.max.x, uv.min.y});
    mesh.AddCorner(p.position + across + up, p.colour, uv.max);
    mesh.AddCorner(p.position - across + up, p.colour, {uv.min.x, uv.max.y});
    mesh.AddTriangle(first, first + 1, first + 2);
    mesh.AddTriangle(first, first + 2, first + 3);
}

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
    bool within = m_Time < m_Duration + m_Delay || m_Loop;
    auto spread = [this](float turns) { return 360 * turns * m_SpreadLoop; };
    if (m_Rate > 0 && within && (m_Time > m_Delay || m_Delay == 0)) {
        m_Due += seconds;
        for (float interval = 1 / m_Rate; m_Due >= interval;) {
            m_Due -= interval;
            Add(spread(float(++m_Numbers[0]) / m_Rate / std::max(m_Duration, 1e-6f)), m_Due);
        }
    }
    if (m_RateOverLifetime > 0 && m_Duration > 0 && within && m_Time >= m_Delay) {
        m_DueOverLifetime += seconds;
        for (float interval = m_Duration / m_RateOverLifetime; m_DueOverLifetime >= interval;) {
            m_DueOverLifetime -= interval;
            Add(spread(float(++m_Numbers[1]) / m_RateOverLifetime), m_DueOverLifetime);
        }
    }
    glm::vec2 place = GetNode()->WorldPosition();
    if (m_RateOverDistance > 0 && glm::length(place - m_LastPlace) > 1 / m_RateOverDistance) {
        m_LastPlace = place;
        Add(spread(float(++m_Numbers[2]) / m_RateOverDistance / std::max(m_Duration, 1e-6f)), 0);
    }
    for (auto& burst : m_Bursts) {
        if (burst.used || burst.time + m_Delay > m_BurstTime) continue;
        burst.used = true;
        for (int i = 0; i < burst.count; ++i) Add(spread(float(i) / float(burst.count)), 0);
    }
    if (m_Loop && m_BurstTime >= m_Duration) RenewBursts();
    if (!m_Loop && m_Time >= m_Duration + m_Delay) m_State = State::RunningOut;
    if (m_Loop && m_LoopTime >= m_Duration + m_Delay) {
        m_LoopTime = 0;
        std::ranges::fill(m_Numbers, 0);
    }
}

void Particles::Add(float turn, float age) {
    if (Count() >= MostParticles) return;
    Random& chance = Instances::Of<EffectChance>().random;
    bool even = m_Spread == ParticleSpread::Uniform;
    float wrapped = std::fmod(turn, 361.f), part = chance.Value();
    auto anyDirection = [&] { return Turned({0, 1}, chance.Range(0.f, 360.f)); };
    glm::vec2 position(0), direction(0, 1);
    switch (m_Shape) {
    case ParticleShape::Point: direction = even ? Turned({0, 1}, turn) : anyDirection(); break;
    case ParticleShape::Circle: {
        glm::vec2 way = even ? Turned({0, 1}, turn) : anyDirection();
        if (m_OnSurface) position = way * m_Radius * (even ? part : std::sqrt(part));
        else position = way * (m_Radius - m_Thickness * part);
        direction = Direction(position);
        break;
    }
    case ParticleShape::Rectangle: {
        glm::vec2 size(m_Width, m_Height);
        float angle = even ? turn : chance.Range(0.f, 360.f);
        if (!m_OnSurface) position = glm::mix(BorderPoint(size, angle), BorderPoint(size - m_Thickness, angle), part);
        else if (even) position = BorderPoint(size, angle) * part;
        else position = {chance.Range(-m_Width / 2, m_Width / 2), chance.Range(-m_Height / 2, m_Height / 2)};
        direction = Direction(position);
        break;
    }
    case ParticleShape::Line: position.x = m_Length * ((even ? wrapped / 360 : part) - 0.5f); break;
    case ParticleShape::Directional: {
        direction = Turned({0, 1}, -m_Angle * ((even ? wrapped / 360 : part) - 0.5f));
        break;
    }
    }
    auto draw = [&](auto& curve) { return curve.At(chance.Value(), chance.Value()); };
    Particle made;
    made.position = made.unattracted = position;
    made.velocity = direction * draw(m_Speed);
    made.firstAngle = made.angle = draw(m_Rotation);
    made.firstColour = made.colour = draw(m_Colour);
    made.firstSize = made.size = draw(m_Size);
    made.lifetime = draw(m_Lifetime);
    made.age = age;
    made.firstTilt = made.tilt = {draw(m_Tilt).x, draw(m_Tilt).y};
    auto any = [&] { return chance.Value(); };
    made.blends = {any(), any(), any(), any(), any(), any(), any(), any(), any(), any()};
    made.aim = {any() - 0.5f, any() - 0.5f};
    m_Trails.Begin(made, any());
    m_Living.push_back(made);
}

// ---------------------------------------------------------------- their lives

Particles::Surroundings Particles::LookAround() const {
    const Node& node = *GetNode();
    Affine inward = node.World().Inverse();
    Surroundings around;
    around.right = Direction({inward.a, inward.b});
    around.up = Direction({inward.c, inward.d});
    around.upright = std::atan2(-around.up.x, around.up.y) / Degree;
    around.noiseOffset = m_NoiseOffset + (m_Space == ParticleSpace::World ? glm::vec2(node.Position()) : glm::vec2(0));
    if (m_Attractor) {
        glm::vec2 pivot = inward * PlaceOf(*m_Attractor);
        bool surface = m_AttractorType == ParticleAim::Surface && m_Attractor->HasRect();
        around.attractor = surface ? inward.Around(m_Attractor->WorldArea()) : Box{pivot, pivot};
    }
    return around;
}

void Particles::Advance(Particle& p, float seconds, const Surroundings& around) const {
    p.age += seconds;
    float life = p.Life();
    const Particle::Blends& blend = p.blends;

    glm::vec2 velocity = p.velocity * m_SpeedOverLifetime.At(life, blend.speed);
    if (!m_Velocity.Is(0)) {
        glm::vec2 more = m_Velocity.At(life, blend.velocity);
        velocity += m_VelocitySpace == ParticleSpace::World ? around.right * more.x + around.up * more.y : more;
    }
    if (!m_Gravity.Is(0)) p.fall += around.up * (m_Gravity.At(life, blend.gravity) * seconds);
    if (m_NoiseStrength != 0)
        velocity += Turned({m_NoiseStrength, 0}, 180 * glm::simplex((p.position + around.noiseOffset) * (m_NoiseFrequency / 100)));
    velocity += p.fall;
    p.unattracted += velocity * (seconds * 100);
    if (!m_Vortex.Is(0)) p.unattracted = Turned(p.unattracted, m_Vortex.At(life, blend.vortex) * seconds * 100);

    glm::vec2 before = std::exchange(p.position, p.unattracted);
    if (around.attractor) {
        glm::vec2 goal = around.attractor->Centre() + around.attractor->Size() * p.aim;
        p.position = glm::mix(p.position, goal, m_AttractorLerp.At(life, blend.attractor));
    }
    glm::vec2 way = p.position - before;
    auto speedIn = [&](glm::vec2 range) { return Share(seconds > 0 ? glm::length(way) / seconds / 100 : 0, range.x, range.y); };

    p.colour = p.firstColour;
    if (!m_ColourOverLifetime.White()) p.colour = p.colour * m_ColourOverLifetime.At(life, blend.colour);
    if (!m_ColourBySpeed.White()) p.colour = p.colour * m_ColourBySpeed.At(speedIn(m_ColourSpeeds));
    p.size = p.firstSize;
    if (!m_SizeOverLifetime.Is(1)) p.size *= m_SizeOverLifetime.At(life, blend.size);
    if (!m_SizeBySpeed.Is(1)) p.size *= m_SizeBySpeed.At(speedIn(m_SizeSpeeds), blend.size);

    p.angle = p.firstAngle;
    if (!m_RotationOverLifetime.Is(0)) p.angle += m_RotationOverLifetime.Turn(life, blend.turn);
    if (!m_RotationBySpeed.Is(0)) p.angle += m_RotationBySpeed.At(speedIn(m_RotationSpeeds), blend.turn);
    if (way == glm::vec2(0)) way = velocity;
    p.angle += m_AlignToDirection ? std::atan2(-way.x, way.y) / Degree : around.upright;
    p.tilt = p.firstTilt;
    if (!m_TiltOverLifetime.Is(0)) p.tilt += m_TiltOverLifetime.Turn(life, blend.turn);
    if (!m_TiltBySpeed.Is(0)) p.tilt += m_TiltBySpeed.At(speedIn(m_RotationSpeeds), blend.turn);
}

void Particles::AddQuad(Mesh& mesh, const Particle& p) const {
    glm::vec2 right = Turned({1, 0}, p.angle);
    glm::vec2 across = right * (p.size.x / 2), up = glm::vec2(-right.y, right.x) * (p.size.y / 2);
    if (p.tilt != glm::vec2(0)) { // around x, then around y; what comes towards the eye is lost
        glm::vec2 sine = glm::sin(p.tilt * Degree), cosine = glm::cos(p.tilt * Degree);
        for (glm::vec2* edge : {&across, &up}) *edge = {edge->x * cosine.y + edge->y * sine.x * sine.y, edge->y * cosine.x};
    }

    Box uv{{0, 0}, {1, 1}};
    glm::ivec2 tiles = glm::max(glm::ivec2(m_Tiles), 1);
    if (int count = tiles.x * tiles.y; count > 1) {
        float frame = m_StartFrame.At(0, p.blends.startFrame) + m_FrameOverTime.At(p.Life(), p.blends.frame);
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

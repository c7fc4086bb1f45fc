#include "engine/particles/Particles.h"

#include "engine/core/Service.h"
#include "engine/draw/Painter.h"
#include "engine/frame/Time.h"
#include "engine/layout/Canvas.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <numbers>

namespace {

constexpr float Degree = std::numbers::pi_v<float> / 180;

float Remap(float value, float from, float to, float newFrom, float newTo) {
    return std::abs(to - from) < 1e-9f ? newTo : newFrom + (value - from) / (to - from) * (newTo - newFrom);
}
glm::vec2 Turned(glm::vec2 point, float degrees) {
    if (degrees == 0) return point;
    float sine = std::sin(degrees * Degree), cosine = std::cos(degrees * Degree);
    return {cosine * point.x - sine * point.y, sine * point.x + cosine * point.y};
}
glm::vec2 Direction(glm::vec2 way) {
    float length = glm::length(way);
    return length > 1e-5f ? way / length : glm::vec2(0);
}

// Where a ray from the middle meets the border of a rectangle.
glm::vec2 BorderPoint(glm::vec2 size, float degrees) {
    float c = std::cos(degrees * Degree), s = std::sin(degrees * Degree);
    glm::vec2 point(c > 0 ? size.x / 2 : -size.x / 2, s > 0 ? size.y / 2 : -size.y / 2);
    if (std::abs(s * point.x) < std::abs(c * point.y)) point.y = c == 0 ? point.y : s * point.x / c;
    else point.x = s == 0 ? point.x : c * point.y / s;
    return point;
}

struct EffectChance {
    Random random{7};
};

} // namespace

Random& Particles::Chance() { return Instances::Of<EffectChance>().random; }

void Particles::Describe(Fields& f) {
    f("space", &m_Space), f("shape", &m_Shape), f("spread", &m_Spread), f("spreadLoop", &m_SpreadLoop);
    f("radius", &m_Radius), f("width", &m_Width), f("height", &m_Height), f("length", &m_Length), f("angle", &m_Angle);
    f("fitRect", &m_FitRect), f("onSurface", &m_OnSurface), f("thickness", &m_Thickness);
    f("start", &m_Start), f("loop", &m_Loop), f("prewarm", &m_Prewarm), f("unscaled", &m_Unscaled), f("destroyOnStop", &m_DestroyOnStop);
    f("delay", &m_Delay), f("duration", &m_Duration), f("trigger", &m_Trigger);
    f("rate", &m_Rate), f("rateOverLifetime", &m_RateOverLifetime), f("rateOverDistance", &m_RateOverDistance), f("burst", &m_Bursts);
    f("picture", &m_Picture), f("glow", &m_Glow);
    f("lifetime", &m_Lifetime), f("speed", &m_Speed), f("rotation", &m_Rotation), f("size", &m_Size), f("colour", &m_Colour);
    f("colourOverLifetime", &m_ColourOverLifetime), f("colourBySpeed", &m_ColourBySpeed), f("colourSpeeds", &m_ColourSpeeds);
    f("sizeOverLifetime", &m_SizeOverLifetime), f("sizeBySpeed", &m_SizeBySpeed), f("sizeSpeeds", &m_SizeSpeeds);
    f("rotationOverLifetime", &m_RotationOverLifetime), f("rotationBySpeed", &m_RotationBySpeed), f("rotationSpeeds", &m_RotationSpeeds);
    f("speedOverLifetime", &m_SpeedOverLifetime), f("velocity", &m_Velocity), f("gravity", &m_Gravity), f("vortex", &m_Vortex);
    f("alignToDirection", &m_AlignToDirection), f("sortingLayer", &m_SortingLayer), f("order", &m_SortingOrder);
}

// ---------------------------------------------------------------- playing

Particles& Particles::Main() {
    Particles* main = this;
    for (Node* node = GetNode()->Parent(); node; node = node->Parent()) {
        auto* above = node->Get<Particles>();
        if (!above) break;
        main = above;
    }
    return *main;
}

void Particles::Awake() {
    if (m_Start == ParticleStart::OnAwake && &Main() == this) Play();
}
void Particles::OnEnable() {
    StartMoving();
    if (m_Start != ParticleStart::OnEnable || &Main() != this) return;
    Clear();
    Play();
}
void Particles::OnDisable() {
    StopMoving();
    m_LastWorld.reset();
}

void Particles::Play() {
    Particles& main = Main();
    main.m_Below.clear();
    for (auto* one : main.GetNode()->FindAllIn<Particles>(Search::BelowStart))
        if (one != &main) main.m_Below.emplace_back(one);
    for (auto& one : main.m_Below) one->Begin();
    main.Begin();
}

void Particles::Begin() {
    FitShape();
    m_Due = m_Rate > 0 ? 1 / m_Rate : 0; // the first one comes at once
    m_Time = m_BurstTime = 0;
    for (auto& burst : m_Bursts) burst.used = false;
    m_Emitting = m_Playing = true;
    m_LastPlace = GetNode()->WorldPosition();
    if (m_Prewarm)
        for (int i = int(2 * m_Duration / 0.01f); i > 0; --i) Step(0.01f);
}

void Particles::Stop() {
    Particles& main = Main();
    for (auto& one : main.m_Below) one->m_Emitting = false;
    main.m_Emitting = false;
}

void Particles::Clear() {
    Particles& main = Main();
    for (auto& one : main.m_Below) one->m_Living.clear();
    main.m_Living.clear();
    m_Living.clear();
}

void Particles::FitShape() {
    if (!m_FitRect || !GetNode()->HasRect()) return;
    glm::vec2 size = GetNode()->Size();
    if (m_Shape == ParticleShape::Line) m_Length = size.x;
    if (m_Shape == ParticleShape::Rectangle) m_Width = size.x, m_Height = size.y;
    if (m_Shape == ParticleShape::Circle) m_Radius = std::min(size.x, size.y) / 2;
}

void Particles::Move(float seconds) {
    if (!m_Playing) return;
    Ref<Particles> self(this);
    if (m_Unscaled) seconds = Time::UnscaledDelta();
    double before = m_Time;
    Step(seconds);
    if (m_Trigger >= 0 && before <= m_Trigger && m_Time > m_Trigger) m_OnTriggered.Call();

    auto busy = [](const Particles& one) { return one.m_Emitting || !one.m_Living.empty(); };
    if (busy(*this) || &Main() != this || std::ranges::any_of(m_Below, [&](auto& one) { return one && busy(*one); })) return;
    auto group = m_Below;
    group.push_back(self);
    for (auto& one : group) one->m_Playing = false;
    for (auto& one : group)
        if (one) one->m_OnStopped.Call();
    if (m_DestroyOnStop && !m_Playing) GetNode()->Destroy();
}

void Particles::Step(float seconds) {
    if (m_Emitting) Emit(seconds);
    const Affine& world = GetNode()->World();
    if (m_Space == ParticleSpace::World && m_LastWorld) {
        Affine back = world.Inverse() * *m_LastWorld;
        float turn = m_LastWorld->Degrees() - world.Degrees();
        for (auto& particle : m_Living) {
            particle.position = back * particle.position;
            particle.velocity = Turned(particle.velocity, turn);
        }
    }
    m_LastWorld = world;
    m_Time += seconds, m_LoopTime += seconds, m_BurstTime += seconds;
    for (auto& particle : m_Living) Advance(particle, seconds);
    std::erase_if(m_Living, [](auto& particle) { return particle.age > particle.lifetime; });
}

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
    if (m_Loop && m_BurstTime >= m_Duration) {
        m_BurstTime = 0;
        for (auto& burst : m_Bursts) burst.used = false;
    }
    if (!m_Loop && m_Time >= m_Duration + m_Delay) m_Emitting = false;
    if (m_Loop && m_LoopTime >= m_Duration + m_Delay) {
        m_LoopTime = 0;
        std::ranges::fill(m_Numbers, 0);
    }
}

void Particles::Add(float turn, float age) {
    Random& chance = Chance();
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
    made.position = position;
    made.velocity = direction * draw(m_Speed);
    made.firstAngle = made.angle = draw(m_Rotation);
    made.firstColour = made.colour = draw(m_Colour);
    made.firstSize = made.size = draw(m_Size);
    made.lifetime = draw(m_Lifetime);
    made.age = age;
    for (float& blend : made.blends) blend = chance.Value();
    m_Living.push_back(made);
}

// ---------------------------------------------------------------- their lives

void Particles::Advance(Particle& p, float seconds) const {
    p.age += seconds;
    float life = p.lifetime > 0 ? p.age / p.lifetime : 0;
    glm::vec2 velocity = p.velocity * m_SpeedOverLifetime.At(life, p.blends[Speed]);
    if (!m_Velocity.Is(0)) velocity += m_Velocity.At(life, p.blends[Velocity]);
    if (!m_Gravity.Is(0)) // down, however the node is turned
        p.fall += Turned({0, m_Gravity.At(life, p.blends[Gravity])}, -GetNode()->World().Degrees()) * seconds;
    velocity += p.fall;
    p.way = velocity * (seconds * 100);
    if (!m_Vortex.Is(0)) {
        glm::vec2 before = p.position;
        p.position = Turned(p.position + p.way, m_Vortex.At(life, p.blends[Vortex]) * seconds * 100);
        p.way = p.position - before;
    } else {
        p.position += p.way;
    }

    bool bySpeed = !m_ColourBySpeed.White() || !m_SizeBySpeed.Is(1) || !m_RotationBySpeed.Is(0);
    float speed = bySpeed && seconds > 0 ? glm::length(p.way) / seconds / 100 : 0;
    auto within = [speed](glm::vec2 range) { return Remap(speed, range.x, range.y, 0, 1); };

    p.colour = p.firstColour;
    if (!m_ColourOverLifetime.White()) p.colour = p.colour * m_ColourOverLifetime.At(life, p.blends[Colouring]);
    if (!m_ColourBySpeed.White()) p.colour = p.colour * m_ColourBySpeed.At(within(m_ColourSpeeds));
    p.size = p.firstSize;
    if (!m_SizeOverLifetime.Is(1)) p.size *= m_SizeOverLifetime.At(life, p.blends[Size]);
    if (!m_SizeBySpeed.Is(1)) p.size *= m_SizeBySpeed.At(within(m_SizeSpeeds), p.blends[Size]);
    p.angle = p.firstAngle;
    if (!m_RotationOverLifetime.Is(0))
        p.angle += m_RotationOverLifetime.At(life, p.blends[Turn]) * (m_RotationOverLifetime.Changes() ? 1 : life);
    if (!m_RotationBySpeed.Is(0)) p.angle += m_RotationBySpeed.At(within(m_RotationSpeeds), p.blends[Turn]);
    if (m_AlignToDirection && p.way != glm::vec2(0)) p.angle += std::atan2(p.way.y, p.way.x) / Degree - 90;
}

DrawOrder Particles::OrderIn(const DrawScope& scope) const {
    return GetNode()->FindUp<Canvas>() ? scope.order : DrawOrder{m_SortingLayer, m_SortingOrder, GetNode()->World().z};
}

void Particles::Draw(Painter& painter) {
    if (m_Living.empty()) return;
    m_Mesh.Clear();
    m_Mesh.picture = m_Picture;
    m_Mesh.blend = m_Glow ? Blend::Add : Blend::Normal;
    for (auto& p : m_Living) {
        glm::vec2 half = p.size * 0.5f, across = Turned({half.x, 0}, p.angle), up = Turned({0, half.y}, p.angle);
        int first = m_Mesh.AddCorner(p.position - across - up, p.colour, {0, 0});
        m_Mesh.AddCorner(p.position + across - up, p.colour, {1, 0});
        m_Mesh.AddCorner(p.position + across + up, p.colour, {1, 1});
        m_Mesh.AddCorner(p.position - across + up, p.colour, {0, 1});
        m_Mesh.AddTriangle(first, first + 1, first + 2);
        m_Mesh.AddTriangle(first, first + 2, first + 3);
    }
    painter.Draw(m_Mesh, GetNode()->World());
}

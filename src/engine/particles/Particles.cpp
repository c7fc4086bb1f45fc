#include "engine/particles/Particles.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Painter.h"
#include "engine/frame/Time.h"
#include "engine/layout/Canvas.h"
#include "engine/layout/Mask.h"
#include "engine/scene/Node.h"

void Particles::Describe(Fields& f) {
    f("space", &m_Space), f("shape", &m_Shape), f("spread", &m_Spread), f("spreadLoop", &m_SpreadLoop);
    f("radius", &m_Radius), f("width", &m_Width), f("height", &m_Height), f("length", &m_Length), f("angle", &m_Angle);
    f("fitRect", &m_FitRect), f("onSurface", &m_OnSurface), f("thickness", &m_Thickness);
    f("start", &m_Start), f("loop", &m_Loop), f("prewarm", &m_Prewarm), f("unscaled", &m_Unscaled), f("destroyOnStop", &m_DestroyOnStop);
    f("delay", &m_Delay), f("duration", &m_Duration), f("trigger", &m_Trigger);
    f("rate", &m_Rate), f("rateOverLifetime", &m_RateOverLifetime), f("rateOverDistance", &m_RateOverDistance), f("burst", &m_Bursts);
    f("picture", &m_Picture), f("material", &m_Material), f("glow", &m_Glow);
    f("lifetime", &m_Lifetime), f("speed", &m_Speed), f("rotation", &m_Rotation), f("size", &m_Size), f("colour", &m_Colour);
    f("colourOverLifetime", &m_ColourOverLifetime), f("colourBySpeed", &m_ColourBySpeed), f("colourSpeeds", &m_ColourSpeeds);
    f("sizeOverLifetime", &m_SizeOverLifetime), f("sizeBySpeed", &m_SizeBySpeed), f("sizeSpeeds", &m_SizeSpeeds);
    f("rotationOverLifetime", &m_RotationOverLifetime), f("rotationBySpeed", &m_RotationBySpeed), f("rotationSpeeds", &m_RotationSpeeds);
    f("speedOverLifetime", &m_SpeedOverLifetime), f("velocity", &m_Velocity), f("gravity", &m_Gravity), f("vortex", &m_Vortex);
    f("tilt", &m_Tilt), f("tiltOverLifetime", &m_TiltOverLifetime), f("tiltBySpeed", &m_TiltBySpeed);
    f("velocitySpace", &m_VelocitySpace), f("follow", &m_EmitterConstraintTransform);
    f("noise", &m_NoiseStrength), f("noiseFrequency", &m_NoiseFrequency), f("noiseOffset", &m_NoiseOffset);
    f("attractor", &m_Attractor), f("attractorType", &m_AttractorType), f("attractorLerp", &m_AttractorLerp);
    f("tiles", &m_Tiles), f("startFrame", &m_StartFrame), f("frameOverTime", &m_FrameOverTime);
    m_Trails.Describe(f);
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

std::vector<Ref<Particles>> Particles::Group() {
    Particles& main = Main();
    main.m_Below.clear();
    for (auto* one : main.GetNode()->FindAllIn<Particles>(Search::BelowStart))
        if (one != &main) main.m_Below.emplace_back(one);
    auto group = main.m_Below;
    group.emplace_back(&main);
    return group;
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
    for (auto& one : Group())
        if (one) one->Begin();
}

void Particles::Pause() {
    for (auto& one : Group())
        if (one->Playing()) one->m_State = State::Paused;
}

void Particles::Stop(bool andClear) {
    for (auto& one : Group()) {
        if (!one) continue;
        if (andClear || one->Paused()) one->End();
        else if (one->Emitting()) one->m_State = State::RunningOut;
    }
}

void Particles::Clear() {
    for (auto& one : Group()) one->Empty();
}

void Particles::SetFollowTarget(Node* target) { m_EmitterConstraintTransform = target; }

void Particles::Begin() {
    FitShape();
    m_Due = m_Rate > 0 ? 1 / m_Rate : 0; // the first one comes at once
    m_Time = 0;
    RenewBursts();
    m_State = State::Emitting;
    m_LastPlace = GetNode()->WorldPosition();
    if (m_Prewarm)
        for (int i = int(2 * m_Duration / 0.01f); i > 0; --i) Step(0.01f);
    m_OnStarted.Call();
}

void Particles::End() {
    Empty();
    std::ranges::fill(m_Numbers, 0);
    m_FirstFinished = false;
    if (std::exchange(m_State, State::Stopped) == State::Stopped) return;
    m_OnStopped.Call();
    if (m_DestroyOnStop && m_State == State::Stopped) GetNode()->Destroy(); // unless a listener played it again
}

void Particles::Empty() {
    m_Living.clear();
    m_Trails.Clear();
    m_Time = 0;
    RenewBursts();
}

void Particles::RenewBursts() {
    m_BurstTime = 0;
    for (auto& burst : m_Bursts) burst.used = false;
}

void Particles::FitShape() {
    if (!m_FitRect || !GetNode()->HasRect()) return;
    glm::vec2 size = GetNode()->Size();
    if (m_Shape == ParticleShape::Line) m_Length = size.x;
    if (m_Shape == ParticleShape::Rectangle) m_Width = size.x, m_Height = size.y;
    if (m_Shape == ParticleShape::Circle) m_Radius = std::min(size.x, size.y) / 2;
    m_Thickness = std::clamp(m_Thickness, 0.f, std::max(0.f, m_Shape == ParticleShape::Rectangle ? std::min(size.x, size.y) : m_Radius));
}

// ---------------------------------------------------------------- a frame

void Particles::Move(float seconds) {
    if (!Playing()) return;
    Ref<Particles> self(this);
    if (m_Unscaled) seconds = Time::UnscaledDelta();
    if (m_OnMainClock) m_Time = Main().m_Time;
    double before = m_Time;
    Step(seconds);
    if (m_Trigger >= 0 && before <= m_Trigger && m_Time > m_Trigger) m_OnTriggered.Call();

    auto busy = [](const Ref<Particles>& one) { return one && (one->Emitting() || !one->m_Living.empty()); };
    if (self && Playing() && !busy(self) && &Main() == this && std::ranges::none_of(m_Below, busy)) Stop(true);
}

void Particles::Step(float seconds) {
    if (m_EmitterConstraintTransform) GetNode()->SetWorldPosition(PlaceOf(*m_EmitterConstraintTransform));
    StayInWorld();
    if (Emitting() && !MaskedAway()) Emit(seconds);
    m_Time += seconds, m_LoopTime += seconds, m_BurstTime += seconds;
    if (m_Living.empty()) return;
    Surroundings around = LookAround();
    for (Particle& particle : m_Living) {
        Advance(particle, seconds, around);
        m_Trails.Follow(particle);
    }
    RemoveDead();
}

bool Particles::MaskedAway() const {
    const Node& node = *GetNode();
    for (const Node* above = &node; above; above = above->Parent()) {
        auto* mask = above->Get<Mask>();
        if (!mask || !mask->Enabled()) continue;
        bool seen = node.HasRect() ? above->WorldArea().Touches(node.WorldArea()) : above->WorldArea().Holds(node.WorldPosition());
        if (!seen) return true;
    }
    return false;
}

glm::vec2 Particles::PlaceOf(const Node& target) const {
    glm::vec2 place = target.WorldPosition();
    auto* canvas = GetNode()->FindUp<Canvas>();
    if (!canvas || target.FindUp<Canvas>()) return place;
    Camera *theirs = Camera::Main(), *ours = canvas->Root().GetCamera();
    return theirs && ours ? ours->ToWorld(theirs->ToScreen(place)) : place;
}

// In the space World, what is under way stays where it was when the emitter moves or turns.
void Particles::StayInWorld() {
    if (m_Space != ParticleSpace::World) return;
    const Affine& world = GetNode()->World();
    if (m_LastWorld) {
        Affine back = world.Inverse() * *m_LastWorld;
        float turn = m_LastWorld->Degrees() - world.Degrees();
        for (Particle& p : m_Living) {
            p.position = back * p.position, p.unattracted = back * p.unattracted;
            p.velocity = ParticleMath::Turned(p.velocity, turn), p.fall = ParticleMath::Turned(p.fall, turn);
        }
        m_Trails.Carry(back);
    }
    m_LastWorld = world;
}

void Particles::RemoveDead() {
    auto removed = std::erase_if(m_Living, [this](const Particle& particle) {
        if (particle.Alive() || m_Trails.Outlives(particle)) return false;
        m_Trails.End(particle);
        return true;
    });
    while (removed-- > 0) {
        if (!std::exchange(m_FirstFinished, true)) m_OnFirstFinished.Call();
        if (removed == 0 && m_Living.empty()) m_OnLastFinished.Call();
        m_OnFinished.Call();
    }
}

// ---------------------------------------------------------------- drawing

DrawOrder Particles::OrderIn(const DrawScope& scope) const {
    return GetNode()->FindUp<Canvas>() ? scope.order : DrawOrder{m_SortingLayer, m_SortingOrder, GetNode()->World().z};
}

void Particles::Draw(Painter& painter) {
    if (m_Living.empty()) return;
    Mesh& quads = painter.Scratch();
    quads.picture = m_Picture;
    quads.blend = m_Glow ? Blend::Add : Blend::Normal;
    for (auto particle = m_Living.rbegin(); particle != m_Living.rend(); ++particle) // the older lie over the newer
        if (particle->Alive()) AddQuad(quads, *particle);
    painter.Draw(quads, GetNode()->World(), m_Material.Get());

    if (!m_Trails.m_Enabled) return;
    Mesh& strips = painter.Scratch();
    strips.blend = m_Glow ? Blend::Add : Blend::Normal;
    for (auto particle = m_Living.rbegin(); particle != m_Living.rend(); ++particle) m_Trails.AddStrip(strips, *particle);
    painter.Draw(strips, GetNode()->World(), m_Trails.m_Material.Get());
}

/*
 * Runs a particle emitter: its playing state, its frame and its drawing. Play, Pause, Stop and
 * Clear work on the whole group under the topmost emitter, while Begin, End and Empty change a
 * single one. Each frame Move calls Step, which places the emitter, lets new particles out, moves
 * the living and removes the finished. The topmost emitter then stops the group once nobody in it
 * is busy. Listeners are called in the middle of this and may play or destroy emitters, so state
 * and references are checked again after some calls.
 */
#include "engine/particles/Particles.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Painter.h"
#include "engine/frame/Time.h"
#include "engine/layout/Canvas.h"
#include "engine/layout/Mask.h"
#include "engine/scene/Node.h"

void Particles::Describe(Fields& f) {
    f("space", &space), f("shape", &shape), f("spreadType", &spreadType), f("spreadLoop", &spreadLoop), f("circleRadius", &circleRadius);
    f("rectWidth", &rectWidth), f("rectHeight", &rectHeight), f("lineLength", &lineLength), f("directionAngle", &directionAngle);
    f("fitRect", &fitRect), f("emitOnSurface", &emitOnSurface), f("emitterThickness", &emitterThickness), f("playMode", &playMode);
    f("loop", &loop), f("prewarm", &prewarm), f("timeScale", &timeScale), f("destroyOnStop", &destroyOnStop);
    f("startDelay", &startDelay), f("duration", &duration), f("trigger", &trigger), f("rateOverTime", &rateOverTime);
    f("rateOverLifetime", &rateOverLifetime), f("rateOverDistance", &rateOverDistance), f("burst", &burst), f("picture", &picture);
    f("material", &material), f("glow", &glow), f("lifetime", &lifetime), f("startSpeed", &startSpeed);
    f("startRotation", &startRotation), f("startSize", &startSize), f("startColor", &startColor);
    f("colorOverLifetime", &colorOverLifetime), f("colorBySpeed", &colorBySpeed), f("colorSpeedRange", &colorSpeedRange);
    f("sizeOverLifetime", &sizeOverLifetime), f("sizeBySpeed", &sizeBySpeed), f("sizeSpeedRange", &sizeSpeedRange);
    f("rotationOverLifetime", &rotationOverLifetime), f("rotationBySpeed", &rotationBySpeed);
    f("rotationSpeedRange", &rotationSpeedRange), f("speedOverLifetime", &speedOverLifetime);
    f("velocityOverLifetime", &velocityOverLifetime), f("gravity", &gravity), f("vortexStrength", &vortexStrength), f("tilt", &tilt);
    f("tiltOverLifetime", &tiltOverLifetime), f("tiltBySpeed", &tiltBySpeed), f("velocitySpace", &velocitySpace);
    f("follow", &follow), f("noiseStrength", &noiseStrength), f("noiseFrequency", &noiseFrequency);
    f("noiseOffset", &noiseOffset), f("attractorTarget", &attractorTarget), f("attractorType", &attractorType);
    f("attractorLerp", &attractorLerp), f("textureTile", &textureTile), f("textureSheetStartFrame", &textureSheetStartFrame);
    f("textureSheetFrameOverTime", &textureSheetFrameOverTime);
    m_Trails.Describe(f);
    f("alignToDirection", &alignToDirection), f("sortingLayer", &sortingLayer), f("order", &order);
}

// ---------------------------------------------------------------- playing

Particles& Particles::GetMain() {
    Particles* main = this;
    for (Node* node = GetNode()->Parent(); node; node = node->Parent()) {
        auto* above = node->Get<Particles>();
        // A parent without an emitter ends the climb, so emitters above such a gap belong to
        // another group.
        if (!above) break;
        main = above;
    }
    return *main;
}

std::vector<Ref<Particles>> Particles::GetChildren() {
    std::vector<Ref<Particles>> below;
    for (auto* one : GetNode()->FindAllIn<Particles>(Search::BelowStart))
        if (one != this) below.emplace_back(one);
    return below;
}

std::vector<Ref<Particles>> Particles::Group() {
    Particles& main = GetMain();
    // Renews the topmost one's `children`, which Move asks whether anyone is still busy. An
    // emitter that joins late must therefore call this before it begins.
    auto group = main.children = main.GetChildren();
    group.emplace_back(&main);
    return group;
}

// One below the others whose node is switched on after them plays from then on.
void Particles::Awake() {
    // The topmost one's mode counts for all. One that its Play has already begun is no longer
    // stopped and does not begin twice.
    if (GetMain().playMode != ParticlePlayMode::OnAwake || !isStopped()) return;
    if (isMain()) return Play();
    Group();
    Begin();
}
void Particles::OnEnable() {
    StartMoving();
    const bool restarts = GetMain().playMode == ParticlePlayMode::OnEnable;
    if (!isMain()) {
        if (isStopped() && (restarts || GetMain().isEmitting())) Group(), Begin();
    } else if (restarts) {
        // Play alone would leave the living particles in place.
        Clear();
        Play();
    }
}
void Particles::OnDisable() {
    StopMoving();
    // Without this, the first step after switching on would carry the particles back by all the
    // way the node went while it was off.
    m_LastWorld.reset();
}

void Particles::Play() {
    for (auto& one : Group())
        if (one) one->Begin();
}

void Particles::Pause() {
    for (auto& one : Group())
        if (one->isPlaying()) one->m_State = State::Paused;
}

void Particles::Stop(bool andClear) {
    for (auto& one : Group()) {
        if (!one) continue;
        // A paused emitter makes no steps and could never run out, so it ends at once.
        if (andClear || one->isPaused()) one->End();
        else if (one->isEmitting()) one->m_State = State::RunningOut;
    }
}

void Particles::Clear() {
    for (auto& one : Group()) one->Empty();
}

void Particles::SetFollowTarget(Node* target) { follow = target; }

void Particles::SetBurst(int index, float time, int count) {
    // The new entry has `used` false, even if the old one had already gone off.
    if (index >= 0 && index < int(burst.size())) burst[index] = {time, count};
}

void Particles::RemoveBurst(int index) {
    if (index >= 0 && index < int(burst.size())) burst.erase(burst.begin() + index);
}

void Particles::Begin() {
    FitShape();
    // At a rate of 10 that is 0.1 seconds, the full wait for one particle.
    m_Due = rateOverTime > 0 ? 1 / rateOverTime : 0; // the first one comes at once
    m_Time = 0;
    RenewBursts();
    m_State = State::Emitting;
    m_LastPlace = GetNode()->WorldPosition();
    // Lives through two durations in advance, about 1000 steps for a duration of 5. Shape, bursts
    // and state have to be set by now, as Step emits only in the state Emitting.
    if (prewarm)
        for (int i = int(2 * duration / 0.01f); i > 0; --i) Step(0.01f);
    m_OnStarted.Call();
}

void Particles::End() {
    Empty();
    std::ranges::fill(m_Numbers, 0);
    m_FirstFinished = false;
    // An emitter that was already stopped is emptied, but reports nothing and is not destroyed.
    if (std::exchange(m_State, State::Stopped) == State::Stopped) return;
    m_OnStopped.Call();
    if (destroyOnStop && m_State == State::Stopped) GetNode()->Destroy(); // unless a listener played it again
}

void Particles::Empty() {
    // Both go together: the particles hold numbers of bands that Clear gives free.
    particles.clear();
    m_Trails.Clear();
    m_Time = 0;
    RenewBursts();
}

void Particles::RenewBursts() {
    m_BurstTime = 0;
    for (Burst& one : burst) one.used = false;
}

void Particles::FitShape() {
    if (!fitRect || !GetNode()->HasRect()) return;
    glm::vec2 size = GetNode()->Size();
    if (shape == ParticleEmitterShape::Line) lineLength = size.x;
    if (shape == ParticleEmitterShape::Rectangle) rectWidth = size.x, rectHeight = size.y;
    if (shape == ParticleEmitterShape::Circle) circleRadius = std::min(size.x, size.y) / 2;
    // A rectangle of 80 by 30 allows a border of up to 30, a circle in it only its radius of 15.
    // The inner max keeps the upper bound from falling below the lower one, which std::clamp does
    // not allow.
    emitterThickness = std::clamp(emitterThickness, 0.f,
                                  std::max(0.f, shape == ParticleEmitterShape::Rectangle ? std::min(size.x, size.y) : circleRadius));
}

// ---------------------------------------------------------------- a frame

void Particles::Move(float seconds) {
    if (!isPlaying()) return;
    // Step calls listeners that may destroy this emitter; the reference tells the last line
    // whether it still exists.
    Ref<Particles> self(this);
    if (timeScale == ParticleTimeScale::Unscaled) seconds = Time::UnscaledDelta();
    if (m_OnMainClock) m_Time = GetMain().m_Time;
    double before = m_Time;
    Step(seconds);
    // Reports in the step that passes the moment: with a trigger of 2, the one from 1.99 to 2.01.
    // A negative trigger never reports.
    if (trigger >= 0 && before <= trigger && m_Time > trigger) m_OnTriggered.Call();

    auto busy = [](const Ref<Particles>& one) { return one && (one->isEmitting() || !one->particles.empty()); };
    // Only the topmost one ends the group, and only when neither it nor any of `children` emits or
    // has particles left, those kept for their trails included.
    if (self && isPlaying() && !busy(self) && isMain() && std::ranges::none_of(children, busy)) Stop(true);
}

void Particles::Step(float seconds) {
    if (follow) GetNode()->SetWorldPosition(PlaceOf(*follow));
    // Has to come after the emitter is placed and before Emit: the old particles are corrected for
    // the move, while new ones are born in the new space.
    StayInWorld();
    if (isEmitting() && !MaskedAway()) Emit(seconds);
    m_Time += seconds, m_LoopTime += seconds, m_BurstTime += seconds;
    if (particles.empty()) return;
    Surroundings around = LookAround();
    for (Particle& particle : particles) {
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
        // One enabled mask that misses the node is enough, and the node's own counts too. Without
        // a rectangle only its position is tested.
        bool seen = node.HasRect() ? above->WorldArea().Touches(node.WorldArea()) : above->WorldArea().Holds(node.WorldPosition());
        if (!seen) return true;
    }
    return false;
}

glm::vec2 Particles::PlaceOf(const Node& target) const {
    glm::vec2 place = target.WorldPosition();
    auto* canvas = GetNode()->FindUp<Canvas>();
    // Only an emitter in a canvas with a target outside one needs the detour: the main camera
    // gives the spot on the screen, and the canvas's camera turns it back into a world place.
    if (!canvas || target.FindUp<Canvas>()) return place;
    Camera *theirs = Camera::Main(), *ours = canvas->Root().GetCamera();
    return theirs && ours ? ours->ToWorld(theirs->ToScreen(place)) : place;
}

// In the space World, what is under way stays where it was when the emitter moves or turns.
void Particles::StayInWorld() {
    if (space != ParticleSimulation::World) return;
    const Affine& world = GetNode()->World();
    if (m_LastWorld) {
        // Old local to world to new local: when the emitter moves 10 to the right, a particle at 0
        // gets -10.
        Affine back = world.Inverse() * *m_LastWorld;
        // Velocities have a direction but no place, so they only turn, against the emitter: from 0
        // to 30 degrees gives -30.
        float turn = m_LastWorld->Degrees() - world.Degrees();
        for (Particle& p : particles) {
            p.position = back * p.position, p.unattracted = back * p.unattracted;
            p.velocity = ParticleMath::Turned(p.velocity, turn), p.fall = ParticleMath::Turned(p.fall, turn);
        }
        m_Trails.Carry(back);
    }
    m_LastWorld = world;
}

void Particles::RemoveDead() {
    auto removed = std::erase_if(particles, [this](const Particle& particle) {
        // A dead particle stays in the list while its trail still has more than one point.
        if (particle.Alive() || m_Trails.Outlives(particle)) return false;
        m_Trails.End(particle);
        return true;
    });
    // The listeners come after the erasing, so they find the list already tidy. Inside the loop
    // `removed` is the number still to report, so the last-finished call comes with the final one,
    // and only if no particle is left.
    while (removed-- > 0) {
        if (!std::exchange(m_FirstFinished, true)) m_OnFirstFinished.Call();
        if (removed == 0 && particles.empty()) m_OnLastFinished.Call();
        m_OnFinished.Call();
    }
}

// ---------------------------------------------------------------- drawing

DrawOrder Particles::OrderIn(const DrawScope& scope) const {
    // In a canvas the order comes from the scope, and the emitter's own layer and order have no
    // effect.
    return GetNode()->FindUp<Canvas>() ? scope.order : DrawOrder{sortingLayer, order, GetNode()->World().z};
}

void Particles::Draw(Painter& painter) {
    if (particles.empty()) return;
    Mesh& quads = painter.Scratch();
    quads.picture = picture;
    quads.blend = glow ? Blend::Add : Blend::Normal;
    for (auto particle = particles.rbegin(); particle != particles.rend(); ++particle) // the older lie over the newer
        if (particle->Alive()) AddQuad(quads, *particle);
    painter.Draw(quads, GetNode()->World(), material.Get());

    if (!m_Trails.trailsEnabled) return;
    Mesh& strips = painter.Scratch();
    strips.blend = glow ? Blend::Add : Blend::Normal;
    // Dead particles are included, as their bands may outlive them. The newest come first, so when
    // the limit of points is reached it is the older ones that go without.
    for (auto particle = particles.rbegin(); particle != particles.rend(); ++particle) m_Trails.AddStrip(strips, *particle);
    painter.Draw(strips, GetNode()->World(), m_Trails.trailMaterial.Get());
}

#pragma once
#include "engine/draw/Drawable.h"
#include "engine/draw/Mesh.h"
#include "engine/motion/Curve.h"
#include "engine/motion/Motion.h"
#include "engine/particles/ParticleTrails.h"
#include "engine/scene/Fields.h"

#include <optional>

#define PARTICLE_SHAPES(X) X(Point, 0) X(Circle, 1) X(Rectangle, 2) X(Line, 3) X(Directional, 4)
NAMED_ENUM(ParticleEmitterShape, PARTICLE_SHAPES)
#define PARTICLE_SPREADS(X) X(Random, 0) X(Uniform, 1)
NAMED_ENUM(ParticleSpreadType, PARTICLE_SPREADS)
#define PARTICLE_SPACES(X) X(Local, 0) X(World, 1)
NAMED_ENUM(ParticleSimulation, PARTICLE_SPACES)
#define PARTICLE_STARTS(X) X(None, 0) X(OnEnable, 1) X(OnAwake, 2)
NAMED_ENUM(ParticlePlayMode, PARTICLE_STARTS)
#define PARTICLE_CLOCKS(X) X(Unscaled, 0) X(Normal, 1)
NAMED_ENUM(ParticleTimeScale, PARTICLE_CLOCKS)
#define PARTICLE_AIMS(X) X(Pivot, 0) X(Surface, 1)
NAMED_ENUM(ParticleAttractorType, PARTICLE_AIMS)

// Sparks, steam, confetti: many small pictures that fly from a place and fade. Lengths are the node's own units, speeds
// such units in a hundredth of a second, angles degrees; curves run over a particle's life, from 0 to 1. In the world,
// where a unit has 100 pixels, give the node the scale 0.01. An emitter plays, pauses and stops with all those below it.
// One that a mask hides lets out nothing new.
class Particles : public Drawable, public Moving {
    COMPONENT(Particles)
public:
    struct Burst {
        float time = 0;
        int count = 0;
        bool used = false;
        void Describe(Fields& f) { f("time", &time), f("count", &count); }
    };

    // ---- where they come from
    ParticleSimulation space = ParticleSimulation::Local; // World: they stay where they are when the emitter moves
    ParticleEmitterShape shape = ParticleEmitterShape::Circle;
    ParticleSpreadType spreadType = ParticleSpreadType::Random;
    float spreadLoop = 1; // whole turns of an even spread
    float circleRadius = 50, rectWidth = 100, rectHeight = 100, lineLength = 100;
    float directionAngle = 45; // of the cone of a directional one
    bool fitRect = true;       // the shape takes the size of the node's rectangle, if it has one
    bool emitOnSurface = true; // false: only in the border, as wide as this
    float emitterThickness = 0;
    Ref<Node> follow; // the emitter stays on it, whichever camera shows it

    // ---- when
    ParticlePlayMode playMode = ParticlePlayMode::OnAwake;
    ParticleTimeScale timeScale = ParticleTimeScale::Normal;
    bool loop = true, prewarm = false, destroyOnStop = false;
    float startDelay = 0, duration = 5;
    float rateOverTime = 10, rateOverLifetime = 0, rateOverDistance = 0; // in a second, in a duration, on a unit of way
    std::vector<Burst> burst;
    float trigger = -1; // after so many seconds it reports a moment of its own

    // ---- how they begin
    Ref<Picture> picture;
    Ref<Material> material;
    bool glow = false; // adds light to what lies behind
    Curve lifetime = 1, startSpeed = 1, startRotation = 0;
    AxisCurves startSize = 50, tilt = 0; // tilt: the turn around x and y
    Gradient startColor;

    // ---- how they go on
    Gradient colorOverLifetime, colorBySpeed;
    AxisCurves sizeOverLifetime = 1, sizeBySpeed = 1;
    Curve rotationOverLifetime = 0, rotationBySpeed = 0; // a plain number: the angle turned over the whole life
    AxisCurves tiltOverLifetime = 0, tiltBySpeed = 0;    // likewise
    glm::vec2 colorSpeedRange{0, 1}, sizeSpeedRange{0, 1}, rotationSpeedRange{0, 1};
    Curve speedOverLifetime = 1, gravity = 0, vortexStrength = 0;
    AxisCurves velocityOverLifetime = 0;
    ParticleSimulation velocitySpace = ParticleSimulation::Local; // World: it keeps its direction when the emitter turns
    bool alignToDirection = false;                                // else they stand upright, however the emitter is turned
    float noiseStrength = 0, noiseFrequency = 1;                  // a wind that differs from place to place; frequency in 100 units
    glm::vec2 noiseOffset{0};
    Ref<Node> attractorTarget;
    ParticleAttractorType attractorType = ParticleAttractorType::Pivot; // Surface: each to a point of its own in the attractor's rectangle
    Curve attractorLerp{Curve::Keys{{0, 0}, {1, 1}}};                   // how much of the way there is done
    ParticleTrails m_Trails;

    // ---- a picture that is a sheet of tiles, counted from 0 in rows from the upper left
    glm::vec2 textureTile{1, 1};
    Curve textureSheetStartFrame = 0, textureSheetFrameOverTime = 0;

    // ---- outside a canvas
    SortingLayer sortingLayer = SortingLayer::Default;
    int order = 0;

    void Play(); // from the beginning; the living ones go on
    void Pause();
    void Stop(bool andClear = false); // the living ones finish, unless it was paused
    void Clear();                     // they vanish
    void SetFollowTarget(Node* target);
    void AddBurst(float time, int count) { burst.push_back({time, count}); }
    void SetBurst(int index, float time, int count);
    void RemoveBurst(int index);

    bool isPlaying() const { return m_State == State::Emitting || m_State == State::RunningOut; }
    bool isEmitting() const { return m_State == State::Emitting; }
    bool isPaused() const { return m_State == State::Paused; }
    bool isStopped() const { return m_State == State::Stopped; }
    int particleCount() const { return int(particles.size()); }
    const std::vector<Particle>& Living() const { return particles; } // the oldest first; with the dead whose trails are still there

    using Action = std::function<void()>;
    Subscription SetOnStart(Action action) { return m_OnStarted.Add(std::move(action)); }
    Subscription SetOnFirstParticleFinish(Action action) { return m_OnFirstFinished.Add(std::move(action)); }
    Subscription SetOnParticleFinish(Action action) { return m_OnFinished.Add(std::move(action)); }
    Subscription SetOnLastParticleFinish(Action action) { return m_OnLastFinished.Add(std::move(action)); }
    Subscription SetOnStop(Action action) { return m_OnStopped.Add(std::move(action)); } // the last one of the whole group has gone
    Subscription SetOnTrigger(Action action) { return m_OnTriggered.Add(std::move(action)); }

    void Describe(Fields& f) override;
    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnRectChanged() override { FitShape(); }
    void Draw(Painter& painter) override;
    DrawOrder OrderIn(const DrawScope& scope) const override;

protected:
    bool m_OnMainClock = false;

private:
    enum class State { Stopped, Emitting, RunningOut, Paused };
    // What is the same for all particles in one step, in the emitter's own space.
    struct Surroundings {
        glm::vec2 right, up; // of the world
        float upright;       // the angle that stands upright in the world
        glm::vec2 noiseOffset;
        std::optional<Box> attractor;
    };
    State m_State = State::Stopped;
    std::vector<Particle> particles;
    std::vector<Ref<Particles>> children; // of the topmost one: those that play with it
    double m_Time = 0, m_BurstTime = 0, m_LoopTime = 0;
    float m_Due = 0, m_DueOverLifetime = 0; // seconds that no particle has come for yet
    int m_Numbers[3] = {};                  // of particles by rate over time, lifetime and distance
    bool m_FirstFinished = false;
    glm::vec2 m_LastPlace{0}; // where the last one came by distance
    std::optional<Affine> m_LastWorld;
    Listeners<> m_OnStarted, m_OnFirstFinished, m_OnFinished, m_OnLastFinished, m_OnStopped, m_OnTriggered;

    Particles& GetMain();
    bool isMain() { return &GetMain() == this; }
    std::vector<Ref<Particles>> GetChildren();
    std::vector<Ref<Particles>> Group(); // the topmost one last
    void Begin();
    void End();
    void Empty();
    void RenewBursts();
    void FitShape();
    void Move(float seconds) override;
    void Step(float seconds);
    bool MaskedAway() const;
    glm::vec2 PlaceOf(const Node& target) const; // in the world, where the emitter's camera shows the same spot of the screen
    void StayInWorld();
    void RemoveDead();

    // Particles_Life.cpp
    void Emit(float seconds);
    void Add(float turn, float age); // turn: in an even spread, degrees
    Surroundings LookAround() const;
    void Advance(Particle& particle, float seconds, const Surroundings& around) const;
    void AddQuad(Mesh& mesh, const Particle& particle) const;
};

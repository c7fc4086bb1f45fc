#pragma once
#include "engine/draw/Drawable.h"
#include "engine/draw/Mesh.h"
#include "engine/motion/Curve.h"
#include "engine/motion/Motion.h"
#include "engine/particles/ParticleTrails.h"
#include "engine/scene/Fields.h"

#include <optional>

#define PARTICLE_SHAPES(X) X(Point, 0) X(Circle, 1) X(Rectangle, 2) X(Line, 3) X(Directional, 4)
NAMED_ENUM(ParticleShape, PARTICLE_SHAPES)
#define PARTICLE_SPREADS(X) X(Random, 0) X(Uniform, 1)
NAMED_ENUM(ParticleSpread, PARTICLE_SPREADS)
#define PARTICLE_SPACES(X) X(Local, 0) X(World, 1)
NAMED_ENUM(ParticleSpace, PARTICLE_SPACES)
#define PARTICLE_STARTS(X) X(None, 0) X(OnEnable, 1) X(OnAwake, 2)
NAMED_ENUM(ParticleStart, PARTICLE_STARTS)
#define PARTICLE_AIMS(X) X(Pivot, 0) X(Surface, 1)
NAMED_ENUM(ParticleAim, PARTICLE_AIMS)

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
    ParticleSpace m_Space = ParticleSpace::Local; // World: they stay where they are when the emitter moves
    ParticleShape m_Shape = ParticleShape::Circle;
    ParticleSpread m_Spread = ParticleSpread::Random;
    float m_SpreadLoop = 1; // whole turns of an even spread
    float m_Radius = 50, m_Width = 100, m_Height = 100, m_Length = 100;
    float m_Angle = 45;      // of the cone of a directional one
    bool m_FitRect = true;   // the shape takes the size of the node's rectangle, if it has one
    bool m_OnSurface = true; // false: only in the border, as wide as this
    float m_Thickness = 0;
    Ref<Node> m_EmitterConstraintTransform; // the emitter stays on it, whichever camera shows it

    // ---- when
    ParticleStart m_Start = ParticleStart::OnAwake;
    bool m_Loop = true, m_Prewarm = false, m_Unscaled = false, m_DestroyOnStop = false;
    float m_Delay = 0, m_Duration = 5;
    float m_Rate = 10, m_RateOverLifetime = 0, m_RateOverDistance = 0; // in a second, in a duration, on a unit of way
    std::vector<Burst> m_Bursts;
    float m_Trigger = -1; // after so many seconds it reports a moment of its own

    // ---- how they begin
    Ref<Picture> m_Picture;
    Ref<Material> m_Material;
    bool m_Glow = false; // adds light to what lies behind
    Curve m_Lifetime = 1, m_Speed = 1, m_Rotation = 0;
    AxisCurves m_Size = 50, m_Tilt = 0; // tilt: the turn around x and y
    Gradient m_Colour;

    // ---- how they go on
    Gradient m_ColourOverLifetime, m_ColourBySpeed;
    AxisCurves m_SizeOverLifetime = 1, m_SizeBySpeed = 1;
    Curve m_RotationOverLifetime = 0, m_RotationBySpeed = 0; // a plain number: the angle turned over the whole life
    AxisCurves m_TiltOverLifetime = 0, m_TiltBySpeed = 0;    // likewise
    glm::vec2 m_ColourSpeeds{0, 1}, m_SizeSpeeds{0, 1}, m_RotationSpeeds{0, 1};
    Curve m_SpeedOverLifetime = 1, m_Gravity = 0, m_Vortex = 0;
    AxisCurves m_Velocity = 0;
    ParticleSpace m_VelocitySpace = ParticleSpace::Local; // World: it keeps its direction when the emitter turns
    bool m_AlignToDirection = false;                      // else they stand upright, however the emitter is turned
    float m_NoiseStrength = 0, m_NoiseFrequency = 1;      // a wind that differs from place to place; frequency in 100 units
    glm::vec2 m_NoiseOffset{0};
    Ref<Node> m_Attractor;
    ParticleAim m_AttractorType = ParticleAim::Pivot;   // Surface: each to a point of its own in the attractor's rectangle
    Curve m_AttractorLerp{Curve::Keys{{0, 0}, {1, 1}}}; // how much of the way there is done
    ParticleTrails m_Trails;

    // ---- a picture that is a sheet of tiles, counted from 0 in rows from the upper left
    glm::vec2 m_Tiles{1, 1};
    Curve m_StartFrame = 0, m_FrameOverTime = 0;

    // ---- outside a canvas
    SortingLayer m_SortingLayer = SortingLayer::Default;
    int m_SortingOrder = 0;

    void Play(); // from the beginning; the living ones go on
    void Pause();
    void Stop(bool andClear = false); // the living ones finish, unless it was paused
    void Clear();                     // they vanish
    void SetFollowTarget(Node* target);
    bool Playing() const { return m_State == State::Emitting || m_State == State::RunningOut; }
    bool Emitting() const { return m_State == State::Emitting; }
    bool Paused() const { return m_State == State::Paused; }
    int Count() const { return int(m_Living.size()); }
    const std::vector<Particle>& Living() const { return m_Living; } // the oldest first; with the dead whose trails are still there

    Listeners<>& OnStarted() { return m_OnStarted; }
    Listeners<>& OnFirstParticleFinished() { return m_OnFirstFinished; }
    Listeners<>& OnParticleFinished() { return m_OnFinished; }
    Listeners<>& OnLastParticleFinished() { return m_OnLastFinished; }
    Listeners<>& OnStopped() { return m_OnStopped; } // when the last one of the whole group has gone
    Listeners<>& OnTriggered() { return m_OnTriggered; }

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
    std::vector<Particle> m_Living;
    std::vector<Ref<Particles>> m_Below; // of the topmost one: those that play with it
    double m_Time = 0, m_BurstTime = 0, m_LoopTime = 0;
    float m_Due = 0, m_DueOverLifetime = 0; // seconds that no particle has come for yet
    int m_Numbers[3] = {};                  // of particles by rate over time, lifetime and distance
    bool m_FirstFinished = false;
    glm::vec2 m_LastPlace{0}; // where the last one came by distance
    std::optional<Affine> m_LastWorld;
    Listeners<> m_OnStarted, m_OnFirstFinished, m_OnFinished, m_OnLastFinished, m_OnStopped, m_OnTriggered;

    Particles& Main();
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

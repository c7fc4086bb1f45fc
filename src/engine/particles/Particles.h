#pragma once
#include "engine/core/Random.h"
#include "engine/draw/Drawable.h"
#include "engine/draw/Mesh.h"
#include "engine/motion/Curve.h"
#include "engine/motion/Motion.h"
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

// Sparks, steam, confetti: many small pictures that fly from a place and fade. Lengths are the node's own units, speeds
// such units in a hundredth of a second, angles degrees; curves run over a particle's life, from 0 to 1. In the world,
// where a unit has 100 pixels, give the node the scale 0.01. An emitter plays and stops with all those below it.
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

    // ---- when
    ParticleStart m_Start = ParticleStart::OnAwake;
    bool m_Loop = true, m_Prewarm = false, m_Unscaled = false, m_DestroyOnStop = false;
    float m_Delay = 0, m_Duration = 5;
    float m_Rate = 10, m_RateOverLifetime = 0, m_RateOverDistance = 0; // in a second, in a duration, on a unit of way
    std::vector<Burst> m_Bursts;
    float m_Trigger = -1; // after so many seconds it reports a moment of its own

    // ---- how they begin
    Ref<Picture> m_Picture;
    bool m_Glow = false; // adds light to what lies behind
    Curve m_Lifetime = 1, m_Speed = 1, m_Rotation = 0;
    AxisCurves m_Size = 50;
    Gradient m_Colour;

    // ---- how they go on
    Gradient m_ColourOverLifetime, m_ColourBySpeed;
    AxisCurves m_SizeOverLifetime = 1, m_SizeBySpeed = 1;
    Curve m_RotationOverLifetime = 0, m_RotationBySpeed = 0; // a plain number: the angle turned over the whole life
    glm::vec2 m_ColourSpeeds{0, 1}, m_SizeSpeeds{0, 1}, m_RotationSpeeds{0, 1};
    Curve m_SpeedOverLifetime = 1, m_Gravity = 0, m_Vortex = 0;
    AxisCurves m_Velocity = 0;
    bool m_AlignToDirection = false;

    // ---- outside a canvas
    SortingLayer m_SortingLayer = SortingLayer::Default;
    int m_SortingOrder = 0;

    void Play();
    void Stop();  // the living ones finish
    void Clear(); // they vanish
    bool Playing() const { return m_Playing; }
    int Count() const { return int(m_Living.size()); }
    Listeners<>& OnStopped() { return m_OnStopped; } // when the last one has gone
    Listeners<>& OnTriggered() { return m_OnTriggered; }

    void Describe(Fields& f) override;
    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;
    void Draw(Painter& painter) override;
    DrawOrder OrderIn(const DrawScope& scope) const override;

private:
    enum { Size, Colouring, Turn, Gravity, Vortex, Velocity, Speed };
    struct Particle {
        glm::vec2 position, way{0}; // way: of the last step
        glm::vec2 velocity, fall{0};
        float age, lifetime;
        glm::vec2 firstSize, size;
        float firstAngle, angle;
        Colour firstColour, colour;
        float blends[7]; // where it lies between two curves
    };
    std::vector<Particle> m_Living;
    std::vector<Ref<Particles>> m_Below; // that play with it
    bool m_Playing = false, m_Emitting = false;
    double m_Time = 0, m_BurstTime = 0, m_LoopTime = 0;
    float m_Due = 0, m_DueOverLifetime = 0; // seconds that no particle has come for yet
    int m_Numbers[3] = {};                  // of particles by rate over time, lifetime and distance
    glm::vec2 m_LastPlace{0};               // where the last one came by distance
    std::optional<Affine> m_LastWorld;
    Mesh m_Mesh;
    Listeners<> m_OnStopped, m_OnTriggered;

    Particles& Main();
    void Move(float seconds) override;
    void Begin();
    void Step(float seconds);
    void Emit(float seconds);
    void Add(float turn, float age); // turn: in an even spread, degrees
    void Advance(Particle& particle, float seconds) const;
    void FitShape();
    static Random& Chance(); // of effects alone, so that they never change what the game draws
};

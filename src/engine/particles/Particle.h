#pragma once
#include "engine/pictures/Colour.h"

#include <cmath>
#include <glm/geometric.hpp>
#include <numbers>

// One of an emitter's particles, in the emitter's own space.
struct Particle {
    // Where it lies between the two curves of a setting: drawn once, at its birth.
    struct Blends {
        float size, colour, turn, gravity, vortex, velocity, speed, attractor, frame, startFrame;
    };

    float age = 0, lifetime = 0;
    glm::vec2 position{0};    // where it is drawn
    glm::vec2 unattracted{0}; // where it would be without an attractor
    glm::vec2 aim{0};         // its own point on an attractor's surface, from -0.5 to 0.5
    glm::vec2 velocity{0}, fall{0};
    glm::vec2 firstSize{0}, size{0};
    float firstAngle = 0, angle = 0;
    glm::vec2 firstTilt{0}, tilt{0}; // degrees around x and y
    Colour firstColour, colour;
    Blends blends{};
    int trail = -1; // its number among the emitter's trails

    bool Alive() const { return age <= lifetime; }
    float Life() const { return lifetime > 0 ? age / lifetime : 0; }
};

namespace ParticleMath {

constexpr float Degree = std::numbers::pi_v<float> / 180;

// How far the value is on the way from `from` to `to`; 1 when there is no way.
inline float Share(float value, float from, float to) { return std::abs(to - from) < 1e-9f ? 1 : (value - from) / (to - from); }

inline glm::vec2 Turned(glm::vec2 point, float degrees) {
    if (degrees == 0) return point;
    float sine = std::sin(degrees * Degree), cosine = std::cos(degrees * Degree);
    return {cosine * point.x - sine * point.y, sine * point.x + cosine * point.y};
}

inline glm::vec2 Direction(glm::vec2 way) {
    float length = glm::length(way);
    return length > 1e-5f ? way / length : glm::vec2(0);
}

} // namespace ParticleMath

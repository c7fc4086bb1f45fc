#pragma once
#include <glm/trigonometric.hpp>
#include <glm/vec2.hpp>

#include <algorithm>
#include <cmath>

struct YmMath {
    template <class T>
    static T Lerp(T v0, T v1, float t) {
        return T(t * v1 + (1 - t) * v0);
    } // whole numbers lose their fraction
    static float SmoothStep(float min, float max, float value) {
        float s = max == min ? 0.f : std::clamp((value - min) / (max - min), 0.f, 1.f);
        return s * s * (3 - 2 * s);
    }
    // A fraction `dt` of the way that is left, but at least 1, and never past the end.
    static float SmoothMove(float start, float end, float dt) {
        float step = (end - start) * dt;
        if (step != 0 && std::abs(step) < 1) step = std::copysign(1.f, step);
        return start < end ? std::min(start + step, end) : std::max(start + step, end);
    }
    // Counter-clockwise about a centre.
    static glm::vec2 RotatePoint(glm::vec2 point, glm::vec2 centre, float degrees) {
        float s = std::sin(glm::radians(degrees)), c = std::cos(glm::radians(degrees));
        glm::vec2 arm = point - centre;
        return centre + glm::vec2(c * arm.x - s * arm.y, s * arm.x + c * arm.y);
    }
};

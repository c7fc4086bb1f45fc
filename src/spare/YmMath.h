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
    static int SmoothStep(int min, int max, int value) { // in whole numbers: 1 from `max` on
        return max == min ? 0 : std::clamp((value - min) / (max - min), 0, 1);
    }
    // A fraction `dt` of the way that is left, but at least 1, and never past the end.
    static float SmoothMove(float start, float end, float dt) {
        float step = (end - start) * dt;
        if (step != 0 && std::abs(step) < 1) step = std::copysign(1.f, step);
        return start < end ? std::min(start + step, end) : std::max(start + step, end);
    }
    static int SmoothMove(int start, int end, float dt) { return int(SmoothMove(float(start), float(end), dt)); }
    // Counter-clockwise about a centre; whole numbers lose their fraction.
    template <class T = float>
    static glm::vec<2, T> RotatePoint(glm::vec<2, T> point, glm::vec<2, T> centre, double angleInDegrees) {
        double s = std::sin(glm::radians(angleInDegrees)), c = std::cos(glm::radians(angleInDegrees));
        glm::dvec2 arm(point - centre);
        return glm::vec<2, T>(glm::dvec2(centre) + glm::dvec2(c * arm.x - s * arm.y, s * arm.x + c * arm.y));
    }
};

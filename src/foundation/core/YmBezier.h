#pragma once
#include <glm/vec2.hpp>

#include <algorithm>
#include <cmath>
#include <vector>

class Node;

// Curves through numbers or points; whole numbers are rounded down. All but `Lerp` hold t between 0 and 1.
struct YmBezier {
    template <class V>
    static V Lerp(V v0, V v1, float t) {
        return As<V>(t * v1 + (1 - t) * v0);
    }

    template <class V>
    static V Bezier2(V p1, V p2, float t) {
        return Lerp(p1, p2, std::clamp(t, 0.f, 1.f));
    }

    template <class V>
    static V Bezier3(V p1, V c, V p2, float t) {
        t = std::clamp(t, 0.f, 1.f);
        float u = 1 - t;
        return As<V>(u * u * p1 + 2 * t * u * c + t * t * p2);
    }

    template <class V>
    static V Bezier4(V p1, V c1, V c2, V p2, float t) {
        t = std::clamp(t, 0.f, 1.f);
        float u = 1 - t;
        return As<V>(u * u * u * p1 + 3 * t * u * u * c1 + 3 * t * t * u * c2 + t * t * t * p2);
    }

    // As many control points as one likes; (0, 0) for fewer than two.
    static glm::vec2 NOrderBezier(std::vector<glm::vec2> points, float t) {
        if (points.size() < 2) return glm::vec2(0);
        for (std::size_t left = points.size() - 1; left > 0; --left)
            for (std::size_t i = 0; i < left; ++i) points[i] = Bezier2(points[i], points[i + 1], t);
        return points[0];
    }

    // The same, with the places of nodes in the world as points.
    static glm::vec2 NOrderBezierInterp(const std::vector<const Node*>& nodes, float t);
    static glm::vec2 QuadraticBezierInterp(const Node& p1, const Node& p2, const Node& p3, float t) {
        return NOrderBezierInterp({&p1, &p2, &p3}, t);
    }
    static glm::vec2 CubicBezierInterp(const Node& p1, const Node& p2, const Node& p3, const Node& p4, float t) {
        return NOrderBezierInterp({&p1, &p2, &p3, &p4}, t);
    }

private:
    template <class V, class Exact>
    static V As(const Exact& value) {
        if constexpr (std::is_integral_v<V>) return V(std::floor(value));
        else return value;
    }
};

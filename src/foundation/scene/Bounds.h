#pragma once
#include <glm/common.hpp>
#include <glm/vec3.hpp>

#include <optional>

// An upright box in the world, by its centre and half sizes.
struct Bounds {
    glm::vec3 centre{0}, extents{0};

    glm::vec3 Min() const { return centre - extents; }
    glm::vec3 Max() const { return centre + extents; }
    static Bounds Between(glm::vec3 min, glm::vec3 max) { return {(max + min) * 0.5f, (max - min) * 0.5f}; }
    static std::optional<Bounds> Join(const std::optional<Bounds>& a, const Bounds& b) {
        return a ? Between(glm::min(a->Min(), b.Min()), glm::max(a->Max(), b.Max())) : b;
    }
};

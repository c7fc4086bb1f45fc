#pragma once
#include <glm/vec2.hpp>

// The numbers of a layout rectangle. Anchors are fractions of the parent's rectangle.
struct Rect {
    glm::vec2 anchorMin{0.5f}, anchorMax{0.5f};
    glm::vec2 pivot{0.5f};
    glm::vec2 position{0}; // of the pivot, from the anchors
    glm::vec2 extra{0};    // size beyond that of the anchors; with anchors in one point, the size itself

    bool operator==(const Rect&) const = default;
};

// An upright box, in whatever space it is asked for.
struct Box {
    glm::vec2 min{0}, max{0};
    bool operator==(const Box&) const = default;

    glm::vec2 Size() const { return max - min; }
    glm::vec2 Centre() const { return (min + max) * 0.5f; }
    bool Holds(glm::vec2 point) const { return point.x >= min.x && point.y >= min.y && point.x <= max.x && point.y <= max.y; }
    bool Touches(const Box& other) const {
        return min.x <= other.max.x && max.x >= other.min.x && min.y <= other.max.y && max.y >= other.min.y;
    }
};

#pragma once
#include "engine/scene/Affine.h"
#include "engine/scene/Rect.h"

#include <vector>

// An outline in the world outside which nothing is drawn: a rectangle, with round corners or without, turned or not.
struct Clip {
    std::vector<glm::vec2> outline; // convex, counter-clockwise
    Box around;                     // just holds it
    Box within;                     // lies wholly inside

    static Clip Make(const Affine& place, Box area, float radius = 0);
    Clip At(const Affine& place) const; // moved and turned
    Clip And(const Clip& other) const;  // what lies in both
    bool Holds(glm::vec2 point) const;
    bool Empty() const { return outline.size() < 3; }
};

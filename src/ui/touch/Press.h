#pragma once
#include "engine/frame/Time.h"
#include "engine/scene/Node.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

// Counts taps that follow each other quickly: 1, 2, 3, 1 ...
// By the game's clock, so that a frame that hangs doesn't part them.
class QuickTaps {
public:
    static constexpr double Within = 0.3; // seconds from one to the next

    int Tap() {
        m_Count = m_Count > 0 && Time::Now() - m_Last < Within ? m_Count % 3 + 1 : 1;
        m_Last = Time::Now();
        return m_Count;
    }
    void End() { m_Count = 0; } // the next one begins a series

private:
    int m_Count = 0;
    double m_Last = 0;
};

// What a finger presses swells, and eases back to its size at rest.
struct Swell {
    float speed = 50, speedBack = speed; // the part of the way in a second, while it grows and while it shrinks
    glm::vec2 rest{1}, goal{1};

    void To(float factor) { goal = rest * factor; }
    // False once it has arrived.
    bool Step(Node& node) const {
        const glm::vec3 scale = node.Scale();
        const glm::vec2 now = scale;
        if (now == goal) return false;
        const float part = std::min(1.f, (goal.x > now.x ? speed : speedBack) * Time::Delta());
        const glm::vec2 next = glm::mix(now, goal, part);
        node.SetScale(glm::vec3(part == 1 || glm::distance(next, goal) < 1e-3f ? goal : next, scale.z));
        return true;
    }
};

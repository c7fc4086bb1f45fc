#pragma once
#include "engine/motion/Tween.h"

#include <optional>

// A node flies along a bow through the world, slowly at first, and lands exactly. It stays; whoever sent it takes it away.
//     if (co_await CurvedFlight{.to = strip.WorldPosition(), .seconds = 0.3f}.Start(*prize)) prize->Destroy();
struct CurvedFlight {
    glm::vec2 to{0};
    float seconds = 0.3f;
    std::optional<glm::vec2> control; // which the bow leans to; none: halfway, two units to the left or right
    std::optional<float> scale;       // at the end, from its present one along x

    Tween Start(Node& node) const;
    static glm::vec2 CalculateBezierPoint(glm::vec2 start, glm::vec2 control, glm::vec2 target, float t);
};

#pragma once
#include "engine/motion/Tween.h"

#include <optional>

// A node flies along a curve through the world and lands exactly. It stays; whoever sent it takes it away.
//     if (co_await CurvedFlight{.to = strip.WorldPosition(), .seconds = 0.3f}.Start(*prize)) prize->Destroy();
struct CurvedFlight {
    glm::vec2 to{0};
    float seconds = 0.3f;
    std::vector<glm::vec2> bends; // the points that it leans to; none: halfway, two units to the left or right
    std::optional<float> scale;   // at the end, from its present one along x
    Ease ease = Ease::InQuad;

    Tween Start(Node& node) const;
};

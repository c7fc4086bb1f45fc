#include "activities/frame/CurvedFlight.h"

#include "engine/core/Random.h"
#include "engine/scene/Node.h"
#include "foundation/core/YmBezier.h"

glm::vec2 CurvedFlight::CalculateBezierPoint(glm::vec2 start, glm::vec2 control, glm::vec2 target, float t) {
    return YmBezier::Bezier3(start, control, target, t);
}

Tween CurvedFlight::Start(Node& node) const {
    constexpr float Aside = 2;
    constexpr int RightInAHundred = 51;
    const glm::vec2 from = node.WorldPosition();
    const glm::vec2 bow =
        control ? *control : (from + to) / 2.f + glm::vec2(Random::Shared().Next() % 100 < RightInAHundred ? Aside : -Aside, 0);
    auto place = [&node, from, bow, flight = *this, first = node.Scale().x](float t) {
        node.SetWorldPosition(CalculateBezierPoint(from, bow, flight.to, t));
        if (flight.scale) node.SetScale(glm::vec3(glm::vec2(std::lerp(first, *flight.scale, t)), 1));
    };
    return Tween::Value(node, 0.f, 1.f, seconds, place, Ease::InQuad);
}

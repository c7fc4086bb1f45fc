/*
 * Builds a Bezier path from where the node stands through the bends to the target, for a tween
 * that moves and, if asked, scales the node along it.
 */
#include "foundation/scene/CurvedFlight.h"

#include "engine/core/Random.h"
#include "engine/scene/Node.h"
#include "foundation/core/YmBezier.h"

Tween CurvedFlight::Start(Node& node) const {
    constexpr float Aside = 2;
    constexpr int RightInAHundred = 51;
    const glm::vec2 from = node.WorldPosition();
    std::vector<glm::vec2> way = bends;
    // Flying from (0, 0) to (0, 6), the lone bend is (2, 3) or (-2, 3).
    if (way.empty()) way = {(from + to) / 2.f + glm::vec2(Random::Shared().Next() % 100 < RightInAHundred ? Aside : -Aside, 0)};
    way.insert(way.begin(), from);
    way.push_back(to);
    auto place = [&node, way, scale = scale, first = node.Scale().x](float t) {
        node.SetWorldPosition(YmBezier::NOrderBezier(way, t));
        if (scale) node.SetScale(glm::vec3(glm::vec2(std::lerp(first, *scale, t)), 1));
    };
    return Tween::Value(node, 0.f, 1.f, seconds, place, ease);
}

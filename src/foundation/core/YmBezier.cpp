/*
 * Takes the nodes' world positions at the time of the call as points for NOrderBezier, so moving
 * nodes change the curve.
 */
#include "foundation/core/YmBezier.h"

#include "engine/scene/Node.h"

glm::vec2 YmBezier::NOrderBezierInterp(const std::vector<const Node*>& nodes, float t) {
    std::vector<glm::vec2> points;
    for (const Node* node : nodes) points.emplace_back(node->WorldPosition());
    return NOrderBezier(std::move(points), t);
}

#pragma once
#include "engine/core/Enum.h"
#include "engine/input/Touchable.h"

#define COLLIDER_SHAPES(X) X(Box, 0) X(Circle, 1) X(Outline, 2)
NAMED_ENUM(ColliderShape, COLLIDER_SHAPES)

// Lets a world object be touched: it gets the same events as the interface. What it looks like decides what it covers.
class Collider final : public Component, public Touchable {
    COMPONENT(Collider)
public:
    ColliderShape m_Shape = ColliderShape::Box;
    glm::vec2 m_Offset{0}, m_Size{1}; // in the node's space
    float m_Radius = 0.5f;
    std::vector<glm::vec2> m_Points;

    void Describe(Fields& f) override;
    void OnEnable() override;
    bool Holds(glm::vec2 world) const override;
    const Component& Self() const override { return *this; }
    DrawOrder TouchOrder(const DrawScope& scope) const override; // that of the first picture from its node down
};

#pragma once
#include "engine/input/Touchable.h"
#include "engine/scene/Component.h"

#include <functional>

// Catches every finger while its condition holds. That is asked anew for each one, also between two that lift in one frame.
class TouchShield final : public Component, public Touchable {
    COMPONENT(TouchShield)
public:
    std::function<bool()> m_While;

    bool Holds(glm::vec2) const override { return m_While && m_While(); }
    const Component& Self() const override { return *this; }
    DrawOrder TouchOrder(const DrawScope& scope) const override { return scope.order; }
};

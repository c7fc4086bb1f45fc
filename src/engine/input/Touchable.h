#pragma once
#include "engine/draw/Drawable.h"

#include <glm/vec2.hpp>

// Something that fingers can hit: graphics of the interface, and colliders in the world. Derive from it beside Component.
class Touchable {
public:
    virtual bool Holds(glm::vec2 world) const = 0;
    virtual const Component& Self() const = 0;
    virtual DrawOrder TouchOrder(const DrawScope& scope) const = 0; // where what one sees of it is drawn

    static const std::vector<Touchable*>& All(); // also those that don't run

protected:
    Touchable();
    Touchable(const Touchable&) = delete;
    ~Touchable();

private:
    std::size_t m_Index;
};

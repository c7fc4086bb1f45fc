#include "engine/input/Collider.h"

#include "engine/input/EventSystem.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"

#include <cmath>
#include <glm/geometric.hpp>

void Collider::Describe(Fields& f) {
    f("shape", &m_Shape);
    f("offset", &m_Offset), f("size", &m_Size);
    f("radius", &m_Radius);
    f("points", &m_Points);
}

bool Collider::Holds(glm::vec2 world) const {
    glm::vec2 point = GetNode()->ToLocal(world) - m_Offset;
    switch (m_Shape) {
    case ColliderShape::Box: return std::abs(point.x) <= m_Size.x / 2 && std::abs(point.y) <= m_Size.y / 2;
    case ColliderShape::Circle: return glm::length(point) <= m_Radius;
    case ColliderShape::Outline: break;
    }
    bool inside = false; // a ray to the right crosses the outline an odd number of times
    for (std::size_t i = 0; i < m_Points.size(); ++i) {
        glm::vec2 a = m_Points[i], b = m_Points[(i + 1) % m_Points.size()];
        if ((a.y > point.y) != (b.y > point.y) && point.x < a.x + (b.x - a.x) * (point.y - a.y) / (b.y - a.y)) inside = !inside;
    }
    return inside;
}

DrawOrder Collider::TouchOrder(const DrawScope& scope) const {
    const Drawable* picture = GetNode()->FindIn<Drawable>(Search::All);
    return picture ? picture->OrderIn(scope) : scope.order;
}

void Collider::OnEnable() { EventSystem::Get(); }

#pragma once
#include "engine/core/Enum.h"
#include "engine/draw/Drawable.h"
#include "engine/scene/Component.h"

#define FOOTPRINTS(X) X(单个点, 0) X(两个点, 1) // one point, or a line between two
NAMED_ENUM(Ym2DSortEntity_Type, FOOTPRINTS)

// Distances from a node to the edges of a box.
struct EntityBounds {
    float left = 1, top = 1, right = 1, bottom = 1;
    void Describe(Fields& f);
};

// Something that stands on the ground of a scene seen from above: the area that it covers, and its footprint, which tells
// what lies behind it.
class Ym2DSortEntity : public Component {
    COMPONENT(Ym2DSortEntity)
public:
    bool 使用自定义渲染框 = false; // its area is m_BoundsRect, not its renderer's box
    EntityBounds m_BoundsRect;
    Ym2DSortEntity_Type 排序类型 = Ym2DSortEntity_Type::单个点;
    glm::vec2 m_Point1{0}, m_Point2{0}; // of the footprint, from the node
    Ref<Renderer> m_SpriteRenderer;     // the node's own, if not set

    int id = 0;                         // its number in the last sort, from 1
    std::vector<Ym2DSortEntity*> group; // who had to be drawn before it then

    void SetUpdateStart(); // takes place and area as they are now; all below works on these
    bool HasArea() const { return m_HasArea; }
    const Box& Area() const { return m_Area; }
    glm::vec2 SortingPoint1() const { return m_SortingPoint1; }
    glm::vec2 SortingPoint2() const { return m_SortingPoint2; }
    glm::vec2 CenterPoint() const { return IsLine() ? (m_SortingPoint1 + m_SortingPoint2) * 0.5f : m_SortingPoint1; }
    float CenterY() const { return CenterPoint().y; }
    bool IsLine() const { return 排序类型 == Ym2DSortEntity_Type::两个点; }

    // Negative: the first lies behind the second.
    static int SortEntity(const Ym2DSortEntity& e1, const Ym2DSortEntity& e2);
    static int ComparePoint1(glm::vec2 point, const Ym2DSortEntity& line);
    static int ComparePoint2(const Ym2DSortEntity& line1, const Ym2DSortEntity& line2);
    static int CompareCenter(const Ym2DSortEntity& line1, const Ym2DSortEntity& line2);

    void Describe(Fields& f) override;

private:
    Box m_Area;
    bool m_HasArea = false;
    glm::vec2 m_SortingPoint1{0}, m_SortingPoint2{0};
};

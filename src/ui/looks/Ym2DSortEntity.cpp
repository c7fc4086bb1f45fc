#include "ui/looks/Ym2DSortEntity.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"

void EntityBounds::Describe(Fields& f) {
    f("left", &left);
    f("top", &top);
    f("right", &right);
    f("bottom", &bottom);
}

void Ym2DSortEntity::Describe(Fields& f) {
    f("使用自定义渲染框", &使用自定义渲染框);
    f("m_BoundsRect", &m_BoundsRect);
    f("排序类型", &排序类型);
    f("m_Point1", &m_Point1);
    f("m_Point2", &m_Point2);
    f("m_SpriteRenderer", &m_SpriteRenderer);
}

void Ym2DSortEntity::SetUpdateStart() {
    glm::vec2 at = GetNode()->WorldPosition();
    m_SortingPoint1 = at + m_Point1;
    m_SortingPoint2 = at + m_Point2;
    if (!m_SpriteRenderer) m_SpriteRenderer = Ref<Renderer>(GetNode()->Get<Renderer>());
    auto& [left, top, right, bottom] = m_BoundsRect;
    m_HasArea = 使用自定义渲染框 || m_SpriteRenderer;
    if (使用自定义渲染框) m_Area = {{at.x - left, at.y - bottom}, {at.x + right, at.y + top}};
    else if (m_SpriteRenderer) m_Area = m_SpriteRenderer->WorldBox();
}

int Ym2DSortEntity::SortEntity(const Ym2DSortEntity& e1, const Ym2DSortEntity& e2) {
    if (e1.IsLine()) return e2.IsLine() ? ComparePoint2(e1, e2) : -ComparePoint1(e2.m_SortingPoint1, e1);
    if (e2.IsLine()) return ComparePoint1(e1.m_SortingPoint1, e2);
    return e2.m_SortingPoint1.y > e1.m_SortingPoint1.y ? 1 : -1;
}

int Ym2DSortEntity::ComparePoint1(glm::vec2 point, const Ym2DSortEntity& line) {
    glm::vec2 a = line.m_SortingPoint1, b = line.m_SortingPoint2;
    if (point.y > a.y && point.y > b.y) return -1;
    if (point.y < a.y && point.y < b.y) return 1;
    if (a.x == b.x) return point.y < line.CenterY() ? 1 : -1; // it has no slope
    float slope = (b.y - a.y) / (b.x - a.x);
    return point.y < point.x * slope + (a.y - slope * a.x) ? 1 : -1;
}

int Ym2DSortEntity::CompareCenter(const Ym2DSortEntity& line1, const Ym2DSortEntity& line2) {
    return line2.CenterY() > line1.CenterY() ? 1 : -1;
}

// Each line asks on which side of the other its ends lie. Where they cross or disagree, the higher centre is behind.
int Ym2DSortEntity::ComparePoint2(const Ym2DSortEntity& line1, const Ym2DSortEntity& line2) {
    int a1 = ComparePoint1(line1.m_SortingPoint1, line2), b1 = ComparePoint1(line1.m_SortingPoint2, line2);
    int a2 = ComparePoint1(line2.m_SortingPoint1, line1), b2 = ComparePoint1(line2.m_SortingPoint2, line1);
    int first = a1 == b1 ? a1 : 0, second = a2 == b2 ? -a2 : 0;
    if (first && second) return first == second ? first : CompareCenter(line1, line2);
    return first ? first : second ? second : CompareCenter(line1, line2);
}

#include "engine/layout/ScrollView.h"

#include "engine/frame/Time.h"
#include "engine/motion/Spring.h"
#include "engine/scene/Fields.h"

#include <cmath>
#include <glm/common.hpp>

void ScrollView::Describe(Fields& f) {
    f("content", &m_Content), f("viewport", &m_Viewport);
    f("horizontal", &m_Horizontal), f("vertical", &m_Vertical);
    f("elastic", &m_Elastic), f("inertia", &m_Inertia);
    f("elasticity", &m_Elasticity);
    f("decelerationRate", &m_DecelerationRate);
    f("wheelStep", &m_WheelStep);
}

const Node& ScrollView::View() const { return m_Viewport ? *m_Viewport : *GetNode(); }

Box ScrollView::Content() const {
    Box area = m_Content->Area();
    glm::vec2 scale = m_Content->Scale(), place = View().ToLocal(m_Content->WorldPosition());
    return {place + area.min * scale, place + area.max * scale};
}

glm::vec2 ScrollView::Beyond(glm::vec2 move) const {
    if (!m_Content) return glm::vec2(0);
    Box view = View().Area(), now = Content();
    glm::vec2 pivot = m_Content->GetRect().pivot, back{0};
    for (int axis = 0; axis < 2; ++axis) {
        if (!Scrolls(axis)) continue;
        float low = now.min[axis] + move[axis] - view.min[axis], high = now.max[axis] + move[axis] - view.max[axis];
        float spare = view.Size()[axis] - now.Size()[axis];
        if (spare > 0) back[axis] = spare * pivot[axis] - low; // all of it is seen: it rests at its pivot's side
        else if (low > 0) back[axis] = -low;
        else if (high < 0) back[axis] = -high;
        if (std::abs(back[axis]) < 0.01f) back[axis] = 0;
    }
    return back;
}

glm::vec2 ScrollView::Offset() const { return m_Content ? m_Content->GetRect().position : glm::vec2(0); }

void ScrollView::SetOffset(glm::vec2 offset) {
    if (!m_Content) return;
    Rect rect = m_Content->GetRect();
    rect.position = offset;
    m_Content->SetRect(rect);
}

glm::vec2 ScrollView::NormalisedPosition() const {
    if (!m_Content) return glm::vec2(0);
    Box view = View().Area(), now = Content();
    glm::vec2 hidden = now.Size() - view.Size(), place;
    for (int axis = 0; axis < 2; ++axis) {
        float before = view.min[axis] - now.min[axis];
        place[axis] = hidden[axis] > 0 ? before / hidden[axis] : before > 0 ? 1 : 0;
    }
    return place;
}

void ScrollView::SetNormalisedPosition(glm::vec2 position) {
    if (!m_Content) return;
    glm::vec2 hidden = glm::max(Content().Size() - View().Size(), glm::vec2(0));
    SetOffset(Offset() + (NormalisedPosition() - position) * hidden);
    StopMovement();
}

void ScrollView::Reveal(const Node& node) {
    constexpr float Room = 8; // around it, for what stands on its corners
    auto* list = node.FindUp<ScrollView>();
    if (!list || !node.IsBelow(list->m_Content.Get())) return; // what is pinned over a list stays there
    const Box view = list->View().Area(), area = list->View().World().Inverse().Around(node.WorldArea());
    const glm::vec2 way = glm::max(view.min - area.min + Room, glm::vec2(0)) + glm::min(view.max - area.max - Room, glm::vec2(0));
    const glm::vec2 move = way * glm::vec2(list->m_Horizontal, list->m_Vertical);
    list->StopMovement();
    list->SetOffset(list->Offset() + move + list->Beyond(move));
}

void ScrollView::OnEnable() { m_Before = Offset(); }

void ScrollView::OnDisable() {
    m_Dragging = false;
    StopMovement();
}

void ScrollView::LateUpdate() {
    if (!m_Content || View().WorldScale().x == 0) return; // in a popup's first frame it has no edges to measure by
    float seconds = Time::UnscaledDelta();
    glm::vec2 offset = Offset(), back = Beyond(glm::vec2(0));
    if (seconds > 0 && !m_Dragging && (back != glm::vec2(0) || m_Velocity != glm::vec2(0))) {
        for (int axis = 0; axis < 2; ++axis) {
            float& speed = m_Velocity[axis];
            float end = offset[axis] + back[axis];
            if (m_Elastic && back[axis] != 0) offset[axis] = SmoothDamp(offset[axis], end, speed, m_Elasticity, seconds);
            else if (m_Inertia && Scrolls(axis)) speed *= std::pow(m_DecelerationRate, seconds), offset[axis] += speed * seconds;
            else speed = 0;
            if (std::abs(speed) < 1) {
                if (m_Elastic && std::abs(back[axis]) < 1) offset[axis] = Offset()[axis] + back[axis];
                speed = 0;
            }
        }
        if (!m_Elastic) offset += Beyond(offset - Offset());
        SetOffset(offset);
    }
    if (m_Dragging && m_Inertia && seconds > 0) // what it will glide on with
        m_Velocity = glm::mix(m_Velocity, (Offset() - m_Before) / seconds, std::min(seconds * 10, 1.f));
    if (Offset() != m_Before) {
        m_Before = Offset();
        m_OnMoved.Call(NormalisedPosition());
    }
}

void ScrollView::OnPotentialDrag(PointerEvent&) { StopMovement(); } // a finger holds it

void ScrollView::OnBeginDrag(PointerEvent& event) {
    if (event.id < -1 || !m_Content) return;
    m_Dragging = true;
    m_DragFrom = View().ToLocal(event.World());
    m_OffsetFrom = Offset();
}

void ScrollView::OnDrag(PointerEvent& event) {
    if (!m_Dragging || !m_Content) return;
    glm::vec2 way = View().ToLocal(event.World()) - m_DragFrom, now = Offset();
    glm::vec2 wanted{m_Horizontal ? m_OffsetFrom.x + way.x : now.x, m_Vertical ? m_OffsetFrom.y + way.y : now.y};
    glm::vec2 back = Beyond(wanted - now), view = View().Size();
    wanted += back;
    if (m_Elastic)
        for (int axis = 0; axis < 2; ++axis) // it follows ever more slowly beyond the edge
            if (float beyond = std::abs(back[axis]); beyond > 0 && view[axis] > 0)
                wanted[axis] -= std::copysign((1 - 1 / (beyond * 0.55f / view[axis] + 1)) * view[axis], back[axis]);
    SetOffset(wanted);
}

void ScrollView::OnEndDrag(PointerEvent&) { m_Dragging = false; }

void ScrollView::OnScroll(PointerEvent& event) { // down is onward
    if (!m_Content) return;
    glm::vec2 move = glm::vec2(m_Horizontal && !m_Vertical, -m_Vertical) * event.scroll.y * m_WheelStep;
    SetOffset(Offset() + move + Beyond(move));
}

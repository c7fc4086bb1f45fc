#pragma once
#include "engine/input/Events.h"

// Moves its content below a smaller window: by drag, wheel and inertia, with elastic edges. Content without a size of its
// own lays itself out (LayoutGroup with fit).
class ScrollView : public Component,
                   public PotentialDragHandler,
                   public BeginDragHandler,
                   public DragHandler,
                   public EndDragHandler,
                   public ScrollHandler {
    COMPONENT(ScrollView)
public:
    static constexpr int Order = 10; // after those who move the content

    Ref<Node> m_Content, m_Viewport; // without one: the node itself
    bool m_Horizontal = false, m_Vertical = true;
    bool m_Elastic = true; // else it stops at the edges
    bool m_Inertia = true;
    float m_Elasticity = 0.1f;         // seconds of the way back
    float m_DecelerationRate = 0.135f; // what is left of the speed after a second
    float m_WheelStep = 60;            // for one notch
    Listeners<glm::vec2> m_OnMoved;    // every move, also one made by code; gives the normalised position

    glm::vec2 Offset() const; // the content's place from its anchors
    void SetOffset(glm::vec2 offset);
    glm::vec2 NormalisedPosition() const; // 0 0: left and bottom end, 1 1: right and top
    void SetNormalisedPosition(glm::vec2 position);
    glm::vec2 Velocity() const { return m_Velocity; } // units a second
    void StopMovement() { m_Velocity = glm::vec2(0); }
    static void Reveal(const Node& node); // the list that it lies in, if any, moves until all of it is seen
    bool Dragging() const { return m_Dragging; }

    void Describe(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;
    void LateUpdate() override;
    void OnPotentialDrag(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnScroll(PointerEvent& event) override;

private:
    bool m_Dragging = false;
    glm::vec2 m_Velocity{0}, m_Before{0}; // its offset in the last frame
    glm::vec2 m_DragFrom{0}, m_OffsetFrom{0};

    const Node& View() const;
    bool Scrolls(int axis) const { return axis == 0 ? m_Horizontal : m_Vertical; }
    Box Content() const;                    // in the view's space
    glm::vec2 Beyond(glm::vec2 move) const; // what brings the content back inside after such a move
};

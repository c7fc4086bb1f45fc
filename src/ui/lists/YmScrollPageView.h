#pragma once
#include "engine/input/Events.h"
#include "engine/motion/Curve.h"

class ScrollView;

// Makes the scroll view on its node a horizontal pager: every child of the content is a page, and each can be centred.
// After a drag the nearest page snaps into the middle.
class YmScrollPageView final : public Component, public BeginDragHandler, public DragHandler, public EndDragHandler, public ScrollHandler {
    COMPONENT(YmScrollPageView)
public:
    float gridSpace = 0; // between pages
    bool isSnap = false;
    bool isScale = false;                             // pages shrink with their distance from the middle, as the curve says
    Curve scaleCurve{Curve::Keys{{0, 1}, {1, 0.5f}}}; // over the distance as a part of the viewport's width
    std::function<void()> OnScrollStartDrag;
    std::function<void(int page)> OnScrollEndDrag;     // when a snap ends
    std::function<void(int page)> OnSelectGridChanged; // another page is nearest to the middle
    bool EnableUpdate = false;

    void UpdateLayout(); // again after pages came or went
    int CurSelectIndex() const { return curSelectIndex; }

    glm::vec2 MoveToPosition() const { return moveToPosition; }
    Completion<> MoveToPositionWithAction(glm::vec2 position); // set when it is there
    Completion<> MoveToPageIndex(int pageIndex);
    void SetPosition(glm::vec2 position);
    void SetDragEnable(bool enable);
    Node* ContentView() const;
    void SetContentView(Node* content);
    void BreakSnap() { snapState = SnapState::None; } // without a call

    void Describe(Fields& f) override;
    void Awake() override;
    void OnRectChanged() override;
    void Update() override;
    void OnBeginDrag(PointerEvent&) override;
    void OnDrag(PointerEvent&) override {}
    void OnEndDrag(PointerEvent&) override { StartSnap(); }
    void OnScroll(PointerEvent& event) override; // the wheel turns a page

private:
    enum class SnapState { None, Inertia, Reverse };
    static constexpr float snapReverseSpeed = 500; // below it inertia gives way to the snap

    Ref<ScrollView> scrollRect;
    glm::vec2 scrollHalfSize{0}, gridSize{0};
    std::vector<Ref<Node>> gridList;
    std::vector<glm::vec2> gridCenterList; // in the content
    float snapDecelerate = 0;              // part of the remaining way in each frame
    SnapState snapState = SnapState::None;
    int curSelectIndex = 0, tempIndex = 0;
    glm::vec2 snapTargetPos{0};
    bool IsContentMoving = false;
    glm::vec2 moveToPosition{0}, currentVelocity{0};
    Completion<> m_Moved;

    glm::vec2 Position() const;
    float Centre() const; // of the viewport, in the content
    void StartSnap();
    void StartSnapReverse();
    void UpdateSnapReverse();
    void EndSnap();
    void UpdateMove();
    void UpdateSelectGrid(); // finds the nearest page, and scales all near ones
};

#include "ui/lists/YmScrollPageView.h"

#include "engine/frame/Time.h"
#include "engine/layout/ScrollView.h"
#include "engine/motion/Spring.h"
#include "engine/scene/Fields.h"
#include "foundation/core/YmDebug.h"

#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

void YmScrollPageView::Describe(Fields& f) {
    f("gridSpace", &gridSpace);
    f("isSnap", &isSnap);
    f("isScale", &isScale);
    f("scaleCurve", &scaleCurve);
}

void YmScrollPageView::Awake() {
    scrollRect = Ref<ScrollView>(GetNode()->Get<ScrollView>());
    bool leftToRight = scrollRect && scrollRect->m_Horizontal && ContentView() && ContentView()->GetRect().pivot.x <= 0;
    if (!leftToRight) YmDebug::LogError("目前只支持横向从左往右列表");
    if (scrollRect) scrollRect->m_WheelStep = 0;
    UpdateLayout();
}

Node* YmScrollPageView::ContentView() const { return scrollRect ? scrollRect->m_Content.Get() : nullptr; }
void YmScrollPageView::SetContentView(Node* content) {
    if (scrollRect) scrollRect->m_Content = Ref<Node>(content);
}
glm::vec2 YmScrollPageView::Position() const { return scrollRect->Offset(); }
void YmScrollPageView::SetPosition(glm::vec2 position) {
    if (scrollRect) scrollRect->SetOffset(position);
}
void YmScrollPageView::SetDragEnable(bool enable) {
    if (scrollRect) scrollRect->m_Horizontal = scrollRect->m_Vertical = enable;
}

void YmScrollPageView::UpdateLayout() {
    gridList.clear();
    gridCenterList.clear();
    Node* content = ContentView();
    if (!content) return;
    scrollHalfSize = (scrollRect->m_Viewport ? scrollRect->m_Viewport.Get() : GetNode())->Size() * 0.5f;
    snapDecelerate = scrollRect->m_DecelerationRate;
    gridList = content->Children();
    if (gridList.empty()) return;
    gridSize = gridList[0]->Size();

    const float top = gridList[0]->GetRect().position.y, count = float(gridList.size()), step = gridSize.x + gridSpace;
    content->SetSize({gridSize.x * count + gridSpace * (count - 1) + 2 * scrollHalfSize.x - gridSize.x, content->Size().y});
    SetPosition({0, Position().y});
    for (int i = 0; i < int(gridList.size()); ++i) {
        glm::vec2 place{scrollHalfSize.x - gridSize.x / 2 + step * i, top}, size = gridList[i]->Size();
        gridList[i]->SetRect({.anchorMin = {0, 1}, .anchorMax = {0, 1}, .pivot = {0, 1}, .position = place, .extra = size});
        gridCenterList.push_back(place + gridSize * 0.5f);
    }
    EnableUpdate = true;
    if (isScale) UpdateSelectGrid();
    curSelectIndex = 0;
}

// Each page keeps its place beside the middle, which moves.
void YmScrollPageView::OnRectChanged() {
    if (!EnableUpdate || !ContentView()) return;
    const glm::vec2 half = (scrollRect->m_Viewport ? scrollRect->m_Viewport.Get() : GetNode())->Size() * 0.5f;
    const float wider = half.x - std::exchange(scrollHalfSize, half).x;
    ContentView()->SetSize(ContentView()->Size() + glm::vec2(2 * wider, 0));
    for (std::size_t i = 0; i < gridList.size(); ++i) {
        gridCenterList[i].x += wider;
        Rect rect = gridList[i]->GetRect();
        rect.position.x += wider;
        gridList[i]->SetRect(rect);
    }
}

// ---------------------------------------------------------------- moving by code

Completion<> YmScrollPageView::MoveToPositionWithAction(glm::vec2 position) {
    moveToPosition = position;
    IsContentMoving = true;
    BreakSnap();
    return m_Moved = {};
}

Completion<> YmScrollPageView::MoveToPageIndex(int pageIndex) {
    return MoveToPositionWithAction({scrollHalfSize.x - gridCenterList[pageIndex].x, Position().y});
}

void YmScrollPageView::OnScroll(PointerEvent& event) {
    if (gridList.empty() || event.scrollsOn) return;
    MoveToPageIndex(std::clamp(curSelectIndex + (event.scroll.y < 0 ? 1 : -1), 0, int(gridList.size()) - 1));
}

void YmScrollPageView::UpdateMove() {
    scrollRect->StopMovement(); // or it glides on from there
    glm::vec2 now = Position();
    if (glm::distance(now, moveToPosition) > 1 && !scrollRect->Dragging()) {
        for (int axis = 0; axis < 2; ++axis)
            now[axis] = SmoothDamp(now[axis], moveToPosition[axis], currentVelocity[axis], 0.3f, Time::Delta());
        return SetPosition(now);
    }
    IsContentMoving = false;
    currentVelocity = glm::vec2(0); // a finger may have stopped it on its way
    m_Moved.Set();
}

// ---------------------------------------------------------------- snapping

void YmScrollPageView::OnBeginDrag(PointerEvent&) {
    if (OnScrollStartDrag) OnScrollStartDrag();
    snapState = SnapState::None;
}

void YmScrollPageView::StartSnap() {
    if (isSnap && !IsContentMoving && !gridList.empty()) snapState = SnapState::Inertia;
}

float YmScrollPageView::Centre() const { return scrollHalfSize.x - Position().x; }

void YmScrollPageView::StartSnapReverse() {
    snapState = SnapState::Reverse;
    scrollRect->StopMovement();
    float centre = Centre(), nearest = INFINITY;
    for (std::size_t i = 0; i < gridList.size(); ++i) {
        float distance = std::abs(gridCenterList[i].x - centre);
        if (!gridList[i] || !gridList[i]->ActiveSelf() || distance >= nearest) continue;
        nearest = distance;
        snapTargetPos.x = scrollHalfSize.x - gridCenterList[i].x;
    }
    snapTargetPos.y = Position().y;
}

void YmScrollPageView::UpdateSnapReverse() {
    if (std::abs(Position().x - snapTargetPos.x) < 1) {
        SetPosition(snapTargetPos);
        EndSnap();
    } else {
        SetPosition(glm::mix(Position(), snapTargetPos, glm::clamp(snapDecelerate, 0.f, 1.f)));
    }
}

void YmScrollPageView::EndSnap() {
    if (snapState == SnapState::None) return;
    scrollRect->StopMovement();
    snapState = SnapState::None;
    UpdateSelectGrid();
    if (OnScrollEndDrag) OnScrollEndDrag(curSelectIndex);
}

void YmScrollPageView::UpdateSelectGrid() {
    float centre = Centre(), nearest = INFINITY;
    for (std::size_t i = 0; i < gridList.size(); ++i) {
        if (!gridList[i] || !gridList[i]->ActiveSelf()) continue;
        float distance = std::abs(gridCenterList[i].x - centre);
        if (distance > scrollHalfSize.x + gridSize.x) continue;
        if (distance < nearest) nearest = distance, tempIndex = int(i);
        if (!isScale) continue;
        float scale = scaleCurve.At(distance / (2 * scrollHalfSize.x));
        Rect rect = gridList[i]->GetRect(); // its upper left corner moves so that its middle stays
        rect.position = gridCenterList[i] + glm::vec2(-gridSize.x * scale / 2, gridSize.y * (scale / 2 - 1));
        gridList[i]->SetScale({scale, scale, 1});
        gridList[i]->SetRect(rect);
    }
    if (tempIndex == curSelectIndex) return;
    curSelectIndex = tempIndex;
    if (OnSelectGridChanged) OnSelectGridChanged(tempIndex);
}

void YmScrollPageView::Update() {
    if (!ContentView()) return;
    if (IsContentMoving) UpdateMove();
    if (!EnableUpdate) return;
    if (snapState == SnapState::Reverse) UpdateSnapReverse();
    else if (snapState == SnapState::Inertia && std::abs(scrollRect->Velocity().x) < snapReverseSpeed) StartSnapReverse();
    if (ContentView()->Moved()) UpdateSelectGrid();
}

#pragma once
#include "engine/input/Events.h"

class Image;
class ScrollView;

// A simpler pager: pages of one width, a swipe turns to the next one, dots show which it is.
class Ym_ScrollPage final : public Component, public BeginDragHandler, public DragHandler, public EndDragHandler, public ScrollHandler {
    COMPONENT(Ym_ScrollPage)
public:
    Ref<Node> m_Content;
    Ref<Node> m_Indicator, m_IndicatorItem; // the row of dots, and what each is copied from; may be missing
    int CellSize = 100;                     // a page's width
    int CurrentIndex = 0;

    void Init(); // counts the active pages and goes to the first
    void SetIndicator(int count);
    void UpdateIndicator();
    static void SetImageAlpha(Image* image, float alpha);

    void Describe(Fields& f) override;
    void Update() override;
    void OnBeginDrag(PointerEvent&) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent&) override;
    void OnScroll(PointerEvent& event) override; // the wheel turns a page

private:
    static constexpr float _DragSpeedThreshold = 600; // of a swipe that turns the page

    Ref<ScrollView> scrollRect;
    int m_Pages = 0;
    bool m_Dragging = false;
    int _CurrentPos = 0, _TargetPos = 0; // of the slide
    float _TargetAniTime = 0;            // its progress, 0 to 1
    float _DragSpeed = 0;
    int _CurrentIndex = 0; // when the drag began

    int Step() const { return std::max(CellSize, 1); }
    void SetX(float x);
    void TurnTo(int page);
};

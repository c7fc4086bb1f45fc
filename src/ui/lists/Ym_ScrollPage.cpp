#include "ui/lists/Ym_ScrollPage.h"

#include "engine/frame/Time.h"
#include "engine/layout/Image.h"
#include "engine/layout/ScrollView.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Template.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>

void Ym_ScrollPage::Describe(Fields& f) {
    f("content", &m_Content);
    f("indicator", &m_Indicator), f("indicatorItem", &m_IndicatorItem);
    f("cellSize", &CellSize);
}

void Ym_ScrollPage::Init() {
    scrollRect = Ref<ScrollView>(GetNode()->Get<ScrollView>());
    if (!scrollRect || !m_Content) return;
    scrollRect->m_Inertia = false;
    scrollRect->m_WheelStep = 0;
    m_Pages = int(std::ranges::count_if(m_Content->Children(), [](auto& page) { return page->ActiveSelf(); }));
    CurrentIndex = _CurrentPos = _TargetPos = 0;
    SetIndicator(m_Pages);
    UpdateIndicator();
    SetX(0);
}

void Ym_ScrollPage::SetX(float x) { scrollRect->SetOffset({x, scrollRect->Offset().y}); }

void Ym_ScrollPage::SetIndicator(int count) {
    if (!m_Indicator) return;
    m_Indicator->SetActive(true);
    for (auto dots = m_Indicator->Children(); auto& dot : dots) dot->SetActive(false);
    for (int i = 0; i < count; ++i) {
        Node* dot = m_Indicator->Child(i);
        if (!dot && m_IndicatorItem) {
            dot = Copy(*m_IndicatorItem, m_Indicator.Get());
            dot->SetName(std::to_string(i));
        }
        if (dot) dot->SetActive(true);
    }
}

void Ym_ScrollPage::UpdateIndicator() {
    if (!m_Indicator) return;
    for (int i = 0; i < m_Indicator->ChildCount(); ++i) SetImageAlpha(m_Indicator->Child(i)->Get<Image>(), i == CurrentIndex ? 1 : 0.5f);
}

void Ym_ScrollPage::SetImageAlpha(Image* image, float alpha) {
    if (image) image->m_Colour.a = alpha;
}

void Ym_ScrollPage::Update() {
    if (!scrollRect || !m_Content) return;
    float x = scrollRect->Offset().x;
    CurrentIndex = int(Step() / 2 - x) / Step();
    if (m_Dragging || _CurrentPos == _TargetPos) return;
    SetX(_CurrentPos + (_TargetPos - _CurrentPos) * glm::clamp(_TargetAniTime, 0.f, 1.f));
    _TargetAniTime += 5 * Time::Delta();
    if (_TargetAniTime < 1) return;
    _TargetAniTime = 0;
    _CurrentPos = _TargetPos;
    SetX(float(_TargetPos));
}

void Ym_ScrollPage::OnBeginDrag(PointerEvent&) {
    m_Dragging = true;
    _DragSpeed = 0;
    _CurrentIndex = CurrentIndex;
}

void Ym_ScrollPage::OnDrag(PointerEvent& event) {
    m_Dragging = true;
    if (Time::Delta() > 0) _DragSpeed = event.delta.x / Time::Delta();
}

void Ym_ScrollPage::OnEndDrag(PointerEvent&) {
    m_Dragging = false;
    if (!scrollRect || !m_Content) return;
    int page = CurrentIndex;
    if (page == _CurrentIndex && std::abs(_DragSpeed) > _DragSpeedThreshold) page += _DragSpeed > 0 ? -1 : 1;
    TurnTo(page);
}

void Ym_ScrollPage::TurnTo(int page) {
    CurrentIndex = std::clamp(page, 0, std::max(m_Pages - 1, 0));
    _TargetAniTime = 0;
    _CurrentPos = int(scrollRect->Offset().x);
    _TargetPos = -CurrentIndex * Step();
    UpdateIndicator();
}

void Ym_ScrollPage::OnScroll(PointerEvent& event) {
    if (scrollRect && m_Content && !m_Dragging && !event.scrollsOn) TurnTo(CurrentIndex + (event.scroll.y < 0 ? 1 : -1));
}

#pragma once
#include "activities/frame/EventTimer.h"
#include "engine/layout/Image.h"
#include "engine/scene/Fields.h"

// The card of one of the three days. Today's shows the time that is left for its gift.
class DailyPassDayItem final : public Component, public Bound {
    COMPONENT(DailyPassDayItem)
public:
    int DayIndex = 1;
    std::function<void()> m_OnTap, m_OnEnded;
    Child<Image> giftbox{this, "giftbox"};

    void UpdateView();

    void Describe(Fields& f) override { f("day", &DayIndex); }

private:
    Child<Node> giftbox_open{this, "giftbox_open"}, m_Today{this, "today"}, m_Past{this, "past"};
    Child<Text> _dayText{this, "dayText"};
    Child<EventTimer> timeNode{this, "time"};
    Tap m_OnCard{this, "", &DailyPassDayItem::OnTapped, {.scale = false}};

    void OnTapped() { m_OnTap(); }
};

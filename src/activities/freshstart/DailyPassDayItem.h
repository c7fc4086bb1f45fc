#pragma once
#include "activities/frame/EventTimer.h"
#include "activities/freshstart/DailyPassDataManager.h"
#include "engine/layout/Image.h"
#include "engine/scene/Fields.h"
#include "ui/words/TextId.h"

// The card of one of the three days. Today's shows the time that is left for its gift.
class DailyPassDayItem final : public Component, public Bound {
    COMPONENT(DailyPassDayItem)
public:
    int DayIndex = 1;
    std::function<void()> m_OnTap, m_OnEnded;
    Child<Image> giftbox{this, "giftbox"};

    void UpdateView() {
        if (!giftbox) Bind(*GetNode());
        auto& pass = DailyPassDataManager::Instance();
        const int today = pass.CurrentAwardDay();
        const bool taken = pass.IsAwardObtained(DayIndex), runs = DayIndex == today && !taken;
        giftbox->GetNode()->SetActive(!taken);
        giftbox->m_Colour = DayIndex < today ? Missed : Whole;
        giftbox_open->SetActive(taken);
        m_Today->SetActive(runs);
        m_Past->SetActive(taken || DayIndex < today);
        _dayText->SetText(runs ? "" : DayNumber(DayIndex));
        timeNode->GetNode()->SetActive(runs);
        if (DayIndex == today && today < DailyPassDataManager::MaxAwardCount) timeNode->Run(pass.SecondsLeftOf(DayIndex), m_OnEnded);
        else if (runs) timeNode->Run(pass.SecondsLeftOf(DayIndex), [] {}); // the page's own time ends with it
    }

    void Describe(Fields& f) override { f("day", &DayIndex); }

private:
    static inline const TextId DayNumber{9100063};
    static inline const Colour Missed{1, 1, 1, 0.4f}, Whole{1, 1, 1, 1};

    Child<Node> giftbox_open{this, "giftbox_open"}, m_Today{this, "today"}, m_Past{this, "past"};
    Child<Text> _dayText{this, "dayText"};
    Child<EventTimer> timeNode{this, "time"};
    Tap m_OnCard{this, "", &DailyPassDayItem::OnTapped, {.scale = false}};

    void OnTapped() { m_OnTap(); }
};

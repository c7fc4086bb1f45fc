#include "activities/freshstart/DailyPassDayItem.h"

#include "activities/freshstart/DailyPassDataManager.h"
#include "ui/words/TextId.h"

static const TextId DayNumber{9100063};
static const Colour Missed{1, 1, 1, 0.4f}, Whole{1, 1, 1, 1};

void DailyPassDayItem::UpdateView() {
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

#include "activities/frame/EventTimer.h"

#include "economy/calendar/PopupDataConfig.h"
#include "platform/clock/YmTimeSystem.h"
#include "ui/words/TextId.h"

static const TextId Over{9303194};

void EventTimer::Run(PopupDataConfig& row, std::function<void()> ended) {
    if (row.IsAvailable()) return Run(row.GetLeftCountDownTime(), std::move(ended));
    ShowOver();
}

void EventTimer::ShowOver() {
    Stop();
    Bind(*GetNode());
    m_Text->SetText(Over());
}

void EventTimer::Run(std::int64_t seconds, std::function<void()> ended) {
    Stop();
    Bind(*GetNode());
    auto show = [this](std::int64_t left) { m_Text->SetText(left > 0 ? YmTimeSystem::TimeSpanFormat(left) : Over()); };
    _timerId = YmTimeSystem::Instance().OpenCountdown(seconds, std::move(ended), show, this);
}

void EventTimer::Stop() {
    if (auto* clock = Service<YmTimeSystem>::Get(); clock && _timerId) clock->CloseCountdown(std::exchange(_timerId, 0));
}

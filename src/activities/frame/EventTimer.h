#pragma once
#include "engine/text/Text.h"
#include "ui/dialogs/Bound.h"

class PopupDataConfig;

// The time that an event has left: the kit's <event-timer/>. It runs on while its page is hidden, and ends with it.
class EventTimer final : public Component, public Bound {
    COMPONENT(EventTimer)
public:
    void Run(PopupDataConfig& row, std::function<void()> ended); // a row that is over says so, and calls nobody
    void Run(std::int64_t seconds, std::function<void()> ended);
    void ShowOver();
    void Stop();

    void OnDestroy() override { Stop(); }

private:
    int _timerId = 0;
    Child<Text> m_Text{this, "time_text"};
};

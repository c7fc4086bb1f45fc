#pragma once
#include "userdata/analytics/ZRAPro_SGameEvent.h"

// Tells analytics what happened in an event, and at which of its steps. Most send the step as text.
template <class Stage>
void ReportActivity(std::string_view activity, std::string_view action, const Stage& stage) {
    ZRAPro_SGameEvent::Instance().SendEvent_Activity(
        ZRAParam().AddParam("activity_name", activity).AddParam("action_name", action).AddParam("stage", stage));
}

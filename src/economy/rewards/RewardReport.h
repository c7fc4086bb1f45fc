#pragma once
#include "economy/booking/Reward.h"
#include "userdata/analytics/ZRAParam.h"

// Tells analytics ("resget") what a player was given, and where. `record` may hold more about it.
void ReportReward(Enum_ZraProConfig_ResSourceGet source, const Reward& given, ZRAParam record = {});
void ReportReward(const std::string& source, const Reward& given, ZRAParam record = {}); // one that has no number

// The same ("resuse") for the diamonds and coins that a player has spent.
void ReportPrice(Enum_ZraProConfig_ResSourceUse source, const Price& paid);

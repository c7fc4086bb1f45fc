#pragma once
#include "economy/booking/Reward.h"

#include <optional>

class PopupDataConfig;

// The Daily Gift: seven in turn, one on each day that the player comes. A day that is missed loses nothing.
struct DailyBonusSave {
    static constexpr int Days = 7;

    static int CurrentDay(); // the one to collect next, from 1
    static Reward GiftOf(int day);
    static std::int64_t GetLastGetAwardTimestamp();
    static bool IsDue(); // nothing was collected today, by the server's clock
    static std::optional<Receipt> Collect(PopupDataConfig* row);
};

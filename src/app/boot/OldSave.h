#pragma once
#include "economy/booking/Reward.h"

#include <optional>

// The save of an earlier version. Nothing of it carries over, but who had come far gets a gift.
class OldSave {
public:
    static std::optional<Receipt> Settle(); // books the gift, once, then deletes the folder; none when there is no gift
    static bool WasRewarded();
};

#pragma once
#include "economy/booking/Booking.h"

#include <glm/vec2.hpp>

class Node;

// The short way to show a reward: two entries a line pop up below a node, rise and fade. Nothing flies, nobody taps.
class YmFloatAnimationHelper {
public:
    using Done = std::function<void()>;

    // Books now, then shows.
    static std::optional<Receipt> ShowFloatAnimationAndProcessReward(Node& parent, glm::vec2 itemSize, std::string reason,
                                                                     const Reward& reward, Done complete = {},
                                                                     const Booking::Marks& marks = {});
    static void ShowFloatAnimation(Node& parent, glm::vec2 itemSize, const Receipt& receipt, Done complete = {}); // what was booked
};

#pragma once
#include "economy/booking/Booking.h"
#include "engine/frame/Task.h"

#include <glm/vec2.hpp>

class Node;

// The short way to show a reward: two entries a line pop up below a node, rise and fade. Nothing flies, nobody taps.
class YmFloatAnimationHelper {
public:
    static Task<> ShowFloatAnimation(Ref<Node> parent, glm::vec2 itemSize, Receipt receipt); // what was booked
};

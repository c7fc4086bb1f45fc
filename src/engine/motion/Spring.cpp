#include "engine/motion/Spring.h"

#include <algorithm>
#include <cmath>

// A critically damped spring; its exponential is the usual cheap one, which stays stable for any step.
float SmoothDamp(float current, float target, float& velocity, float smoothTime, float seconds, float mostSpeed) {
    if (seconds <= 0) return current;
    smoothTime = std::max(smoothTime, 0.0001f);
    float pull = 2 / smoothTime, x = pull * seconds, fade = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    float most = mostSpeed * smoothTime, away = std::clamp(current - target, -most, most), aim = current - away;
    float push = (velocity + pull * away) * seconds;
    velocity = (velocity - pull * push) * fade;
    float next = aim + (away + push) * fade;
    if ((target > current) == (next > target)) { // never past it
        next = target;
        velocity = 0;
    }
    return next;
}

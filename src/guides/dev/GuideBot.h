#pragma once
#include "engine/frame/Frame.h"

#include <glm/vec2.hpp>

class Node;

// Follows tutorials as a person does, by what is on the screen: it taps where the hand or the circle is, twice for the double hand,
// anywhere for mere words, and else waits.
class GuideBot {
public:
    GuideBot();

    static bool OverlayIsUp();
    static std::optional<glm::vec2> OnScreen(const Node& node);
    static void Tap(glm::vec2 point, int times = 1);

private:
    Subscription m_Step;
    float m_Looked = 0; // seconds at what is there now

    void Step();
};

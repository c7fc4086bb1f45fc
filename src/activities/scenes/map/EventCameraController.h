#pragma once
#include "engine/motion/Tween.h"
#include "map/camera/ActCameraController.h"

// The camera of an event's scene. A drag beyond its bounds yields a little, and never shows the scenery's edge.
class EventCameraController final : public ActCameraController {
    COMPONENT(EventCameraController)
public:
    EventCameraController() {
        m_PinsNarrowMap = false; // it rests in the middle, wherever that is
        m_Give = 0.6f;
    }

    void LookAt(const Node& node) { SetCameraPosition(Clamp(node.WorldPosition())); }

    // In a fixed time, and as far as its bounds allow.
    Tween TravelTo(glm::vec2 position, float seconds, Ease ease = Ease::InOutQuart) {
        return Tween::MoveWorld(*GetNode(), Clamp(position), seconds, ease);
    }
};

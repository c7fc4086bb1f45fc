#pragma once
#include "engine/draw/Screen.h"
#include "engine/scene/Component.h"

#include <glm/vec2.hpp>

// How far the notch reaches in. The phone's own answer, once there is one, else the engine's.
class NotchHeight {
public:
    virtual ~NotchHeight() = default;
    virtual float GetNotchHeight() = 0; // pixels
    static float Get();
};

// Keeps the node's left or right edge away from the notch, whichever way the phone lies.
class OffsetNode final : public Component {
    COMPONENT(OffsetNode)
public:
    void Start() override;
    void Update() override;
    void UpdateNodeOffset();

private:
    Screen::Orientation _orientation = Screen::Orientation::LandscapeLeft;
    glm::vec2 _orignalAnchorMin{0}, _orignalAnchorMax{1};
    int m_Width = 0;
};

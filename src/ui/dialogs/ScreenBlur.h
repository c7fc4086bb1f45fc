#pragma once
#include "engine/scene/Component.h"

// Fades its node in, over a picture of what was on the screen before, out of focus.
class ScreenBlur final : public Component {
    COMPONENT(ScreenBlur)
public:
    float m_Seconds = 0.15f;
    bool m_Leaves = false; // it fades out again

    void Describe(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;
    void Update() override;

private:
    Ref<Node> m_Ground; // with an image for the picture
};

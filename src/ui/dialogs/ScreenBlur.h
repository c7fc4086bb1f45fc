#pragma once
#include "engine/scene/Component.h"

// Fades its node in, over a picture of what was on the screen before, out of focus.
// When its canvas gets another order, its dimming fades over: out at the old order, in at the new one.
class ScreenBlur final : public Component {
    COMPONENT(ScreenBlur)
public:
    float m_Seconds = 0.15f;
    bool m_Leaves = false; // it fades out again

    void Describe(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;
    void LateUpdate() override;

private:
    Ref<Node> m_Ground;        // with an image for the picture
    Ref<Node> m_Dim, m_OldDim; // images; the second on a canvas with an order of its own
    int m_Order = 0;
    float m_Moved = 1; // from 0, all at the old order, to 1

    void FadeOver(float step);
};

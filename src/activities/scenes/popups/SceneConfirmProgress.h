#pragma once
#include "engine/scene/Component.h"

// Beside a StepStrip in a warning or an offer: it shows the run that giving up would cost.
class SceneConfirmProgress final : public Component {
    COMPONENT(SceneConfirmProgress)
public:
    bool m_WalksBack = false; // to its first step, again and again

    void Describe(Fields& f) override;
    void Start() override;
};

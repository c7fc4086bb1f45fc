#pragma once
#include "engine/scene/Component.h"

// The chef of the title screen: she comes, then she idles.
class SMainStartSpine final : public Component {
    COMPONENT(SMainStartSpine)
public:
    void Start() override;
};

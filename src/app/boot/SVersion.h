#pragma once
#include "engine/scene/Component.h"

// Writes the game's version into the text of its node.
class SVersion final : public Component {
    COMPONENT(SVersion)
public:
    void Start() override;
};

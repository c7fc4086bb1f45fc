#pragma once
#include "engine/scene/Node.h"

// Of the things that stand on its node, the lower ones are in front, in whatever order they are written.
class MapDepth final : public Component {
    COMPONENT(MapDepth)
public:
    void Awake() override;
};

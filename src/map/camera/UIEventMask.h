#pragma once
#include "engine/scene/Component.h"

// Marks the clear sheet that lies over the screen while a map is dragged, so that the drag touches nothing else.
class UIEventMask final : public Component {
    COMPONENT(UIEventMask)
};

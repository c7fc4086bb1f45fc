#pragma once
#include "engine/scene/Component.h"
#include "ui/touch/YmInputController.h"

// For something that only flies or shows by: the back key would close what lies below.
class BackKeyBlocker final : public Component, public EscapeBlocker {
    COMPONENT(BackKeyBlocker)
};

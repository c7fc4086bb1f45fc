#include "engine/scene/Component.h"

// Marks a node of a level that only developers look at.
class Ym_FightLevelDebugConfig final : public Component {
    COMPONENT(Ym_FightLevelDebugConfig)
};

#pragma once
#include "config/levels/LevelType.h"
#include "level/rules/LevelId.h"

// The kitchen's upgrade popup, as the popups before a level and after a loss open it. The map registers it as
// Service<UpgradeEntry>; without it they have no Upgrade button.
class UpgradeEntry {
public:
    virtual ~UpgradeEntry() = default;
    // Over the popup that asks, which comes back. For analytics it is opened from inside that level.
    virtual void ShowUpgrade(const LevelId& level, LevelType type, bool inLevel) = 0; // inLevel: after a loss
};

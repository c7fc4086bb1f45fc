#pragma once
#include "config/levels/LevelType.h"
#include "level/rules/LevelId.h"
#include "userdata/map/MapDataManager.h"

// The kitchen's upgrade popup, as the popups before a level and after a loss open it. The map registers it as
// Service<UpgradeEntry>; without it they have no Upgrade button.
class UpgradeEntry {
public:
    virtual ~UpgradeEntry() = default;
    // No sign and no button leads there before the level that teaches it.
    static bool IsKnown() { return !MapDataManager::Instance().IsAfterLatestLevel(1, 1, 5); }
    // Over the popup that asks, which comes back. For analytics it is opened from inside that level.
    virtual void ShowUpgrade(const LevelId& level, LevelType type, bool inLevel) = 0; // inLevel: after a loss
};

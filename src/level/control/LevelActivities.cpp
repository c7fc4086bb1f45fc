/*
 * Asks the registered activities for a level type's kind; without that service there is none.
 */
#include "level/control/LevelActivities.h"

#include "engine/core/Service.h"

std::optional<LevelKind> LevelKind::Of(LevelType type) {
    auto* activities = Service<LevelActivities>::Get();
    return activities ? activities->KindOf(type) : std::nullopt;
}

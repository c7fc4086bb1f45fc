#include "levelflow/dev/FakeEvents.h"

#include "engine/core/Service.h"
#include "level/display/GoalIcons.h"

FakeJar& FakeJar::Install() {
    auto& jar = Instances::Of<FakeJar>();
    Service<PiggyJar>::Set(&jar);
    return jar;
}

FakeEvents& FakeEvents::Install() {
    auto& events = Instances::Of<FakeEvents>();
    Service<LevelActivities>::Set(&events);
    return events;
}

std::vector<Ym_ActFightConfirmCheck> FakeEvents::Things(int count) {
    const char* icons[] = {"109160", "109123", "109121", "109150"};
    std::vector<Ym_ActFightConfirmCheck> things;
    for (int i = 0; i < count; ++i)
        things.push_back({.Order = 100 + 10 * i, .items = {{.Icon = GetGoalIconAddress(icons[i % std::size(icons)]), .Count = 12 * i}}});
    return things;
}

Ym_ActFightConfirmCheck FakeEvents::Progress() { return {.Order = 10, .warning = "gallery/streak-warning", .panel = "gallery/streak"}; }

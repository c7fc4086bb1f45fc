/*
 * Times what the events add to the way into a level: showing their tags in a column, and working
 * out what the player has at stake. Both benchmarks start from RunTwoEvents, which puts a new
 * player into the second kitchen and adds a sample event beside the one that runs already.
 */
#include "Bench.h"
#include "engine/core/Service.h"
#include "engine/layout/Canvas.h"
#include "level/control/LevelActivities.h"
#include "level/control/LevelStart.h"
#include "userdata/map/MapDataManager.h"

namespace {

void StartInSecondKitchen() {
    StartGame();
    Finish(MapDataManager::Instance().JumpToLevle(MapPlace{1, 2, 25, 0}, {.updateCurrentWorldInfo = true}));
}

// The cake runs on this Monday; a second tag is the sample's.
void RunTwoEvents() {
    StartInSecondKitchen();
    PopupManager::Instance().AddRow({.id = 1, .resourceName = "Sample", .ps1 = 1, .pn = "Act_Sample/fight/Prefab/ActDrop"});
    // The row was added after the start, so the rounds are turned once more for its own to begin.
    PopupManager::Instance().TurnRounds();
}

void OpenTwoTags(benchmark::State& state) {
    RunTwoEvents();
    Node& column = *Node::New("column");
    column.Add<Canvas>();
    for (auto _ : state) {
        Service<LevelActivities>::Get()->ShowTags(column, Ym_ActFightDropEntryType::PopLevel, {.params = {.isBlueLevel = true}});
        // Waits until the second tag is there and active. The count is checked first, so Child(1)
        // is read only when it exists. After 600 frames the benchmark gives up with an error
        // instead of hanging.
        for (int frames = 0; column.ChildCount() < 2 || !column.Child(1)->ActiveSelf(); Frame::Step())
            if (++frames == 600) return state.SkipWithError("they didn't come");
        // One more frame with both tags active, which is part of the time.
        Frame::Step();
    }
    ResetEngine();
}
BENCHMARK(OpenTwoTags)->Unit(benchmark::kMillisecond);

void AskWhatIsAtStake(benchmark::State& state) {
    RunTwoEvents();
    for (auto _ : state) benchmark::DoNotOptimize(Service<LevelActivities>::Get()->ConfirmChecks({.params = {.isBlueLevel = true}}));
    ResetEngine();
}
BENCHMARK(AskWhatIsAtStake)->Unit(benchmark::kMillisecond);

} // namespace

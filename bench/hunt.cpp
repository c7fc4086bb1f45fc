/*
 * Times the question whether a treasure hunt runs, on a day within the hunts' dates and on one
 * outside them. The rows are copied without their level condition first, and the label tells which
 * answer was measured.
 */
#include "Bench.h"
#include "economy/services/TreasureHunts.h"

namespace {

// Every reward row asks it. All four rows are open to the player.
void HuntSwitch(benchmark::State& state, int day) {
    StartGame(day);
    for (PopupDataConfig* row : PopupManager::Instance().GetPopupDataConfigByResourceNameSubString("TreasureHunt_")) {
        PopupColumns columns = row->Clone();
        columns.availableLevel.clear();
        // A row without a countdown gets a window from 26 to 28 instead: day 27 is inside it, day
        // 12 is not. Rows with a countdown get no window.
        const bool hasDates = !columns.count_down;
        PopupManager::Instance().AddRow(columns, hasDates ? std::optional(PopupWindow{columns.id, "", 26, 28}) : std::nullopt);
    }
    for (auto _ : state) benchmark::DoNotOptimize(TreasureHunts::Runs());
    state.SetLabel(TreasureHunts::Runs() ? "runs" : "rests");
    ResetEngine();
}
BENCHMARK_CAPTURE(HuntSwitch, festival, 27)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(HuntSwitch, none, 12)->Unit(benchmark::kMicrosecond);

} // namespace

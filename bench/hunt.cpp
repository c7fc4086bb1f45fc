#include "economy/popups/PopupManager.h"
#include "economy/services/TreasureHunts.h"
#include "engine/files/Files.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "userdata/saves/YmSaveManager.h"
#include "userdata/start/BootMoment.h"

#include <benchmark/benchmark.h>

namespace {

// Every reward row asks it. All four rows are open to the player.
void HuntSwitch(benchmark::State& state, int day) {
    ResetEngine();
    Time::UseFixedStart();
    Time::SetClock(DateTime(2026, 5, day, 10, 0, 0));
    Files::UseEmptyDataFolder();
    YmSaveManager::StartGameServices();
    for (auto boot = BootMoment::PassAll(); !boot.Done();) Frame::Step();
    for (PopupDataConfig* row : PopupManager::Instance().GetPopupDataConfigByResourceNameSubString("TreasureHunt_")) {
        PopupColumns columns = row->Clone();
        columns.availableLevel.clear();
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

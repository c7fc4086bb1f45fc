/*
 * Measures how long the game's tables take to load, for the whole game and for one kitchen, and
 * how long the full check takes. Each pass resets the engine first, within the timed part, so that
 * no pass profits from what the one before had loaded.
 */
#include "Bench.h"
#include "check/Check.h"
#include "config/game/AddressableAssetManager.h"
#include "config/game/CD0_GConfig.h"
#include "config/kitchen/Ym_FightDataLoader.h"

namespace {

// All tables of the whole game, from their files to the look-ups.
void GlobalTables(benchmark::State& state) {
    for (auto _ : state) {
        ResetEngine();
        Time::UseSteps();
        // The load has to be finished before the next line asks for one of its tables.
        Finish(AddressableAssetManager::Instance().LoadConfigs());
        CD0_GConfig_Helper::Instance().CacheGConfig(AddressableAssetManager::Instance().GetAssets<CD0_GConfig>("CD0_GConfig")->data);
    }
    // The last pass leaves its tables behind; this clears them for the next benchmark.
    ResetEngine();
}
BENCHMARK(GlobalTables)->Unit(benchmark::kMillisecond);

void KitchenTables(benchmark::State& state) {
    for (auto _ : state) {
        ResetEngine();
        Time::UseSteps();
        Finish(Ym_FightDataLoader::Instance().LoadKitchenData(1, 2));
    }
    ResetEngine();
}
BENCHMARK(KitchenTables)->Unit(benchmark::kMillisecond);

void WholeCheck(benchmark::State& state) {
    for (auto _ : state) {
        ResetEngine();
        Time::UseSteps();
        Check check;
        check.Run();
    }
    ResetEngine();
}
BENCHMARK(WholeCheck)->Unit(benchmark::kMillisecond);

} // namespace

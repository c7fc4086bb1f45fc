#include "check/Check.h"
#include "config/game/AddressableAssetManager.h"
#include "config/game/CD0_GConfig.h"
#include "config/kitchen/Ym_FightDataLoader.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"

#include <benchmark/benchmark.h>

namespace {

// All tables of the whole game, from their files to the look-ups.
void GlobalTables(benchmark::State& state) {
    for (auto _ : state) {
        ResetEngine();
        Time::UseSteps();
        Task<> loading = AddressableAssetManager::Instance().LoadConfigs();
        while (!loading.Done()) Frame::Step();
        CD0_GConfig_Helper::Instance().CacheGConfig(AddressableAssetManager::Instance().GetAssets<CD0_GConfig>("CD0_GConfig")->data);
    }
    ResetEngine();
}
BENCHMARK(GlobalTables)->Unit(benchmark::kMillisecond);

void KitchenTables(benchmark::State& state) {
    for (auto _ : state) {
        ResetEngine();
        Time::UseSteps();
        Task<Ym_FightConfig*> loading = Ym_FightDataLoader::Instance().LoadKitchenData(1, 2);
        while (!loading.Done()) Frame::Step();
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

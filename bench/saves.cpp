#include "engine/Files.h"
#include "foundation/YmKVDataBase.h"

#include <benchmark/benchmark.h>

// 400 new values, each in the file when its call returns.
static void SavesWrite400(benchmark::State& state) {
    Files::UseEmptyDataFolder();
    YmKVDataBase db(Files::DataFolder() / "bench.ndb");
    for (auto _ : state) {
        for (int i = 0; i < 400; ++i) db.WriteInt(fmt::format("rival.{}", i), i);
        state.PauseTiming();
        db.Clear();
        state.ResumeTiming();
    }
}
BENCHMARK(SavesWrite400)->Unit(benchmark::kMillisecond);

static void SavesOpen2000Keys(benchmark::State& state) {
    Files::UseEmptyDataFolder();
    auto file = Files::DataFolder() / "bench.ndb";
    {
        YmKVDataBase db(file);
        for (int i = 0; i < 1900; ++i) db.WriteInt(fmt::format("k.119102,p1.{}", i), i);
        for (int i = 0; i < 100; ++i) db.WriteString(fmt::format("text{}", i), std::string(size_t(i * 10), 'x'));
    }
    for (auto _ : state) YmKVDataBase db(file);
}
BENCHMARK(SavesOpen2000Keys)->Unit(benchmark::kMillisecond);

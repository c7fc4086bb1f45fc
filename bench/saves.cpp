/*
 * Measures the saves at two depths: the key-value file itself, written and opened, and the
 * player's data on top of it, asked for boosters. A last benchmark times the countdowns of the
 * clock. Those that touch files start with an empty data folder, so earlier runs don't weigh on
 * the figures.
 */
#include "engine/files/Files.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "foundation/saves/YmKVDataBase.h"
#include "platform/clock/YmTimeSystem.h"
#include "userdata/player/GUserData.h"
#include "userdata/saves/YmSaveManager.h"

#include <benchmark/benchmark.h>

// 400 new values, each in the file when its call returns.
static void SavesWrite400(benchmark::State& state) {
    Files::UseEmptyDataFolder();
    YmKVDataBase db(Files::DataFolder() / "bench.ndb");
    for (auto _ : state) {
        for (int i = 0; i < 400; ++i) db.WriteInt(fmt::format("rival.{}", i), i);
        state.PauseTiming();
        // Without this the next pass would overwrite 400 known keys instead of adding new ones. It
        // isn't timed.
        db.Clear();
        state.ResumeTiming();
    }
}
BENCHMARK(SavesWrite400)->Unit(benchmark::kMillisecond);

static void SavesOpen2000Keys(benchmark::State& state) {
    Files::UseEmptyDataFolder();
    auto file = Files::DataFolder() / "bench.ndb";
    {
        // The inner block closes the database before the timed loop opens the same file.
        YmKVDataBase db(file);
        for (int i = 0; i < 1900; ++i) db.WriteInt(fmt::format("k.119102,p1.{}", i), i);
        // The texts are 0, 10, 20 and so on up to 990 characters long, 49,500 in all.
        for (int i = 0; i < 100; ++i) db.WriteString(fmt::format("text{}", i), std::string(size_t(i * 10), 'x'));
    }
    // The database lives for one pass, so closing it is timed along with opening it.
    for (auto _ : state) YmKVDataBase db(file);
}
BENCHMARK(SavesOpen2000Keys)->Unit(benchmark::kMillisecond);

// A level asks for boosters at every step.
static void SavesAskForBoosters(benchmark::State& state) {
    Files::UseEmptyDataFolder();
    YmSaveManager::StartGameServices();
    auto& save = GUserData::Instance();
    save.AddItemUnlimited(GUserData::Item::超级炊具, 3600);
    bool have = true;
    int count = 0;
    for (auto _ : state) {
        // The argument picks the question: 1 asks whether the booster is unlimited, 0 asks for its
        // count. A single "no" turns have false for good, which fails the run below.
        if (state.range(0)) benchmark::DoNotOptimize(have &= save.HaveItemUnlimited(GUserData::Item::超级炊具));
        else benchmark::DoNotOptimize(count += save.GetItemCount(GUserData::Item::超级炊具));
    }
    if (!have) state.SkipWithError("it should run");
    ResetEngine();
}
BENCHMARK(SavesAskForBoosters)->ArgName("unlimited")->Arg(0)->Arg(1);

static void CountDowns200(benchmark::State& state) {
    Time::UseSteps();
    auto& clock = YmTimeSystem::Instance();
    std::int64_t heard = 0;
    // The callbacks hold heard by reference, so it has to outlive the loop that updates the clock.
    for (int i = 0; i < 200; ++i) clock.OpenCountdown(1'000'000'000, nullptr, [&](std::int64_t left) { heard += left; });
    for (auto _ : state) {
        Time::Pass(1 / 60.);
        clock.Update();
    }
    benchmark::DoNotOptimize(heard);
    ResetEngine();
}
BENCHMARK(CountDowns200)->Unit(benchmark::kMicrosecond);

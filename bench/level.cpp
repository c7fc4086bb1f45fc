/*
 * Times a cooking level at several depths: opening it, one tick of its rules, and a whole frame
 * without drawing. Start opens a level and FullKitchen brings it to a crowded state that lasts,
 * while the fixture resets the engine before and after each benchmark. The file also replaces the
 * global allocation operators, so that KitchenTick can report how many allocations a tick makes.
 */
#include "Bench.h"
#include "engine/input/EventSystem.h"
#include "level/control/Ym_FightManager.h"
#include "level/dev/LevelBot.h"
#include "level/rules/Ym_Customer.h"

// One counter for each thread, so it needs no lock, and a benchmark sees only what its own thread
// allocates.
static thread_local std::size_t allocations = 0;
// Holds for the whole program this is linked into. Array new comes through here too by default,
// but over-aligned allocations have an operator of their own and aren't counted.
void* operator new(std::size_t size) { return ++allocations, std::malloc(size); }
void operator delete(void* memory) noexcept { std::free(memory); }

namespace {

Ym_FightManager& Start(std::vector<int> items = {}, LevelId id = {1, 2, 25, 2}) { // at one star a story would wait for a tap
    LevelStart start;
    start.id = id;
    start.seed = 7;
    start.items = std::move(items);
    // When this returns the level is loaded, but its fight may not have begun; callers that need
    // it running step on until it has, as FullKitchen does.
    Finish(Ym_FightManager::Instance().StartFight(start));
    return Ym_FightManager::Instance();
}

// Four customers of endless patience, all slots busy, all boosters.
Ym_FightManager& FullKitchen() {
    using Item = Enum_CD0_GConfig_data;
    Ym_FightManager& controller = Start({int(Item::超级炊具), int(Item::双倍收入), int(Item::立即烹饪), int(Item::自动上菜)});
    while (controller.FightState() != Ym_FightState::Start) Frame::Step();
    Ym_FightDataManager& level = *controller.FightData();
    // Nobody else may come in, so the four customers placed below stay the only ones.
    level.Queue.m_CustomerListWaitingFight.clear();
    // They order 4049, which is none of the foods laid out below.
    for (int place = 1; place <= 4; ++place) level.OnInitCustomerBeforeStartFight(place, 1'000'000, {4049, 4049, 4049});
    // Fills each device until it has no idle place left. The inner loop ends only because each
    // call takes a place.
    for (auto [device, food] : {std::pair{3020, 4041}, {3030, 4045}, {3130, 4061}, {3140, 4062}, {3170, 4072}})
        while (!level.GetDeviceById(device)->FindIdleStorageTools().empty()) level.OnInitFoodBeforeStartFight(device, food);
    Frame::For(1);
    return controller;
}

class Level : public benchmark::Fixture {
    void SetUp(benchmark::State&) override {
        ResetEngine();
        Files::UseEmptyDataFolder();
        Time::UseSteps();
    }
    void TearDown(benchmark::State&) override { ResetEngine(); }
};

BENCHMARK_DEFINE_F(Level, Opens)(benchmark::State& state) { // from loaded tables and templates
    Start();
    for (auto _ : state) Start();
}
BENCHMARK_REGISTER_F(Level, Opens)->Unit(benchmark::kMillisecond);

BENCHMARK_DEFINE_F(Level, Tick)(benchmark::State& state) {
    Ym_FightManager& controller = FullKitchen();
    // Calls the update directly with the fixed tick, without a frame, so the rest of the engine
    // isn't in the time.
    for (auto _ : state) controller.OnUpdate(LevelWaits::Tick);
}
BENCHMARK_REGISTER_F(Level, Tick)->Unit(benchmark::kMicrosecond);

// The last level of a kitchen, as a good cook leaves it when nobody comes. With scripts, at most three times the first one's time.
BENCHMARK_DEFINE_F(Level, KitchenTick)(benchmark::State& state) {
    EventSystem::Get();
    Ym_FightManager& controller =
        Start({int(Enum_CD0_GConfig_data::超级炊具)}, {int(state.range(0)), int(state.range(1)), int(state.range(2)), 2});
    // Arguments that name no level end here with an error, before the level's data is used.
    if (controller.FightState() == Ym_FightState::ErrorLoadData) return state.SkipWithError("there is no such level");
    Ym_FightDataManager& level = *controller.FightData();
    level.Queue.m_CustomerListWaitingFight.clear();
    {
        // The bot works with an empty queue and leaves at the end of this block, before the
        // customers are placed, so what it has prepared stays in the kitchen.
        LevelBot cook(*BotSkill::Find("good"));
        Frame::For(40);
    }
    for (int place = 1; place <= 4; ++place)
        level.OnInitCustomerBeforeStartFight(place, 1'000'000, {level.Tables().m_CF4_Food->m_CustomerFood.back()->id});
    Frame::For(15);
    // Taken right before the loop, so that the preparation above isn't counted.
    const std::size_t before = allocations;
    for (auto _ : state) controller.OnUpdate(LevelWaits::Tick);
    // Worked out before the counter is stored, since adding an entry to the counters allocates as
    // well.
    const std::size_t made = allocations - before;
    // Shown for each iteration: 600 allocations in 300 ticks appear as 2.
    state.counters["allocations"] = benchmark::Counter(double(made), benchmark::Counter::kAvgIterations);
}
// The three numbers are the first parts of the level's id and the fourth is always 2, so the last
// row opens {2, 1, 40, 2}.
BENCHMARK_REGISTER_F(Level, KitchenTick)->Args({1, 1, 15})->Args({1, 4, 40})->Args({2, 1, 40})->Unit(benchmark::kMicrosecond);

BENCHMARK_DEFINE_F(Level, WholeFrame)(benchmark::State& state) { // without a window
    FullKitchen();
    for (auto _ : state) Frame::Step();
}
BENCHMARK_REGISTER_F(Level, WholeFrame)->Unit(benchmark::kMicrosecond);

} // namespace

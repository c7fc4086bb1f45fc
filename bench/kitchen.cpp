// A busy kitchen, played by somebody good.
#include "Bench.h"
#include "engine/input/EventSystem.h"
#include "engine/scene/Scene.h"
#include "guides/overlay/Ym_Guide.h"
#include "guides/steps/Ym_GuideMap.h"
#include "level/control/Ym_FightManager.h"
#include "level/dev/LevelBot.h"
#include "level/rules/Ym_Customer.h"
#include "userdata/player/GUserGuideData.h"

namespace {

// A level kept running by a bot for as long as a benchmark needs frames. The constructor boots the
// game and opens the level; the benchmarks then call Wait, untimed, before they measure, so that
// they see only moments with enough customers.
struct Day {
    Ym_FightManager* controller;
    // Optional, so that the bot can be taken away while the level goes on, as kitchen_lesson does.
    std::optional<LevelBot> cook;

    Day() {
        ResetEngine();
        Files::UseEmptyDataFolder();
        Time::UseSteps();
        Screen::SetSize({1920, 1080});
        YmSaveManager::StartGameServices();
        EventSystem::Get();
        controller = &Ym_FightManager::Instance();
        cook.emplace(*BotSkill::Find("average"));
        Open();
    }
    ~Day() {
        // Members are destroyed only after this body, so without this line the bot would outlive
        // the engine reset below.
        cook.reset();
        ResetEngine();
    }
    void Open() {
        LevelStart start;
        start.id = {2, 1, 39, 3}; // the most devices and moving things
        // A fixed seed, so that a reopened level starts from the same conditions as the first.
        start.seed = 1;
        Go([&]() -> Task<> { co_await controller->StartFight(start); }).Forget();
        do Frame::Step();
        while (controller->FightState() != Ym_FightState::Start);
        Frame::For(15);
    }
    // One frame, timed, while it is busy.
    bool Busy() const {
        // Two customers are too few, and so is any number of them once the fight has left its
        // Start state.
        return controller->FightState() == Ym_FightState::Start && controller->FightData()->CustomerListInFight.size() >= 3;
    }
    void Wait() {
        while (!Busy()) {
            // The level may end while this waits for customers. A new one is opened then, as the
            // finished one would never be busy again and the loop would not end.
            if (controller->FightState() >= Ym_FightState::End) Open();
            Frame::Step();
        }
    }
};

void kitchen_step(benchmark::State& state) { // without a screen: under 0.16 ms
    Day day;
    for (auto _ : state) {
        // The way to the next busy moment can take many frames, and none of them belongs in the
        // result.
        state.PauseTiming();
        day.Wait();
        state.ResumeTiming();
        Frame::Step();
    }
}
// With a fixed count the library doesn't try out growing numbers of iterations, each of which
// would boot the kitchen anew.
BENCHMARK(kitchen_step)->Unit(benchmark::kMicrosecond)->Iterations(3000);

void kitchen_frame(benchmark::State& state) { // all but the rasterising: under 2 ms
    Day day;
    for (auto _ : state) {
        state.PauseTiming();
        day.Wait();
        state.ResumeTiming();
        Frame::Step();
        Draw();
    }
    // Both counters describe the last frame only, not an average.
    state.counters["calls"] = DrawList::Shared().Result().Count();
    state.counters["nodes"] = Scene::NodeCount();
}
BENCHMARK(kitchen_frame)->Unit(benchmark::kMicrosecond)->Iterations(3000);

void kitchen_lesson(benchmark::State& state) { // the same below a step whose hole moves: under 2 ms
    Day day;
    GUserGuideData::Instance().Init().Forget();
    Ym_Guide::Load().Forget();
    while (!Ym_Guide::Instance()) Frame::Step();
    day.Wait();
    // From here on nobody plays, so the bot's taps can't interfere with the guide.
    day.cook.reset();
    Node* target = Node::New("target");
    Ym_Guide::ShowSync(Ref<Ym_GuideCore>(new Ym_GuideMap(int(Enum_CD2_1_Guide_gt::_120_引导点击宝箱), {target})));
    for (auto _ : state) {
        // Swings the target 5 units to each side, so its position changes from frame to frame and
        // the guide can't keep a hole it has already worked out.
        target->SetPosition(glm::vec2(5 * std::sin(Time::Now()), 0));
        Frame::Step();
        Draw();
    }
    // Had the guide closed during the loop, the frames would have been those of a plain kitchen,
    // so the result is given up.
    if (!Ym_Guide::Active()) state.SkipWithError("the step has closed");
}
BENCHMARK(kitchen_lesson)->Unit(benchmark::kMicrosecond)->Iterations(600);

} // namespace

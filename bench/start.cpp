// The work of the start, without its fixed waits: frames are stepped.
#include "app/boot/SMainStart.h"
#include "app/scenes/SceneLoader.h"
#include "Bench.h"
#include "engine/scene/Scene.h"

namespace {

// Every pass needs this: a start that found the saves or the scene of the pass before would be
// another start.
void NewGame() {
    ResetEngine();
    Time::UseFixedStart();
    Files::UseEmptyDataFolder();
    YmSaveManager::StartGameServices();
}

// NewGame is within the timed part here, unlike in ToTheMap, which pauses for it.
void Reach(benchmark::State& state, const char* path) {
    for (auto _ : state) {
        NewGame();
        SMainStart::Open().Forget();
        Frame::Step();
        // The node starts as null, so at least one frame passes before the first look. A node that
        // is there but inactive, itself or through a parent, doesn't end the wait.
        for (Node* node = nullptr; !node || !node->ActiveInTree(); node = Scene::Find(path)) Frame::Step();
    }
}
BENCHMARK_CAPTURE(Reach, Splash, "boot/company")->Name("Start/ToTheSplash")->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK_CAPTURE(Reach, Play, "boot/Canvas/btn_ani/btn_play")->Name("Start/ToThePlayButton")->Unit(benchmark::kMillisecond)->UseRealTime();

void ToTheMap(benchmark::State& state) {
    for (auto _ : state) {
        state.PauseTiming();
        NewGame();
        // The moments of the boot are passed before the clock resumes, so only the way to the map
        // counts.
        Finish(BootMoment::PassAll());
        state.ResumeTiming();
        SceneLoader::Instance().LoadingMainScene().Forget();
        while (SceneLoader::Instance().Covers()) Frame::Step();
    }
}
BENCHMARK(ToTheMap)->Name("Start/ToTheMap")->Unit(benchmark::kMillisecond)->UseRealTime();

} // namespace

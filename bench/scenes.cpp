// The scenes of events.
#include "activities/scenes/sorting/MapRendererSortManager.h"
#include "engine/core/Random.h"
#include "engine/frame/Frame.h"

#include <benchmark/benchmark.h>

static void scene_sorting(benchmark::State& state) { // 200 things on two screens: under 0.2 ms
    ResetEngine();
    MapRendererSortManager::Entities things;
    for (int i = 0; i < 200; ++i) {
        auto* thing = Node::New("thing")->Add<MapRendererEntity>();
        thing->使用自定义渲染框 = true;
        thing->m_BoundsRect = {0.5f, 1, 0.5f, 0.1f};
        // All things have the same box, so their order depends on where they stand: anywhere
        // within 29 by 11 units.
        thing->GetNode()->SetPosition(glm::vec2(Random::Shared().Range(0.f, 29.f), Random::Shared().Range(0.f, 11.f)));
        things.emplace_back(thing);
    }
    for (auto _ : state) MapRendererSortManager::OnSortEntity(things);
    // The list lets go of the things before the engine that holds their nodes is reset.
    things.clear();
    ResetEngine();
}
BENCHMARK(scene_sorting)->Unit(benchmark::kMicrosecond);

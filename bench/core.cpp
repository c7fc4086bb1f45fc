/*
 * Measures the engine alone, without any of the game: one frame over a large tree of nodes, and
 * the search for a single component in it. World builds the tree in its constructor and resets the
 * engine in its destructor, so each benchmark has a tree of its own.
 */
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/scene/Scene.h"

#include <benchmark/benchmark.h>

namespace {

class Busy : public Component {
    COMPONENT(Busy)
public:
    float turned = 0;
    void Update() override { turned += Time::Delta(); }
};
class Rare : public Component {
    COMPONENT(Rare)
};

// Never returns, so each call keeps one wait pending.
Task<> WaitOften() {
    while (true) co_await Seconds(1);
}

struct World {
    World() {
        ResetEngine();
        Time::UseSteps();
        // A root and its 99 children make 100 nodes. Children 0, 5, up to 95 are Busy, 20 for each
        // root, which gives 1,000 over the 50 roots.
        for (int i = 0; i < 50; ++i) {
            Node* root = Node::New("root");
            for (int j = 0; j < 99; ++j) {
                Node* node = Node::New("node", root);
                if (j % 5 == 0) node->Add<Busy>();
            }
            for (int j = 0; j < 10; ++j) WaitOften().Forget();
        }
        // The last child of the last root: a search that goes through the tree in order meets it
        // at the very end.
        Scene::Roots().back()->Children().back()->Add<Rare>();
        Frame::Steps(3);
    }
    ~World() { ResetEngine(); }
};

void core_frame(benchmark::State& state) { // 5,000 nodes, 1,000 updating components, 500 waits: under 0.1 ms
    World world;
    for (auto _ : state) Frame::Step();
}
BENCHMARK(core_frame)->Unit(benchmark::kMicrosecond);

void core_search(benchmark::State& state) { // one class among them: under 0.2 ms
    World world;
    for (auto _ : state) benchmark::DoNotOptimize(Scene::Find<Rare>());
}
BENCHMARK(core_search)->Unit(benchmark::kMicrosecond);

} // namespace

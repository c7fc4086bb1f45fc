/*
 * Measures what templates cost to read, to copy, and to run once their animators, tweens and
 * particles move. Each benchmark starts from a reset engine with stepped time, builds its scene
 * through Read, and resets the engine again at the end so that the next one finds nothing left
 * over. Work that isn't the subject, such as building the scene or letting a copy go, stays
 * outside the timed part.
 */
#include "Bench.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Puppet.h"
#include "engine/particles/Particles.h"
#include "engine/scene/Node.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"

namespace {

// The template comes back parsed and prepared, so motion_read times both, and the other benchmarks
// can instantiate it straight away.
Ref<Template> Read(const std::string& text) {
    auto made = Template::Parse(text, "bench/motion.prefab");
    Finish(made->Prepare());
    return made;
}

// 50 rows of 10 nodes, as a large popup has them.
std::string Large() {
    std::string rows;
    // Each row sits its own height of 40 below the one before, so none overlap: row 3 is at 120
    // and row 49 at 1960.
    for (int i = 0; i < 50; ++i)
        rows += fmt::format(
            R"(<row name="row-{}" at="0 {}"><node name="badge" anchor="top right" active="false"><Image colour="#ff0000"/></node></row>)",
            i, i * 40);
    // The part has to stand before the list, whose rows use it by its name; each row's badge goes
    // in as its child.
    return R"(<part name="row" size="400 40">
        <CanvasGroup alpha="0.5"/> <Image plain="true" colour="#fff6e2"/>
        <node name="icon" size="36 36" anchor="left" at="20 0"><Image keepAspect="true"/><node name="glow" stretch="0"><Image plain="true"/></node></node>
        <node name="title" size="200 30" at="-20 0"><Text text="A title" size="27" outline="#4a1d33" outlineWidth="3"/></node>
        <node name="button" size="90 34" anchor="right" at="-50 0"><Image plain="true"/><node name="Text" stretch="4"><Text text="Go"/></node></node>
        <node name="bar" size="120 10" at="0 -14"><Image plain="true"/><node name="fill" stretch="1"><Image plain="true" fill="0.4" fillWay="Sideways"/></node></node>
        <child-nodes/>
    </part><node name="list">)" +
           rows + "</node>";
}

void motion_read(benchmark::State& state) { // a template of 500 nodes: under 5 ms
    ResetEngine();
    Time::UseSteps();
    std::string text = Large();
    // One read before the loop, so that what only a first read costs stays out of the figure.
    Read(text);
    for (auto _ : state) {
        auto made = Read(text);
        // Letting the template go, and the frame after it, aren't part of reading.
        state.PauseTiming();
        made = {};
        Frame::Step();
        state.ResumeTiming();
    }
    ResetEngine();
}
BENCHMARK(motion_read)->Unit(benchmark::kMillisecond);

void motion_copy(benchmark::State& state) { // the same, copied: under 2 ms
    ResetEngine();
    Time::UseSteps();
    auto made = Read(Large());
    Node* parent = Node::New("closed popup");
    parent->SetActive(false);
    int before = Scene::NodeCount();
    // This copy stays for the whole run, and the growth in nodes that it causes is the counter:
    // the size of one copy.
    made->Instantiate(parent);
    state.counters["nodes"] = Scene::NodeCount() - before;
    for (auto _ : state) {
        Node* copy = made->Instantiate(parent);
        // Only Instantiate is timed. The copy goes before the next pass, so the scene doesn't grow
        // with the number of passes.
        state.PauseTiming();
        copy->Destroy();
        Frame::Step();
        state.ResumeTiming();
    }
    made = {};
    ResetEngine();
}
BENCHMARK(motion_copy)->Unit(benchmark::kMillisecond);

void motion_frame(benchmark::State& state) { // 100 animators, 8 customers, 50 tweens and 300 particles: under 0.1 ms
    ResetEngine();
    Time::UseSteps();
    auto button = Read(R"(<node><CanvasGroup/><Animator><state name="pulse"/></Animator><node name="icon"/></node>)");
    auto guest = Read(R"(<customer><Puppet play="walk"/></customer>)");
    auto sparks = Read(
        R"(<node><Particles rateOverTime="300" lifetime="1" gravity="-2" sizeOverLifetime="0:1 1:0" colorOverLifetime="0:#ffffff 1:#ffffff00"/></node>)");
    for (int i = 0; i < 100; ++i) button->Instantiate();
    for (int i = 0; i < 8; ++i) guest->Instantiate();
    auto* particles = sparks->Instantiate()->Get<Particles>();
    for (int i = 0; i < 50; ++i) Tween::Move(*Node::New("coin"), {5, 5}, 1e6f);
    // Twice the particles' lifetime of 1, so their number has levelled off: 300 a second for 1
    // second makes about 300 alive.
    Frame::For(2);
    state.counters["particles"] = particles->particleCount();
    glm::vec3 before = Scene::FindAll<Animator>().back()->GetNode()->Scale();
    Frame::For(0.3f);
    // A scene that stands still would give a fine but worthless time. After SkipWithError the
    // timed loop runs no pass, but the clean-up below it still does.
    if (Scene::FindAll<Animator>().back()->GetNode()->Scale() == before) state.SkipWithError("nothing moves");
    for (auto _ : state) Frame::Step();
    button = guest = sparks = {};
    ResetEngine();
}
BENCHMARK(motion_frame)->Unit(benchmark::kMicrosecond);

void motion_particles(benchmark::State& state) { // 1,000 with trails, noise and attractor, moved and drawn: under 0.5 ms
    ResetEngine();
    Time::UseSteps();
    Node::New("camera")->Add<Camera>();
    auto sparks = Read(R"(<node scale="0.01"><node name="goal" at="300 200"/>
        <Particles rateOverTime="1000" startSpeed="1..3" startSize="12" noiseStrength="1" attractorTarget="goal" trailsEnabled="true" trailLifetime="0.2" dieWithParticle="true"/></node>)");
    auto* particles = sparks->Instantiate()->Get<Particles>();
    // A pass is a step and a draw, so the figure holds both the moving and the drawing.
    auto frame = [] {
        Frame::Step();
        Draw();
    };
    // The particles and their trails build up over 300 frames first; the counter then tells how
    // many are alive as the timing begins.
    for (int warm = 0; warm < 300; ++warm) frame();
    state.counters["particles"] = particles->particleCount();
    for (auto _ : state) frame();
    sparks = {};
    ResetEngine();
}
BENCHMARK(motion_particles)->Unit(benchmark::kMicrosecond);

} // namespace

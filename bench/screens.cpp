// Every screen of the gallery, on its tour through a new game: most templates are built and most letters drawn for the first time.
#include "app/dev/screens/Tour.h"
#include "Bench.h"
#include "engine/core/Service.h"
#include "engine/frame/Tasks.h"
#include "levelflow/SceneChange.h"

#include <ctime>

namespace {

constexpr double MostToOpen = 16, MostToStand = 2; // ms
constexpr int Walks = 3, StandingFrames = 20;

// Of this thread: what the workers read and what else the machine does doesn't count.
double ThreadMilliseconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

struct Timed {
    double cost;
    bool covered; // the scene changes
};

Timed TimeAFrame() {
    const double start = ThreadMilliseconds();
    Frame::Step();
    Draw();
    auto* change = Service<SceneChange>::Get();
    return {ThreadMilliseconds() - start, change && change->Covers()};
}

struct Cost { // the dearest frames
    std::string screen;
    double opens = 0;  // since the screen before
    double stands = 0; // once it is at rest
};

// A tour is the same each time, so each frame counts with its best time: the rest was the machine's.
void Walk(const Tour& tour, std::vector<Cost>& costs) {
    std::vector<Timed> frames;
    std::vector<std::pair<std::string, int>> arrivals;
    for (int walk = 0; walk < Walks; ++walk) {
        int at = 0;
        auto arrive = [&](const Tour::Stop& stop, Node&) {
            if (walk == 0 && !stop.name.empty()) arrivals.emplace_back(stop.name, at);
        };
        auto take = [&] {
            const Timed frame = TimeAFrame();
            if (walk == 0) frames.push_back(frame);
            Timed& best = frames.at(at++);
            best.cost = std::min(best.cost, frame.cost);
        };
        tour.Walk("en", Tour::Phone, arrive, {take});
        if (at != std::ssize(frames)) throw std::runtime_error(tour.file.string() + " went another way");
    }
    for (int at = 0; auto& [screen, end] : arrivals)
        for (Cost& cost = costs.emplace_back(Cost{screen}); at < end; ++at) {
            if (frames[at].covered) continue;
            cost.opens = std::max(cost.opens, frames[at].cost);
            if (at >= end - StandingFrames) cost.stands = std::max(cost.stands, frames[at].cost);
        }
}

void every_screen(benchmark::State& state) {
    std::vector<Cost> costs;
    Tasks::UseWorkersWhenStepped(true);
    for (auto _ : state)
        for (const Tour& tour : Tour::All()) Walk(tour, costs);
    ResetEngine();
    Tasks::UseWorkersWhenStepped(false);
    for (auto& [screen, opens, stands] : costs) fmt::print(stderr, "screen {}: opens {:.2f} ms, stands {:.2f} ms\n", screen, opens, stands);
    const Cost slowest = std::ranges::max(costs, {}, &Cost::opens), busiest = std::ranges::max(costs, {}, &Cost::stands);
    const std::string figures = fmt::format("{} screens; opens: {:.1f} ms ({}); stands: {:.2f} ms ({})", costs.size(), slowest.opens,
                                            slowest.screen, busiest.stands, busiest.screen);
    state.SetLabel(figures);
    if (slowest.opens >= MostToOpen || busiest.stands >= MostToStand) state.SkipWithError(("too slow: " + figures).c_str());
}
BENCHMARK(every_screen)->Unit(benchmark::kSecond)->Iterations(1);

} // namespace

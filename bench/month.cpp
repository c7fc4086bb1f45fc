// The whole game: its busiest day, with every event and offer that runs then, and a month in one process.
#include "guides/dev/player/Month.h"
#include "app/boot/SMainStart.h"
#include "Bay.h"
#include "economy/calendar/PopupEntry.h"
#include "economy/calendar/PopupManager.h"
#include "engine/draw/Window.h"
#include "engine/pictures/Texture.h"
#include "level/control/Ym_FightManager.h"
#include "levelflow/PopupLevelFlow.h"
#include "map/world/GameMapScene.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "userdata/dev/Restart.h"

#include <malloc.h>

namespace {

constexpr int Days = 30;

std::vector<PopupDataConfig*> RowsWithIcons() {
    std::vector<PopupDataConfig*> rows;
    for (FloatPosition panel : {FloatPosition::Left, FloatPosition::Right, FloatPosition::Top, FloatPosition::Bottom})
        std::ranges::copy(PopupManager::Instance().GetAvailableFloatConfig(panel), std::back_inserter(rows));
    return rows;
}

void ClearTheMap() {
    PopupManager::Instance().ClearAllPopup();
    YmUIDialogManager::OnCloseAllDialog();
    Frame::For(1);
}

int BusiestDay() {
    Bay bay;
    std::vector<std::size_t> icons;
    for (; icons.size() < Days; Time::Pass(Stamps::Day)) icons.push_back(RowsWithIcons().size());
    return int(std::ranges::max_element(icons) - icons.begin());
}

struct BusyBay : Bay {
    explicit BusyBay(int day) {
        for (int i = 0; i < day; ++i) RowsWithIcons(), Time::Pass(Stamps::Day);
        Open();
        Frame::For(5);
        ClearTheMap();
    }
};

void busy_map(benchmark::State& state) { // a frame: under 1 ms
    BusyBay bay(BusiestDay());
    Drag(state);
    state.counters["icons"] = double(RowsWithIcons().size());
}
BENCHMARK(busy_map)->Unit(benchmark::kMicrosecond)->Iterations(1000);

void busy_start(benchmark::State& state) { // to the Play button, without the fixed waits: under 1 s
    BusyBay bay(BusiestDay());
    for (auto _ : state) {
        const DateTime now = Time::ClockUtc();
        Restart::Quit();
        Restart::Start({.time = now});
        SMainStart::Open().Forget();
        for (Node* play = nullptr; !play || !play->ActiveInTree(); play = Scene::Find("boot/Canvas/btn_ani/btn_play")) Frame::Step();
    }
}
BENCHMARK(busy_start)->Unit(benchmark::kMillisecond)->Iterations(10);

void busy_trip(benchmark::State& state) { // into a level and back: under 500 ms each way
    BusyBay bay(BusiestDay());
    PopupLevelFlow::Instance();
    for (auto _ : state) {
        Finish(Ym_FightManager::Instance().StartFight({.id = {1, 4, 39, 1}}));
        Frame::For(2);
        Ym_FightManager::Instance().OnQuitFight(Ym_FightResultState::Pause);
        Frame::For(6);
        if (!GameMapScene::Instance()) state.SkipWithError("the map didn't come back");
        ClearTheMap();
    }
}
BENCHMARK(busy_trip)->Unit(benchmark::kMillisecond)->Iterations(10);

void month_time(benchmark::State& state) { // headless: under three minutes
    ResetEngine();
    Time::UseFixedStart();
    Files::UseEmptyDataFolder();
    for (auto _ : state) {
        Month month({.seed = 7});
        for (int day = 0; day < Days; ++day) month.PlayDay();
    }
    ResetEngine();
}
BENCHMARK(month_time)->Unit(benchmark::kSecond)->Iterations(1);

// The most that the process has held since the last call, as the system counts it: no moment escapes.
double PeakMegabytes() {
    std::ifstream status("/proc/self/status");
    for (std::string word; status >> word && word != "VmHWM:";) {}
    double kilobytes = 0;
    status >> kilobytes;
    std::ofstream("/proc/self/clear_refs") << 5; // it counts anew
    return kilobytes / 1024;
}

// With the pages and letters of the whole screen, though only a corner is rasterised.
void DrawAsAWindow() {
    Window::Read({64, 64}, {}, [] {
        Draw();
        DrawList::Shared().Result().Submit();
    });
}

double HeldMegabytes() { // what was allocated and not freed
    const auto heap = mallinfo2();
    return double(heap.uordblks + heap.hblkhd) / (1 << 20);
}

// In a game that is never closed: under 350 MB at any time, and no more on the last day than on day 2.
void month_memory(benchmark::State& state) {
    constexpr double Most = 350, Noise = 2; // the most that two like runs have differed on one day
    ResetEngine();
    Time::UseFixedStart();
    Files::UseEmptyDataFolder();
    Screen::SetSize({1280, 720});
    std::map<int, double> peak; // by day
    PeakMegabytes();            // not that of other benchmarks
    for (auto _ : state) {
        Month month({.seed = 7, .restarts = false});
        month.m_AfterFrame = [frames = 0]() mutable {
            if (frames++ % 60 == 0) DrawAsAWindow();
        };
        for (int day = 1; day <= Days; ++day) {
            month.PlayDay();
            peak[day] = PeakMegabytes();
            const double textures = double(Texture::BytesSent()) / (1 << 20);
            fmt::print(stderr, "memory on day {}: {:.1f} MB at most; in the evening {:.1f} MB of textures, {:.1f} MB of all else\n", day,
                       peak[day], textures, HeldMegabytes() - textures);
        }
    }
    ResetEngine();
    const double most = std::ranges::max_element(peak, {}, [](auto& day) { return day.second; })->second;
    const std::string figures = fmt::format("most {:.0f} MB; day 2 {:.1f}, day 30 {:.1f}", most, peak[2], peak[Days]);
    state.SetLabel(figures);
    if (most >= Most) state.SkipWithError(("too much memory: " + figures).c_str());
    else if (peak[Days] > peak[2] + Noise) state.SkipWithError(("more than on day 2: " + figures).c_str());
}
BENCHMARK(month_memory)->Unit(benchmark::kSecond)->Iterations(1);

} // namespace

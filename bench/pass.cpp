/*
 * Measures a frame of the pass page, stepped and drawn, while its track scrolls; opening the page
 * comes before the timed loop.
 */
#include "activities/chefspass/pages/GoldenTicketPage.h"
#include "Bench.h"
#include "engine/scene/Scene.h"
#include "userdata/player/MainSave.h"

namespace {

// The page is open at tier 20, and has caught up.
void OpenPage() {
    StartGame();
    OpenToNewPlayers("GoldenTicket");
    auto& pass = GoldenTicketManager::Instance();
    MainSave().WriteBool(GoldenTicketManager::GuideKey, false);
    pass.IncreaseScore(pass.GetTotalScoreByLevel(20), false);
    GoldenTicketPage::Show().Forget();
    Frame::For(30);
}

void PassPageScrolls(benchmark::State& state) {
    OpenPage();
    ScrollView& track = *Scene::Find<ScrollView>();
    int frame = 0;
    for (auto _ : state) {
        // Each frame moves on by 1/200: the first is at 0.005, the 199th at 0.995, and the 200th
        // jumps back to 0.
        track.SetNormalisedPosition({float(++frame % 200) / 200, 0});
        Frame::Step();
        Draw();
    }
    ResetEngine();
}
BENCHMARK(PassPageScrolls)->Unit(benchmark::kMillisecond);

} // namespace

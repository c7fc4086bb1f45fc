#include "Bench.h"
#include "engine/core/Service.h"
#include "engine/layout/Canvas.h"
#include "levelflow/offers/Ym_Popup_Offer.h"
#include "levelflow/results/Ym_Popup_Win.h"
#include "levelflow/start/Ym_Popup_Level.h"
#include "userdata/map/MapDataManager.h"

namespace {

void StartInSecondKitchen() {
    StartGame();
    Finish(MapDataManager::Instance().JumpToLevle(MapPlace{1, 2, 25, 0}, {.updateCurrentWorldInfo = true}));
}

void ShowStart() { Ym_Popup_Level::Show(*MapDataManager::Instance().GetLevelCfg(1, 1, 13)).Forget(); }
void ShowWin() { Ym_Popup_Win::Show({.basicCoins = 900, .comboCoins = 120, .stars = 3, .awards = {{.count = 5}}}).Forget(); }
void ShowOffer() { Ym_Popup_Offer::Show(Ym_Popup_Offer::Cause::Burnt, {}).Forget(); }

void Open(void (*show)()) {
    show();
    while (!YmUIDialogManager::IsAnyDialogShow()) Frame::Step();
    Frame::Step();
}

// All frames from the call until it is seen.
void OpenLevelPopup(benchmark::State& state, void (*show)()) {
    StartInSecondKitchen();
    for (auto _ : state) {
        Open(show);
        state.PauseTiming();
        YmUIDialogManager::OnCloseAllDialog();
        Frame::Step();
        state.ResumeTiming();
    }
    ResetEngine();
}
BENCHMARK_CAPTURE(OpenLevelPopup, start, ShowStart)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(OpenLevelPopup, win, ShowWin)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(OpenLevelPopup, offer, ShowOffer)->Unit(benchmark::kMillisecond);

void LevelPopupFrame(benchmark::State& state) {
    StartInSecondKitchen();
    Open(ShowStart);
    for (auto _ : state) Frame::Step();
    ResetEngine();
}
BENCHMARK(LevelPopupFrame)->Unit(benchmark::kMillisecond);

// The cake runs on this Monday; a second tag is the sample's.
void RunTwoEvents() {
    StartInSecondKitchen();
    PopupManager::Instance().AddRow({.id = 1, .resourceName = "Sample", .ps1 = 1, .pn = "Act_Sample/fight/Prefab/ActDrop"});
}

void OpenTwoTags(benchmark::State& state) {
    RunTwoEvents();
    Node& column = *Node::New("column");
    column.Add<Canvas>();
    for (auto _ : state) {
        Service<LevelActivities>::Get()->ShowTags(column, Ym_ActFightDropEntryType::PopLevel, {.params = {.isBlueLevel = true}});
        for (int frames = 0; column.ChildCount() < 2 || !column.Child(1)->ActiveSelf(); Frame::Step())
            if (++frames == 600) return state.SkipWithError("they didn't come");
        Frame::Step();
    }
    ResetEngine();
}
BENCHMARK(OpenTwoTags)->Unit(benchmark::kMillisecond);

void AskWhatIsAtStake(benchmark::State& state) {
    RunTwoEvents();
    for (auto _ : state) benchmark::DoNotOptimize(Service<LevelActivities>::Get()->ConfirmChecks({.params = {.isBlueLevel = true}}));
    ResetEngine();
}
BENCHMARK(AskWhatIsAtStake)->Unit(benchmark::kMillisecond);

} // namespace

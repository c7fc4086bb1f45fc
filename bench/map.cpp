// Maple Bay with all its levels on the road.
#include "activities/season/scene/SeasonActivityMapScene.h"
#include "activities/season/SeasonActivityDataManager.h"
#include "Bay.h"
#include "economy/calendar/PopupManager.h"
#include "level/control/Ym_FightManager.h"
#include "levelflow/PopupLevelFlow.h"
#include "map/world/GameMapScene.h"
#include "ui/dialogs/YmUIDialogManager.h"

namespace {

void map_drag(benchmark::State& state) {
    Bay bay;
    Drag(state);
}
// A thousand frames turn the finger's angle by 50 radians, about eight full swings over the map.
BENCHMARK(map_drag)->Unit(benchmark::kMicrosecond)->Iterations(1000);

void sea_drag(benchmark::State& state) { // the widest scene of an event
    Bay bay;
    SceneLoader::Instance().Enter(LevelType::Yacht);
    Frame::For(10);
    YmUIDialogManager::OnCloseAllDialog();
    // A map that is still there means that the sea was not entered. After this error the loop in
    // Drag runs no iteration, so the map's time can't pass for the sea's.
    if (GameMapScene::Instance()) state.SkipWithError("the sea didn't come");
    Drag(state);
}
BENCHMARK(sea_drag)->Unit(benchmark::kMicrosecond)->Iterations(1000);

// Opens the season's scene with its decorations recorded; it needs a Bay that is already open. The
// clock moves on as part of this, so the day is no longer the one the Bay began with.
SeasonActivityMapScene& FurnishedBeachBar() {
    // The row may not run yet, so whole days are passed, with the rounds turned after each, until
    // it is available.
    PopupDataConfig& row = *PopupManager::Instance().GetPopupDataConfigByResourceName("Season_BlueOcean");
    while (!row.IsAvailable()) Time::Pass(Stamps::Day), PopupManager::Instance().TurnRounds();
    SeasonActivityDataManager::Instance().Begin(row);
    // Recorded before the scene is entered, so that it opens with the decorations in place.
    for (const DecorationConfig& fix : DecorationManager::DecorationConfigs())
        DecorationManager::Instance().UpdateDecorationRecord(fix.activityName, fix.decorateTypeID, fix.id);
    SceneLoader::Instance().Enter(LevelType::Season);
    Frame::For(10);
    YmUIDialogManager::OnCloseAllDialog();
    return *Scene::Find<SeasonActivityMapScene>();
}

void season_drag(benchmark::State& state) {
    Bay bay;
    FurnishedBeachBar();
    Drag(state);
}
BENCHMARK(season_drag)->Unit(benchmark::kMicrosecond)->Iterations(1000);

void season_photo(benchmark::State& state) { // under 0.5 s
    Bay bay;
    SeasonActivityMapScene& scene = FurnishedBeachBar();
    for (auto _ : state)
        if (!scene.GenerateSceneSnaoShot()) state.SkipWithError("no photo");
}
BENCHMARK(season_photo)->Unit(benchmark::kMillisecond)->Iterations(3);

void map_build(benchmark::State& state) { // once loaded: under 100 ms
    Bay bay;
    // Opening the Bay has loaded this template, so it is only looked up here. The reference keeps
    // it while the scene is cleared again and again.
    Ref<Template> scene = Assets::Loaded<Template>("Assets/Kitchen/GameMap/base/Prefabs/SceneMain.prefab");
    for (auto _ : state) {
        // Clearing the scene built before is part of the measured time.
        Scene::Clear();
        Finish(scene->Instantiate()->FindIn<GameMapScene>()->InitMapScene(1));
        Frame::Step();
    }
}
BENCHMARK(map_build)->Unit(benchmark::kMillisecond)->Iterations(20);

void map_refresh(benchmark::State& state) { // under 5 ms
    Bay bay;
    for (auto _ : state) GameMapScene::Instance()->RefresMapScene(true);
}
BENCHMARK(map_refresh)->Unit(benchmark::kMillisecond)->Iterations(100);

void map_trips(benchmark::State& state) { // into a level and back: nodes and memory stay where they were
    Bay bay;
    // Called only so that the instance exists before the first trip.
    PopupLevelFlow::Instance();
    // One trip, which checks both directions: the map must be gone while the level runs and must
    // be back after the fight is quit.
    auto trip = [&] {
        Finish(Ym_FightManager::Instance().StartFight({.id = {1, 1, 3, 1}}));
        Frame::For(2);
        if (GameMapScene::Instance()) state.SkipWithError("the level didn't start");
        Ym_FightManager::Instance().OnQuitFight(Ym_FightResultState::Pause);
        Frame::For(6);
        if (!GameMapScene::Instance()) state.SkipWithError("the map didn't come back");
    };
    // Two trips before the first reading, because whatever is loaded or cached on the first visit
    // would look like growth.
    trip(), trip();
    const double nodes = Scene::NodeCount(), megabytes = Megabytes();
    for (auto _ : state) trip();
    // The total over all trips, not an average: one node left behind on each of the 50 trips shows
    // as 50.
    state.counters["more nodes"] = Scene::NodeCount() - nodes;
    state.counters["more MB"] = Megabytes() - megabytes;
    state.counters["MB"] = Megabytes();
}
BENCHMARK(map_trips)->Unit(benchmark::kMillisecond)->Iterations(50);

} // namespace

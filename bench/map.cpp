// Maple Bay with all its levels on the road.
#include "activities/season/scene/SeasonActivityMapScene.h"
#include "activities/season/SeasonActivityDataManager.h"
#include "app/scenes/SceneLoader.h"
#include "economy/bar/CurrencyBar.h"
#include "economy/popups/PopupManager.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Screen.h"
#include "engine/files/Files.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "level/control/Ym_FightManager.h"
#include "levelflow/PopupLevelFlow.h"
#include "map/world/GameMapScene.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "userdata/map/MapDataManager.h"
#include "userdata/saves/YmSaveManager.h"
#include "userdata/start/BootMoment.h"

#include <benchmark/benchmark.h>
#include <fstream>

namespace {

template <class T>
void Finish(Task<T> task) {
    while (!task.Done()) Frame::Step();
}

struct Bay {
    Bay() {
        ResetEngine();
        Files::UseEmptyDataFolder();
        Time::UseSteps();
        Screen::SetSize({1920, 1080});
        YmSaveManager::StartGameServices();
        Finish(BootMoment::PassAll());
        Finish(CurrencyBar::Load());
        MapDataManager& data = MapDataManager::Instance();
        Finish(data.GetMapWorldInfo(1));
        const MapLevel& last = *data.GetWorld(1)->GetStages().back()->LevelConfigs.back();
        Finish(data.JumpToLevle(MapPlace{1, last.kitchen, last.kitchen_level}, {.preLevelAllThreeStar = true}));
        Open();
    }
    ~Bay() { ResetEngine(); }

    static void Open() {
        SceneLoader::Instance().LoadingMainScene();
        Frame::For(3);
    }
};

void Draw() {
    DrawList& list = DrawList::Shared();
    list.Collect();
    list.Begin(Screen::Size());
    list.DrawCameras();
}

double Megabytes() {
    double pages = 0;
    std::ifstream("/proc/self/statm") >> pages >> pages;
    return pages / 256;
}

void Drag(benchmark::State& state) { // a frame, all but the rasterising: under 2 ms
    Input::SendTouch(0, Touch::Phase::Began, {960, 540});
    float turn = 0;
    for (auto _ : state) {
        Input::SendTouch(0, Touch::Phase::Moved, {960 + 900 * std::sin(turn += 0.05f), 540});
        Frame::Step();
        Draw();
    }
    state.counters["calls"] = DrawList::Shared().Result().Count();
    state.counters["nodes"] = Scene::NodeCount();
}

void map_drag(benchmark::State& state) {
    Bay bay;
    Drag(state);
}
BENCHMARK(map_drag)->Unit(benchmark::kMicrosecond)->Iterations(1000);

void sea_drag(benchmark::State& state) { // the widest scene of an event
    Bay bay;
    SceneLoader::Instance().Enter(LevelType::Yacht);
    Frame::For(10);
    YmUIDialogManager::OnCloseAllDialog();
    if (GameMapScene::Instance()) state.SkipWithError("the sea didn't come");
    Drag(state);
}
BENCHMARK(sea_drag)->Unit(benchmark::kMicrosecond)->Iterations(1000);

SeasonActivityMapScene& FurnishedBeachBar() {
    PopupDataConfig& row = *PopupManager::Instance().GetPopupDataConfigByResourceName("Season_BlueOcean");
    while (!row.IsAvailable()) Time::Pass(Stamps::Day);
    SeasonActivityDataManager::Instance().Begin(row);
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
    Ref<Template> scene = Assets::Loaded<Template>("Assets/Kitchen/GameMap/base/Prefabs/SceneMain.prefab");
    for (auto _ : state) {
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
    PopupLevelFlow::Instance();
    auto trip = [&] {
        Finish(Ym_FightManager::Instance().StartFight({.id = {1, 1, 3, 1}}));
        Frame::For(2);
        if (GameMapScene::Instance()) state.SkipWithError("the level didn't start");
        Ym_FightManager::Instance().OnQuitFight(Ym_FightResultState::Pause);
        Frame::For(6);
        if (!GameMapScene::Instance()) state.SkipWithError("the map didn't come back");
    };
    trip(), trip();
    const double nodes = Scene::NodeCount(), megabytes = Megabytes();
    for (auto _ : state) trip();
    state.counters["more nodes"] = Scene::NodeCount() - nodes;
    state.counters["more MB"] = Megabytes() - megabytes;
    state.counters["MB"] = Megabytes();
}
BENCHMARK(map_trips)->Unit(benchmark::kMillisecond)->Iterations(50);

} // namespace

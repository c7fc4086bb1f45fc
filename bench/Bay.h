/*
 * Boots the game as far as an open map and gives the map benchmarks a scripted finger to drag it
 * with. Constructing a Bay runs the whole start in order, from a clean engine with an empty data
 * folder to the main scene, and its destructor resets the engine for whatever runs next. Drag
 * expects such a scene to be open already and times whole frames in it.
 */
#pragma once
#include "app/scenes/SceneLoader.h"
#include "Bench.h"
#include "economy/bar/CurrencyBar.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "userdata/map/MapDataManager.h"

#include <fstream>

// A game on the map, with all of Maple Bay open.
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
        // The world's info has to be there before its last stage and level are looked up below.
        Finish(data.GetMapWorldInfo(1));
        const MapLevel& last = *data.GetWorld(1)->GetStages().back()->LevelConfigs.back();
        Finish(data.JumpToLevle(MapPlace{1, last.kitchen, last.kitchen_level}, {.preLevelAllThreeStar = true}));
        Open();
    }
    ~Bay() { ResetEngine(); }

    static void Open() {
        SceneLoader::Instance().LoadingMainScene().Forget();
        Frame::For(3);
    }
};

// The second number in statm is the resident size in pages, so the first is read and overwritten.
// Dividing by 256 fits pages of 4 kB: 25,600 pages are 100 MB.
inline double Megabytes() {
    double pages = 0;
    std::ifstream("/proc/self/statm") >> pages >> pages;
    return pages / 256;
}

inline void Drag(benchmark::State& state) { // a frame, all but the rasterising: under 2 ms
    Input::SendTouch(0, Touch::Phase::Began, {960, 540});
    float turn = 0;
    for (auto _ : state) {
        // The finger swings between x = 60 and x = 1860, so it stays on the 1920 wide screen. A
        // full swing takes about 126 frames.
        Input::SendTouch(0, Touch::Phase::Moved, {960 + 900 * std::sin(turn += 0.05f), 540});
        Frame::Step();
        Draw();
    }
    state.counters["calls"] = DrawList::Shared().Result().Count();
    state.counters["nodes"] = Scene::NodeCount();
}

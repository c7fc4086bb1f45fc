#pragma once
#include "app/scenes/SceneLoader.h"
#include "economy/bar/CurrencyBar.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Screen.h"
#include "engine/files/Files.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "userdata/map/MapDataManager.h"
#include "userdata/saves/YmSaveManager.h"
#include "userdata/start/BootMoment.h"

#include <benchmark/benchmark.h>
#include <fstream>

template <class T>
void Finish(Task<T> task) {
    while (!task.Done()) Frame::Step();
}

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

inline void Draw() {
    DrawList& list = DrawList::Shared();
    list.Collect();
    list.Begin(Screen::Size());
    list.DrawCameras();
}

inline double Megabytes() {
    double pages = 0;
    std::ifstream("/proc/self/statm") >> pages >> pages;
    return pages / 256;
}

inline void Drag(benchmark::State& state) { // a frame, all but the rasterising: under 2 ms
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

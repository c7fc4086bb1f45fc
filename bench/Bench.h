#pragma once
#include "economy/calendar/PopupEntry.h"
#include "economy/calendar/PopupManager.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Screen.h"
#include "engine/files/Files.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Task.h"
#include "engine/frame/Time.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "userdata/saves/YmSaveManager.h"
#include "userdata/start/BootMoment.h"

#include <benchmark/benchmark.h>

template <class T>
void Finish(Task<T> task) {
    while (!task.Done()) Frame::Step();
}

// All of a frame's drawing but the rasterising.
inline void Draw() {
    DrawList& list = DrawList::Shared();
    list.Collect();
    list.Begin(Screen::Size());
    list.DrawCameras();
}

// A new player's game without a scene, on the day of the tests or another of that May. The server has told its time.
inline void StartGame(int day = 4) {
    ResetEngine();
    Time::UseFixedStart();
    Time::SetClock(DateTime(2026, 5, day, 10, 0, 0));
    Files::UseEmptyDataFolder();
    YmSaveManager::StartGameServices();
    Finish(BootMoment::PassAll());
    Frame::For(1);
}

// The row asks for no level any more, and its round has begun.
inline PopupDataConfig& OpenToNewPlayers(std::string_view name) {
    PopupColumns columns = PopupManager::Instance().GetPopupDataConfigByResourceName(name)->Clone();
    columns.availableLevel.clear();
    PopupDataConfig& row = PopupManager::Instance().AddRow(columns);
    PopupManager::Instance().TurnRounds();
    return row;
}

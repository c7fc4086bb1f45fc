#include "activities/goldenticket/pages/GoldenTicketPage.h"
#include "economy/popups/PopupManager.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Screen.h"
#include "engine/files/Files.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/scene/Scene.h"
#include "userdata/player/GUserData.h"
#include "userdata/saves/YmSaveManager.h"
#include "userdata/start/BootMoment.h"

#include <benchmark/benchmark.h>

namespace {

// The page is open at tier 20, and has caught up.
void OpenPage() {
    ResetEngine();
    Time::UseFixedStart();
    Files::UseEmptyDataFolder();
    YmSaveManager::StartGameServices();
    for (auto boot = BootMoment::PassAll(); !boot.Done();) Frame::Step();
    Frame::For(1);
    auto& pass = GoldenTicketManager::Instance();
    PopupColumns columns = pass.Row()->Clone();
    columns.availableLevel.clear();
    PopupManager::Instance().AddRow(columns);
    GUserData::Instance().GetDataBase()->WriteBool(GoldenTicketManager::GuideKey, false);
    pass.IncreaseScore(pass.GetTotalScoreByLevel(20), false);
    GoldenTicketPage::Show().Forget();
    Frame::For(30);
}

// With its 72 cards and the frame that lays them out; its template is loaded.
void PassPageOpens(benchmark::State& state) {
    OpenPage();
    for (auto _ : state) {
        Scene::Find<GoldenTicketPage>()->Close();
        GoldenTicketPage::Show().Forget();
        Frame::Steps(2);
    }
    ResetEngine();
}
BENCHMARK(PassPageOpens)->Unit(benchmark::kMillisecond);

void PassPageScrolls(benchmark::State& state) {
    OpenPage();
    ScrollView& track = *Scene::Find<ScrollView>();
    int frame = 0;
    for (auto _ : state) {
        track.SetNormalisedPosition({float(++frame % 200) / 200, 0});
        Frame::Step();
        DrawList& list = DrawList::Shared();
        list.Collect();
        list.Begin(Screen::Size());
        list.DrawCameras();
    }
    ResetEngine();
}
BENCHMARK(PassPageScrolls)->Unit(benchmark::kMillisecond);

} // namespace

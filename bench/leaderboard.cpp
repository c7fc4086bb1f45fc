#include "activities/leaderboard/board/YmLocRank.h"
#include "activities/leaderboard/CompetitionEntry.h"
#include "economy/popups/PopupManager.h"
#include "engine/files/Files.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "platform/clock/YmTimeSystem.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "userdata/player/GUserData.h"
#include "userdata/saves/YmSaveManager.h"
#include "userdata/start/BootMoment.h"

#include <benchmark/benchmark.h>

namespace {

// A board of fifty runs for a new player.
CompetitionManager& StartBoard() {
    ResetEngine();
    Time::UseFixedStart();
    Files::UseEmptyDataFolder();
    YmSaveManager::StartGameServices();
    for (auto boot = BootMoment::PassAll(); !boot.Done();) Frame::Step();
    Frame::For(1); // the server tells its time
    PopupColumns columns = PopupManager::Instance().GetPopupDataConfigByResourceName("CookingCompetition")->Clone();
    columns.availableLevel.clear();
    PopupDataConfig& row = PopupManager::Instance().AddRow(columns);
    row.Entry().AddScore(row, 100);
    return row.Entry().As<CompetitionEntry>()->Manager();
}

void BoardStarts(benchmark::State& state) {
    CompetitionManager& manager = StartBoard();
    for (auto _ : state) manager.StartLocalRank();
    ResetEngine();
}
BENCHMARK(BoardStarts)->Unit(benchmark::kMillisecond);

// Each time so much later that most rivals have moved.
void BoardRecomputed(benchmark::State& state) {
    CompetitionManager& manager = StartBoard();
    const DateTime start = YmTimeSystem::GetCurrentDateTime();
    for (auto _ : state) {
        state.PauseTiming();
        manager.StartLocalRank();
        state.ResumeTiming();
        benchmark::DoNotOptimize(YmLocRank::Instance().GetRank(manager.RankId(), start + TimeSpan::Seconds(20 * Stamps::Hour)));
    }
    ResetEngine();
}
BENCHMARK(BoardRecomputed)->Unit(benchmark::kMillisecond)->Iterations(100);

void BoardAsked(benchmark::State& state) {
    const int board = StartBoard().RankId();
    const DateTime now = YmTimeSystem::GetCurrentDateTime();
    for (auto _ : state) benchmark::DoNotOptimize(YmLocRank::Instance().GetRank(board, now));
    ResetEngine();
}
BENCHMARK(BoardAsked)->Unit(benchmark::kMicrosecond);

// With the frame that lays it out; its template is loaded.
void BoardPageOpens(benchmark::State& state) {
    CompetitionManager& manager = StartBoard();
    GUserData::Instance().GetDataBase()->WriteBool(manager.GuideKey(), false);
    PopupDataConfig& row = *manager.Row();
    row.Entry().Open(row, false).Forget();
    Frame::For(1);
    for (auto _ : state) {
        YmUIDialogManager::OnCloseAllDialog();
        row.Entry().Open(row, false).Forget();
        Frame::Steps(2);
    }
    ResetEngine();
}
BENCHMARK(BoardPageOpens)->Unit(benchmark::kMillisecond);

} // namespace

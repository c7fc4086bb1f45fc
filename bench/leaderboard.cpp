/*
 * Times the local competition board: starting it, computing it for a much later time, and asking
 * it again for the same moment. StartBoard gives all three a new player who has scored 100 points
 * in a competition without a level condition.
 */
#include "activities/leaderboard/board/YmLocRank.h"
#include "activities/leaderboard/CompetitionEntry.h"
#include "Bench.h"
#include "platform/clock/YmTimeSystem.h"

namespace {

// A board of fifty runs for a new player.
CompetitionManager& StartBoard() {
    StartGame();
    PopupDataConfig& row = OpenToNewPlayers("CookingCompetition");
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
        // A fresh board for each iteration, untimed. Otherwise the second iteration would ask for
        // a time that the board has reached already.
        manager.StartLocalRank();
        state.ResumeTiming();
        // Twenty hours after the start, counted in seconds.
        benchmark::DoNotOptimize(YmLocRank::Instance().GetRank(manager.GetCurrentRankId(), start + TimeSpan::Seconds(20 * Stamps::Hour)));
    }
    ResetEngine();
}
// The library chooses a count by the timed part alone, so the untimed restarts could make the run
// very long; a fixed count limits them.
BENCHMARK(BoardRecomputed)->Unit(benchmark::kMillisecond)->Iterations(100);

void BoardAsked(benchmark::State& state) {
    const int board = StartBoard().GetCurrentRankId();
    const DateTime now = YmTimeSystem::GetCurrentDateTime();
    // The time stays the same, so no rival has moved between two questions. This is the
    // counterpart to BoardRecomputed.
    for (auto _ : state) benchmark::DoNotOptimize(YmLocRank::Instance().GetRank(board, now));
    ResetEngine();
}
BENCHMARK(BoardAsked)->Unit(benchmark::kMicrosecond);

} // namespace

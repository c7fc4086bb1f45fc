/*
 * Times a single count towards a daily task, with the target raised to the largest int so that the
 * task isn't completed halfway and all iterations do the same work.
 */
#include "activities/dailytask/DailyTaskDataManager.h"
#include "Bench.h"

namespace {

// Every change of a balance does this.
void DailyTaskCounted(benchmark::State& state) {
    StartGame();
    OpenToNewPlayers("DailyTask");
    auto& tasks = DailyTaskDataManager::Instance();
    DailyTaskConfig endless = *tasks.GetTaskRecordAtIndex(0)->ReferenceDailyTaskConfig;
    endless.taget = std::numeric_limits<int>::max();
    // The list holds a pointer to the local copy, which lives until after the reset below.
    tasks.SetTasks({&endless});
    for (auto _ : state) tasks.IncreaseNumberOfTaskCompletions(int(endless.TaskType_enum), 1);
    ResetEngine();
}
BENCHMARK(DailyTaskCounted)->Unit(benchmark::kMicrosecond);

} // namespace

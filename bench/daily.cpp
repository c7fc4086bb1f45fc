#include "activities/dailytask/DailyTaskDataManager.h"
#include "Bench.h"

namespace {

// Every change of a balance does this.
void DailyTaskCounted(benchmark::State& state) {
    StartGame();
    OpenToNewPlayers("DailyTask");
    auto& tasks = DailyTaskDataManager::Instance();
    const int type = int(tasks.GetTaskRecordAtIndex(0)->ReferenceDailyTaskConfig->TaskType_enum);
    for (auto _ : state) {
        tasks.RecordData().Records[0].NumberOfCompletions = 0;
        tasks.IncreaseNumberOfTaskCompletions(type, 1);
    }
    ResetEngine();
}
BENCHMARK(DailyTaskCounted)->Unit(benchmark::kMicrosecond);

} // namespace

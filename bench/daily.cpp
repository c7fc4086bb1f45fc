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

void DailyPageOpens(benchmark::State& state, const char* name) {
    StartGame();
    TimeOpening(state, OpenToNewPlayers(name));
    ResetEngine();
}
BENCHMARK_CAPTURE(DailyPageOpens, gift, "DailyBonus")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(DailyPageOpens, tasks, "DailyTask")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(DailyPageOpens, freshStart, "DailyPass")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(DailyPageOpens, risingChef, "NoviceAward")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(DailyPageOpens, wheel, "LuckyWheel")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(DailyPageOpens, mixer, "DrinkMixer")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(DailyPageOpens, candy, "CDF")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(DailyPageOpens, trail, "EndlessParty")->Unit(benchmark::kMillisecond);

} // namespace

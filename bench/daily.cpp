#include "activities/dailytask/DailyTaskDataManager.h"
#include "economy/popups/PopupEntry.h"
#include "economy/popups/PopupManager.h"
#include "engine/files/Files.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "userdata/saves/YmSaveManager.h"
#include "userdata/start/BootMoment.h"

#include <benchmark/benchmark.h>

namespace {

// The row runs for a new player.
PopupDataConfig& StartWith(std::string_view name) {
    ResetEngine();
    Time::UseFixedStart();
    Files::UseEmptyDataFolder();
    YmSaveManager::StartGameServices();
    for (auto boot = BootMoment::PassAll(); !boot.Done();) Frame::Step();
    PopupColumns columns = PopupManager::Instance().GetPopupDataConfigByResourceName(name)->Clone();
    columns.availableLevel.clear();
    return PopupManager::Instance().AddRow(columns);
}

// Every change of a balance does this.
void DailyTaskCounted(benchmark::State& state) {
    StartWith("DailyTask");
    auto& tasks = DailyTaskDataManager::Instance();
    const int type = int(tasks.GetTaskRecordAtIndex(0)->ReferenceDailyTaskConfig->TaskType_enum);
    for (auto _ : state) {
        tasks.RecordData().Records[0].NumberOfCompletions = 0;
        tasks.IncreaseNumberOfTaskCompletions(type, 1);
    }
    ResetEngine();
}
BENCHMARK(DailyTaskCounted)->Unit(benchmark::kMicrosecond);

// With the frame that lays it out; its template is loaded.
void DailyPageOpens(benchmark::State& state, const char* name) {
    PopupDataConfig& row = StartWith(name);
    row.Entry().Open(row, false).Forget();
    Frame::For(1);
    for (auto _ : state) {
        YmUIDialogManager::OnCloseAllDialog();
        row.Entry().Open(row, false).Forget();
        Frame::Steps(2);
    }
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

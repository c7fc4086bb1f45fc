#include "activities/dailytask/DailyTaskDataManager.h"

#include "activities/frame/ActivityReport.h"
#include "config/game/TableRows.h"
#include "economy/booking/Booking.h"
#include "economy/calendar/PopupManager.h"
#include "economy/rewards/RewardReport.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "platform/clock/YmTimeSystem.h"
#include "userdata/map/MapDataManager.h"
#include "userdata/saves/AllOrNothing.h"

#include <fmt/ranges.h>

using Manager = DailyTaskDataManager;
using Item = DailyTaskRecordItem;

namespace {

constexpr std::string_view DrawnAtKey = "任务生成的时间", ListKey = "每日任务记录列表";
constexpr std::string_view ClaimsKey = "KEY_DAILY_TASK_COMPLET_COUNT", SlotClaimsPrefix = "KEY_DAILY_TASK_COMPLETE_COUNT_PREFIX";
constexpr std::string_view ScoreKey = "KEY_DAILY_TASK_USER_CURRENT_SCORE", ProgressKey = "Key_DailyTask_Last_Progress";
constexpr std::string_view OpenedAtKey = "KeyLastShowDailyTaskTipsTimestamp";

// What is saved of a task, behind its id and "_".
constexpr std::string_view SlotKey = "任务在当天任务中的索引", CountKey = "任务的完成次数";
constexpr std::pair<std::string_view, bool Item::*> Flags[] = {
    {"奖励是否已经领取", &Item::RewardObtained}, {"任务是否已经查看", &Item::TaskViewed}, {"任务是否已经提示过", &Item::TaskHinted}};

constexpr float BarLead = 6; // percent that the first box has more than the others

std::string Key(int task, std::string_view value) { return fmt::format("{}_{}", task, value); }
std::string SlotClaimsKey(int index) { return fmt::format("{}{}", SlotClaimsPrefix, index); }

Manager::Rows DailyTaskConfigs(bool boxes) {
    auto fits = [boxes](const DailyTaskConfig& row) { return (row.TaskType_enum == Manager::TaskType::阶段奖励) == boxes; };
    return TableRowsWhere<DailyTaskConfig>("DailyTaskConfig", fits);
}

// Who has all keys goes on in Endless Party: there no level is new, pays coins or is about likes, and nothing needs an upgrade.
bool CanBeDone(const DailyTaskConfig& task) {
    using enum Manager::TaskType;
    constexpr Manager::TaskType mapOnly[] = {获得钥匙数量, 首次挑战胜利关卡数, 获得点赞数量, 赚取金币数量, 在厨房进行升级次数};
    return !std::ranges::count(mapOnly, task.TaskType_enum) || !MapDataManager::Instance().IsAllWorldComplete();
}

Manager::Rows ShuffledTasks(const std::vector<int>& without = {}) {
    Manager::Rows rows = DailyTaskConfigs(false);
    std::erase_if(rows, [&](auto* row) { return std::ranges::count(without, row->id) || !CanBeDone(*row); });
    Random::Shared().Shuffle(rows);
    return rows;
}

Item NewTask(int index, const DailyTaskConfig& row, bool hinted) {
    return {.Index = index, .TaskId = row.id, .ReferenceDailyTaskConfig = &row, .TaskHinted = hinted};
}

template <class Test>
const Item* First(const DailyTaskRecord& record, Test test) {
    auto found = std::ranges::find_if(record.Records, test);
    return found == record.Records.end() ? nullptr : &*found;
}

} // namespace

PopupDataConfig* Manager::Row() { return PopupManager::Instance().GetPopupDataConfigByResourceName("DailyTask"); }
Reward Manager::RewardOf(const DailyTaskConfig& row) { return {.diamonds = row.diamond, .coins = row.coin, .items = row.PropsDictionary}; }

void Manager::Report(const char* action, int stage) { ReportActivity("daily_task", action, std::to_string(stage)); }

// ---------------------------------------------------------------- the file

const DailyTaskRecord& Manager::RecordData() const {
    if (!m_Record) ParseData();
    return *m_Record;
}

void Manager::ParseData() const {
    const YmKVDataBase& save = Stored();
    DailyTaskRecord record{save.ReadLong(DrawnAtKey)};
    const std::string list = save.ReadString(ListKey);
    const Rows rows = DailyTaskConfigs(false);
    const auto ids = ReadNames(list);
    for (const std::string& id : ids) {
        auto row = std::ranges::find(rows, ReadNumber(id).value_or(0), &DailyTaskConfig::id);
        if (row == rows.end() || std::ranges::count(record.CurrentTaskIds(), (*row)->id)) break;
        Item& task = record.Records.emplace_back(NewTask(int(record.Records.size()), **row, false));
        task.NumberOfCompletions = std::clamp(save.ReadInt(Key(task.TaskId, CountKey)), 0, (*row)->taget);
        for (auto [name, flag] : Flags) task.*flag = save.ReadBool(Key(task.TaskId, name));
    }
    if (!list.empty() && (ids.size() != TaskNumPerDay || record.Records.size() != TaskNumPerDay)) {
        Log::Warning("the saved tasks \"{}\" make no sense: new ones are drawn", list);
        record.Records.clear();
    }
    m_Record = std::move(record);
}

void Manager::SaveData() {
    AllOrNothing::Write([&] {
        YmKVDataBase& save = *GetDataBase();
        const auto ids = m_Record->CurrentTaskIds();
        for (auto* row : DailyTaskConfigs(false))
            if (!std::ranges::count(ids, row->id)) save.DeleteAll(Key(row->id, ""));
        save.WriteLong(DrawnAtKey, m_Record->GeneratedTime);
        save.WriteString(ListKey, fmt::format("{}", fmt::join(ids, ",")));
        for (const Item& task : m_Record->Records) {
            save.WriteInt(Key(task.TaskId, SlotKey), task.Index);
            save.WriteInt(Key(task.TaskId, CountKey), task.NumberOfCompletions);
            for (auto [name, flag] : Flags) save.WriteBool(Key(task.TaskId, name), task.*flag);
        }
        AllOrNothing::Afterwards([this] { OnSaved.Call(); });
    });
}

// ---------------------------------------------------------------- a new day

bool Manager::NeedReGenerateDailyTasks() const {
    if (RecordData().Records.empty()) return !DailyTaskConfigs(false).empty();
    return YmTimeSystem::IsSettled() && !YmTimeSystem::WasToday(m_Record->GeneratedTime) && !ExistNotObtainedPhaseAward() &&
           !GetNotObtainedAward();
}

void Manager::GenerateDailyTasks() { SetTasks(ShuffledTasks()); }
void Manager::CheckNewDay() {
    if (!NeedReGenerateDailyTasks()) return;
    GenerateDailyTasks();
    Tell(0, false); // an open dialog shows them all
}

void Manager::SetTasks(const Rows& tasks) {
    AllOrNothing::Write([&] {
        GetDataBase()->Delete(ClaimsKey);
        GetDataBase()->DeleteAll(SlotClaimsPrefix);
        m_Record = DailyTaskRecord{YmTimeSystem::GetTimeStamp()};
        for (int index = 0; index < std::min(TaskNumPerDay, int(tasks.size())); ++index)
            m_Record->Records.push_back(NewTask(index, *tasks[size_t(index)], true));
        SaveData();
    });
}

// ---------------------------------------------------------------- the day's tasks

const Item* Manager::GetTaskRecordAtIndex(int index) const {
    return First(RecordData(), [&](const Item& task) { return task.Index == index; });
}
Item* Manager::At(int index) { return const_cast<Item*>(GetTaskRecordAtIndex(index)); }

const Item* Manager::GetNotObtainedAward() const { return First(RecordData(), &Item::IsOwed); }
const Item* Manager::GetTaskNotaHinted() const { return First(RecordData(), std::not_fn(&Item::TaskHinted)); }
bool Manager::ExistNotViewedTask() const { return First(RecordData(), std::not_fn(&Item::TaskViewed)); }
int Manager::GetCurrentTaskCompleteCount() const { return Stored().ReadInt(ClaimsKey); }
int Manager::GetCompleteCountAtIndex(int index) const { return Stored().ReadInt(SlotClaimsKey(index)); }
void Manager::IncreaseCurrentTaskCompleteCount(int count) { GetDataBase()->WriteInt(ClaimsKey, GetCurrentTaskCompleteCount() + count); }
void Manager::UpdateCompleteCountAtIndex(int index, int count) { GetDataBase()->WriteInt(SlotClaimsKey(index), count); }

void Manager::SetTaskRewadObtainedAtIndex(int index) {
    SetFlag(index, &Item::RewardObtained);
    Tell(index, false);
}

void Manager::SetFlag(int index, bool Item::* flag) {
    if (Item* task = At(index); task && !std::exchange(task->*flag, true)) SaveData();
}

void Manager::Tell(int index, bool isRefresh) {
    AllOrNothing::Afterwards([=, this] { Delegate.Call(index, isRefresh); });
}

// Every change of a balance comes here, so it writes one value.
void Manager::IncreaseNumberOfTaskCompletions(int taskType, int increaseNumber) {
    PopupDataConfig* row = Row();
    if (increaseNumber < 1 || !row || !row->IsAvailable() || IsWeekOver()) return;
    const Item* fitting = First(RecordData(), [&](const Item& task) {
        return task.ReferenceDailyTaskConfig->TaskType_enum == TaskType(taskType) && !task.IsTaskCompleted();
    });
    if (!fitting) return;
    Item* task = At(fitting->Index);
    task->NumberOfCompletions += std::min(increaseNumber, task->ReferenceDailyTaskConfig->taget - task->NumberOfCompletions);
    GetDataBase()->WriteInt(Key(task->TaskId, CountKey), task->NumberOfCompletions);
    Tell(task->Index, false);
    AllOrNothing::Afterwards([this] { OnSaved.Call(); });
}

std::optional<Receipt> Manager::ClaimTask(int index) {
    const Item* task = At(index);
    if (!task || !task->IsOwed()) return std::nullopt;
    const DailyTaskConfig& row = *task->ReferenceDailyTaskConfig;
    const int boxesBefore = GetAvailablePhaseAwardCount();
    auto receipt = Booking::Give("daily task", RewardOf(row), [&] {
        SetTaskRewadObtainedAtIndex(index);
        IncreaseCurrentTaskCompleteCount(1);
        UpdateCompleteCountAtIndex(index, GetCompleteCountAtIndex(index) + 1);
        IncreaseUserScore(row.score);
        if (NeedReGenerateDailyTasks()) GenerateDailyTasks(); // the new day has waited for it
        else RefreshTaskAtIndex(index, false);
    });
    if (!receipt) return std::nullopt;
    ReportReward(Enum_ZraProConfig_ResSourceGet::每日任务获得, receipt->given);
    Report("get_resource", boxesBefore);
    return receipt;
}

void Manager::RefreshTaskAtIndex(int index, bool taskHinted) {
    Item* task = At(index);
    if (!task || GetCompleteCountAtIndex(index) >= MaxTaskPerSlot) return;
    Rows others = ShuffledTasks(m_Record->CurrentTaskIds());
    if (others.empty()) return;
    *task = NewTask(index, *others.front(), taskHinted);
    SaveData();
    Tell(index, true);
}

// ---------------------------------------------------------------- the week

int Manager::GetCurrentUserScore() const { return Stored().ReadInt(ScoreKey); }
void Manager::IncreaseUserScore(int score) { GetDataBase()->WriteInt(ScoreKey, GetCurrentUserScore() + score); }

Manager::Rows Manager::GetRewardConfigs() {
    Rows boxes = DailyTaskConfigs(true);
    std::ranges::sort(boxes, {}, &DailyTaskConfig::id);
    return boxes;
}

int Manager::GetAvailablePhaseAwardCount() const {
    return int(std::ranges::count_if(GetRewardConfigs(), &DailyTaskConfig::IsRewardAvailable));
}

const DailyTaskConfig* Manager::OwedBox() const {
    for (auto* box : GetRewardConfigs())
        if (box->IsRewardAvailable() && !box->IsAwardObtained()) return box;
    return nullptr;
}

float Manager::PercentOfWeek() const {
    const Rows boxes = GetRewardConfigs();
    const int score = GetCurrentUserScore();
    float percent = 0;
    int from = 0;
    for (auto* box : boxes) {
        float share = (100 - BarLead) / float(boxes.size()) + (box == boxes.front() ? BarLead : 0);
        if (score < box->taget) return percent + share * float(score - from) / float(box->taget - from);
        percent += share;
        from = box->taget;
    }
    return 100;
}

bool Manager::IsWeekOver() { return YmTimeSystem::IsSettled() && Row() && Row()->GetLeftCountDownTime() <= 0; }

bool Manager::CheckWeekEnd() {
    const bool over = IsWeekOver();
    while (const Item* task = over ? GetNotObtainedAward() : nullptr)
        if (!ClaimTask(task->Index)) break;
    return IsCheckAwardAction = over;
}

void Manager::ClearData() {
    IsCheckAwardAction = false;
    AllOrNothing::Write([&] {
        if (Row()) Row()->ClearCountDownStartTime();
        GetDataBase()->DeleteAll("");
        GenerateDailyTasks();
    });
}

float Manager::GetLastUserProgress() const { return Stored().ReadFloat(ProgressKey); }
void Manager::UpdateLastUserProgress(float progress) { GetDataBase()->WriteFloat(ProgressKey, progress); }
bool Manager::NeedShowDailyTaskRedDotTips() const { return !YmTimeSystem::WasToday(Stored().ReadLong(OpenedAtKey)); }
void Manager::UpdateDailyTaskLastShowTimestamp() { GetDataBase()->WriteLong(OpenedAtKey, YmTimeSystem::GetTimeStamp()); }

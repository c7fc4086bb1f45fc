#pragma once
#include "activities/dailytask/DailyTaskRecord.h"
#include "config/game/Player.h"
#include "economy/booking/Reward.h"
#include "engine/core/Subscription.h"
#include "foundation/core/YmSingleton.h"
#include "userdata/saves/SaveStore.h"

class PopupDataConfig;

// Four tasks a day, whose points fill a week's bar of gift boxes: "dailytaskdata.ndb".
// Pointers to tasks hold until the next change.
class DailyTaskDataManager final : public SaveStore, public PlayerDailyTasks, public YmSingleton<DailyTaskDataManager> {
public:
    using TaskType = Enum_DailyTaskConfig_TaskType;
    using DailyTaskStatusChangeDelegate = Listeners<int, bool>; // a slot has changed; true: it has a new task
    using Rows = std::vector<const DailyTaskConfig*>;
    static constexpr int TaskNumPerDay = 4, MaxTaskPerSlot = 2, MaxTaskPerDay = TaskNumPerDay * MaxTaskPerSlot;

    DailyTaskStatusChangeDelegate Delegate;
    Listeners<> OnSaved;             // any change of the tasks
    bool IsCheckAwardAction = false; // the week is over, and the dialog only hands out its boxes

    DailyTaskDataManager() : SaveStore("dailytaskdata.ndb") {}
    YmKVDataBase* GetDataBase() override { return SaveStore::GetDataBase(); }
    static PopupDataConfig* Row(); // none while it takes no part
    static Reward RewardOf(const DailyTaskConfig& row);

    // ---- the day's tasks
    const DailyTaskRecord& RecordData() const;
    const DailyTaskRecordItem* GetTaskRecordAtIndex(int index) const;
    const DailyTaskRecordItem* GetNotObtainedAward() const;
    const DailyTaskRecordItem* GetTaskNotaHinted() const;
    bool ExistNotViewedTask() const;
    bool NeedReGenerateDailyTasks() const; // they are yesterday's, and nothing is owed
    void CheckNewDay();                    // and draws today's then
    void SetTasks(const Rows& tasks);      // a new day with these

    void IncreaseNumberOfTaskCompletions(int taskType, int increaseNumber);
    std::optional<Receipt> ClaimTask(int index); // pays a finished one, and its slot gets the next
    void RefreshTaskAtIndex(int index, bool taskHinted);
    void SetTaskViewedAtIndex(int index) { SetFlag(index, &DailyTaskRecordItem::TaskViewed); }
    void SetTaskHintedAtIndex(int index) { SetFlag(index, &DailyTaskRecordItem::TaskHinted); }
    int GetCurrentTaskCompleteCount() const; // claimed today
    int GetCompleteCountAtIndex(int index) const;

    // ---- the week
    int GetCurrentUserScore() const override;
    void IncreaseUserScore(int score);
    static Rows GetRewardConfigs(); // its boxes, by id
    int GetAvailablePhaseAwardCount() const;
    const DailyTaskConfig* OwedBox() const; // the first that is reached and still shut
    bool ExistNotObtainedPhaseAward() const { return OwedBox(); }
    float PercentOfWeek() const; // of the bar, on which the boxes stand at equal distances
    static bool IsWeekOver();
    bool CheckWeekEnd(); // if it is over: sets IsCheckAwardAction, and pays the finished tasks that no tip has paid
    void ClearData();    // the next one begins

    // ---- what the dialog showed last, and when
    float GetLastUserProgress() const;
    void UpdateLastUserProgress(float progress);
    bool NeedShowDailyTaskRedDotTips() const; // it wasn't opened today
    void UpdateDailyTaskLastShowTimestamp();

    static void Report(const char* action, int stage);

private:
    mutable std::optional<DailyTaskRecord> m_Record; // read when it is first asked for

    void Forget() override { m_Record.reset(); }
    static const YmKVDataBase& Stored() { return *Instance().GetDataBase(); }
    void ParseData() const;
    void GenerateDailyTasks();
    void SaveData();
    DailyTaskRecordItem* At(int index);
    void SetTaskRewadObtainedAtIndex(int index);
    void IncreaseCurrentTaskCompleteCount(int count);
    void UpdateCompleteCountAtIndex(int index, int count);
    void SetFlag(int index, bool DailyTaskRecordItem::* flag);
    void Tell(int index, bool isRefresh);
};

inline DailyTaskDataManager& DailyTasks() { return DailyTaskDataManager::Instance(); }

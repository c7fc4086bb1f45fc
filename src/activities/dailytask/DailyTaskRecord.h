#pragma once
#include "config/rewards/DailyTaskConfig.h"

// One of the day's tasks.
struct DailyTaskRecordItem {
    int Index = 0, TaskId = 0; // its slot, and its row
    const DailyTaskConfig* ReferenceDailyTaskConfig = nullptr;
    int NumberOfCompletions = 0;
    bool RewardObtained = false;
    bool TaskViewed = false;        // in the dialog
    bool TaskHinted = false;        // by a tip on the map
    mutable float LastProgress = 0; // what its bar showed last; not saved

    bool IsTaskCompleted() const { return RewardObtained || NumberOfCompletions >= ReferenceDailyTaskConfig->taget; }
    bool IsOwed() const { return IsTaskCompleted() && !RewardObtained; }
};

// The day's tasks, by slot. Each has a row.
struct DailyTaskRecord {
    std::int64_t GeneratedTime = 0;
    std::vector<DailyTaskRecordItem> Records{};

    std::vector<int> CurrentTaskIds() const {
        std::vector<int> ids;
        for (auto& task : Records) ids.push_back(task.TaskId);
        return ids;
    }
};

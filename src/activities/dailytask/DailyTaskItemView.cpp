#include "activities/dailytask/DailyTaskItemView.h"

#include "activities/dailytask/DailyTaskDataManager.h"

static constexpr float LeastFill = 0.1f, FillSeconds = 0.1f;

void DailyTaskItemView::InitView(int index) {
    m_Index = index;
    Bind(*GetNode());
}

void DailyTaskItemView::UpdateView(bool canRefresh) {
    auto& tasks = DailyTaskDataManager::Instance();
    const DailyTaskRecordItem* task = tasks.GetTaskRecordAtIndex(m_Index);
    GetNode()->SetActive(task);
    if (!task) return;
    const int target = task->ReferenceDailyTaskConfig->taget;
    ShowTask(*task->ReferenceDailyTaskConfig);
    _refreshButton->SetActive(canRefresh && !task->IsTaskCompleted());
    for (Node* node : {m_DoneCard.Get(), _obtainedNode.Get()}) node->SetActive(task->RewardObtained);
    for (Node* node : {m_Progress.Get(), m_Rewards.Get()}) node->SetActive(!task->RewardObtained);

    const float fill = task->NumberOfCompletions ? std::max(LeastFill, float(task->NumberOfCompletions) / float(target)) : 0;
    const float before = std::exchange(task->LastProgress, fill);
    _progressText->SetText(fmt::format("{}/{}", task->NumberOfCompletions, target));
    _progressFill->SetPercent(100 * (fill - before > LeastFill ? before : fill));
    if (fill - before > LeastFill) _progressFill->SetPercentWithDuration(100 * fill, FillSeconds);

    if (task->RewardObtained) _animator->Play("task_default");
    else if (!task->TaskViewed) _animator->Play("task_new");
    tasks.SetTaskViewedAtIndex(m_Index);
}

Node* DailyTaskItemView::GetGuideNode() const {
    bool hasPoints = !_rewardItems.empty() && _rewardItems.front()->m_ItemType == PropsItemType::DailyTask;
    return hasPoints && m_Rewards->ActiveSelf() ? _rewardItems.front()->GetNode() : nullptr;
}

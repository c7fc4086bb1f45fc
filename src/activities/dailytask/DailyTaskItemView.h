#pragma once
#include "activities/dailytask/DailyTaskDataManager.h"
#include "activities/dailytask/DailyTaskFace.h"
#include "engine/motion/Animator.h"
#include "ui/widgets/YmTweenProgressBar.h"

// The card of one slot in the tasks' dialog.
class DailyTaskItemView final : public DailyTaskFace {
    COMPONENT(DailyTaskItemView)
public:
    std::function<void(int index)> RefreshDelegate; // the player wants another task

    void InitView(int index) {
        m_Index = index;
        Bind(*GetNode());
    }

    void UpdateView(bool canRefresh) {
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

    void HideRefresh() { _refreshButton->SetActive(false); }
    Node* GetGuideNode() const { // its points
        bool hasPoints = !_rewardItems.empty() && _rewardItems.front()->m_ItemType == PropsItemType::DailyTask;
        return hasPoints && m_Rewards->ActiveSelf() ? _rewardItems.front()->GetNode() : nullptr;
    }

private:
    static constexpr float LeastFill = 0.1f, FillSeconds = 0.1f;

    int m_Index = 0;
    Child<Animator> _animator{this, "ani"};
    Child<Node> _refreshButton{this, "ani/btn_refresh"}, m_Progress{this, "ani/progress"}, m_Rewards{this, "ani/rewards"};
    Child<Node> m_DoneCard{this, "ani/done_card"}, _obtainedNode{this, "ani/done"};
    Child<Text> _progressText{this, "ani/progress/Text"};
    Child<YmTweenProgressBar> _progressFill{this, "ani/progress/inside"};
    Tap m_OnRefresh{this, "ani/btn_refresh", &DailyTaskItemView::OnRefreshBtnClicked};

    void OnRefreshBtnClicked() { RefreshDelegate(m_Index); }
};

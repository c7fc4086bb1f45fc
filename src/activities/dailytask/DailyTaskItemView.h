#pragma once
#include "activities/dailytask/DailyTaskFace.h"
#include "engine/motion/Animator.h"
#include "ui/widgets/YmTweenProgressBar.h"

// The card of one slot in the tasks' dialog.
class DailyTaskItemView final : public DailyTaskFace {
    COMPONENT(DailyTaskItemView)
public:
    std::function<void(int index)> RefreshDelegate; // the player wants another task

    void InitView(int index);
    void UpdateView(bool canRefresh);
    void HideRefresh() { _refreshButton->SetActive(false); }
    Node* GetGuideNode() const; // its points

private:
    int m_Index = 0;
    Child<Animator> _animator{this, "ani"};
    Child<Node> _refreshButton{this, "ani/btn_refresh"}, m_Progress{this, "ani/progress"}, m_Rewards{this, "ani/rewards"};
    Child<Node> m_DoneCard{this, "ani/done_card"}, _obtainedNode{this, "ani/done"};
    Child<Text> _progressText{this, "ani/progress/Text"};
    Child<YmTweenProgressBar> _progressFill{this, "ani/progress/inside"};
    Tap m_OnRefresh{this, "ani/btn_refresh", &DailyTaskItemView::OnRefreshBtnClicked};

    void OnRefreshBtnClicked() { RefreshDelegate(m_Index); }
};

#pragma once
#include "activities/frame/rewards/RewardCells.h"

struct DailyTaskConfig;

// What card and tip both show of a task: picture, wording and rewards.
class DailyTaskFace : public Component, public Bound {
protected:
    RewardCells::Cells _rewardItems; // its points first

    void ShowTask(const DailyTaskConfig& task);

private:
    const DailyTaskConfig* m_Shown = nullptr;
    Child<Image> _taskIcon{this, "ani/picture"};
    Child<Text> _taskName{this, "ani/name"};
    Child<Node> _rewardContent{this, "ani/rewards"}, m_CellPattern{this, "ani/cell"};
};

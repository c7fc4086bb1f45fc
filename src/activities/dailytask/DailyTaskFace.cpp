#include "activities/dailytask/DailyTaskFace.h"

#include "activities/dailytask/DailyTaskDataManager.h"
#include "ui/dialogs/YmUIDialog.h"
#include "ui/words/YmUILangText.h"

static const AssetKey taskIcon("Assets/Kitchen/Act_DailyTask/map/Sprites/task_icon/{0}.png", "1001"),
    pointIcon("Assets/Kitchen/Act_DailyTask/map/Sprites/credit_icon.png");

void DailyTaskFace::ShowTask(const DailyTaskConfig& task) {
    using enum RewardObject::Kind;
    if (std::exchange(m_Shown, &task) == &task) return;
    YmUIDialog::SetSprite(_taskIcon, *Format(taskIcon, task.id));
    auto* wording = _taskName->GetNode()->GetOrAdd<YmUILangText>();
    wording->OnSetLanCfgId(task.taskName);
    wording->OnSetText(task.taget);

    _rewardItems = RewardCells::Lay(*m_CellPattern, *_rewardContent, DailyTaskDataManager::RewardOf(task), {Diamonds, Coins, Items});
    if (task.score < 1) return;
    PropsItem& points = RewardCells::Add(*m_CellPattern, *_rewardContent);
    points.GetNode()->SetSiblingIndex(0);
    points.UpdateDailyTaskScoreItem(pointIcon, task.score).Forget();
    _rewardItems.insert(_rewardItems.begin(), &points);
}

#pragma once
#include "activities/dailytask/DailyTaskDataManager.h"
#include "activities/dailytask/DailyTaskItemView.h"
#include "activities/dailytask/DailyTaskWeekBar.h"
#include "activities/frame/EventPage.h"

// The day's tasks below the week's bar. Boxes that are reached open by themselves; tasks are paid on the map.
class DailyTaskDialog final : public EventPage {
    DIALOG(DailyTaskDialog, "Assets/Kitchen/Act_DailyTask/map/Prefab/DailyTask.prefab")
public:
    static constexpr int Lesson = 1010; // the bar, and the points on the cards

    void Init(Node* node) override;
    void OnShow() override;
    void OnShowed() override;

private:
    bool m_OpensBoxes = false;
    bool NeedSendAdsShowEvent = true;
    std::vector<Ref<DailyTaskItemView>> _itemViews;

    Child<DailyTaskWeekBar> m_Week{this, "Bg/week"};
    Child<Node> _taskContainer{this, "Bg/tasks"}, m_CardPattern{this, "Bg/card"};
    Child<Node> _bottomBar{this, "Bg/today"}, _finishText{this, "Bg/finished"};
    Child<Text> _completeCountText{this, "Bg/today/count"};
    Child<EventTimer> _dayCountDown{this, "Bg/today/time"};

    void OnTimeUp() override;
    void UpdateView();
    void UpdateTasks();
    Task<> Begin();
    Task<> CheckReward();
    Task<bool> OpenBox(DailyTaskGiftBox& box);
    Task<> OnTaskRefreshEvent(int index);
};

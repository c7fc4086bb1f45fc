#include "activities/dailytask/DailyTaskDialog.h"

#include "activities/dailytask/ChangeTaskPopup.h"
#include "economy/ads/YmRewardAdsManager.h"
#include "economy/booking/Booking.h"
#include "economy/rewards/RewardReport.h"
#include "platform/clock/YmTimeSystem.h"
#include "ui/dialogs/TouchBlock.h"
#include "ui/messages/FloatTips.h"
#include "ui/ScreenLessons.h"
#include "ui/words/TextId.h"
#include "userdata/analytics/StatisticsManager.h"

static const TextId NoVideo{9100025}, Rewards{9100045};
static constexpr int BeforeFirstBox = 2000; // their ids count from here

void DailyTaskDialog::Init(Node* node) {
    EventPage::Init(node);
    DailyTasks().UpdateDailyTaskLastShowTimestamp();

    m_Week->Init([this](DailyTaskGiftBox& box) { ShowGiftTips(*box.Gift().GetNode(), DailyTasks().RewardOf(*box.Config)); });
    for (int index = 0; index < DailyTaskDataManager::TaskNumPerDay; ++index) {
        Node* card = Copy(*m_CardPattern, _taskContainer);
        card->SetName(fmt::format("task_{}", index + 1));
        auto& view = _itemViews.emplace_back(card->Get<DailyTaskItemView>());
        view->InitView(index);
        view->RefreshDelegate = [this](int slot) { OnTaskRefreshEvent(slot).Forget(); };
    }
    UpdateTasks();
    WhileOpen(DailyTasks().Delegate.Add([this](int, bool) { UpdateView(); }));
}

void DailyTaskDialog::OnShow() {
    EventPage::OnShow();
    UpdateView();
    DailyTasks().Report("expo", DailyTasks().GetAvailablePhaseAwardCount());
}

void DailyTaskDialog::OnShowed() {
    EventPage::OnShowed();
    Begin().Forget();
}

Task<> DailyTaskDialog::Begin() {
    std::vector<Ref<Node>> targets{m_Week->GuideNode()};
    for (auto& view : _itemViews)
        if (Node* points = view->GetGuideNode()) targets.emplace_back(points);
    co_await ScreenLessons::Teach(Lesson, targets);
    if (Alive()) co_await CheckReward();
}

// ---------------------------------------------------------------- what it shows

void DailyTaskDialog::UpdateView() {
    const bool over = DailyTasks().IsCheckAwardAction;
    m_Week->UpdateView();
    m_Timer->GetNode()->SetActive(!over);
    _bottomBar->SetActive(!over);
    _finishText->SetActive(over);
    if (over) return; // its last tasks stay
    UpdateTasks();
    _dayCountDown->Run(YmTimeSystem::GetTomorrowTimeStamp() - YmTimeSystem::GetTimeStamp(), WhileAlive(*this, [this] { OnTimeUp(); }));
}

// Midnight: the next day's tasks, or the week's end. The next week begins when the player has left.
void DailyTaskDialog::OnTimeUp() {
    const bool over = DailyTasks().CheckWeekEnd();
    UpdateView();
    if (!over) return;
    for (auto& view : _itemViews) view->HideRefresh();
    if (State() == YmUIDialogState::OnShowed) CheckReward().Forget();
}

void DailyTaskDialog::UpdateTasks() {
    const bool canRefresh = !DailyTasks().IsWeekOver() && Adverts::Offers(VideoPlace::OtherTask);
    for (auto& view : _itemViews) view->UpdateView(canRefresh);
    _completeCountText->SetText(fmt::format("{}/{}", DailyTasks().GetCurrentTaskCompleteCount(), DailyTaskDataManager::MaxTaskPerDay));
    if (!canRefresh || !std::exchange(NeedSendAdsShowEvent, false)) return;
    StatisticsManager::Send(StatisticsManager::Event::每日任务刷新视频曝光数);
    YmRewardAdsManager::ReportButton(VideoPlace::OtherTask);
}

// ---------------------------------------------------------------- the week's boxes, in turn

Task<> DailyTaskDialog::CheckReward() {
    if (std::exchange(m_OpensBoxes, true)) co_return;
    {
        TouchBlock block;
        co_await m_Week->CheckProgressAnimation();
    }
    while (DailyTaskGiftBox* box = Alive() ? m_Week->BoxOf(DailyTasks().OwedBox()) : nullptr)
        if (!co_await OpenBox(*box)) break;
    m_OpensBoxes = false;
    DailyTasks().CheckNewDay(); // yesterday's box had held it back
}

Task<bool> DailyTaskDialog::OpenBox(DailyTaskGiftBox& box) {
    const DailyTaskConfig& row = *box.Config;
    m_Week->AdjustToUnObtainedReward();
    auto receipt = Booking::Give("week's box", DailyTasks().RewardOf(row), [&] { row.SetAwardObtained(); });
    if (!receipt) co_return false;
    Task<> shown = YmGiftBoxRewardView::ShowReward(box.Gift().Param(), *receipt, {.title = Rewards()});
    ReportReward(Enum_ZraProConfig_ResSourceGet::每日任务获得, receipt->given);
    DailyTasks().Report("get_resource", row.id - BeforeFirstBox);
    m_Week->UpdateView();
    co_await shown;
    if (Alive()) UpdateView();
    co_return true;
}

// ---------------------------------------------------------------- another task

Task<> DailyTaskDialog::OnTaskRefreshEvent(int index) {
    using enum ChangeTaskPopup::Choice;
    auto refresh = [index] { DailyTasks().RefreshTaskAtIndex(index, true); };
    const auto choice = co_await ChangeTaskPopup::Show();
    if (!Alive() || choice == Keep || DailyTasks().IsWeekOver()) co_return;
    if (choice == Diamonds) {
        Booking::Pay("another task", {.diamonds = ChangeTaskPopup::Price}, refresh);
    } else if (Adverts::Offers(VideoPlace::OtherTask)) {
        auto pay = [refresh, index, id = DailyTasks().GetTaskRecordAtIndex(index)->TaskId]() -> std::optional<Receipt> {
            auto* task = DailyTasks().GetTaskRecordAtIndex(index);
            if (!task || task->TaskId != id || task->IsTaskCompleted()) return std::nullopt; // a level has finished it meanwhile
            StatisticsManager::Send(StatisticsManager::Event::每日任务刷新视频点击数);
            refresh();
            return Receipt();
        };
        WhileOpen(Service<Adverts>::Get()->ShowRewardAds(VideoPlace::OtherTask, pay, {}, [this] { UpdateView(); }));
    } else {
        FloatTips::ShowTips(NoVideo());
    }
}

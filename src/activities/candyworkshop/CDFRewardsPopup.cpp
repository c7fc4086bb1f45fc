#include "activities/candyworkshop/CDFRewardsPopup.h"

#include "activities/candyworkshop/CDFDataManager.h"
#include "activities/candyworkshop/CDFPopup.h"
#include "activities/candyworkshop/CDFRewardTipView.h"
#include "ui/words/TextId.h"

static const TextId Sweets{9612106};

Task<> CDFRewardsPopup::Show(PopupDataConfig& row) {
    co_await Through(co_await YmUIDialogManager::ShowDialog<CDFRewardsPopup>([&](CDFRewardsPopup& popup) {
        popup.invokeDismissDelegate = false;
        popup.SetConfig(row);
    }));
}

void CDFRewardsPopup::OnConfig() {
    EventPage::OnConfig();
    OptionsCloseAni = YmUIDialogOptionsAni::默认动画;
}

EventRules::Sheet CDFRewardsPopup::Rules() const { return CDFPopup::HowToPlay(); }
void CDFRewardsPopup::OnInputMask() { CDFRewardTipView::RemoveTips(); }

void CDFRewardsPopup::OnDataAssigned() {
    using enum RewardTrackCell::State;
    auto& candy = CDFDataManager::Instance();
    const auto rows = candy.RewardConfigs();
    std::vector<RewardTrack::Step> steps;
    auto ahead = Current;
    int reached = 0;
    for (const CDFRewardConfig* row : rows) {
        steps.push_back({.reward = row->Gift(),
                         .state = row->IsAwardObtained() ? Taken : std::exchange(ahead, Locked),
                         .number = row->level,
                         .caption = Sweets(row->heart)});
        reached += candy.isAwardAvailable(*row);
    }
    m_Track->SetSteps(steps);
    m_Track->Bar().SetPercent(m_Track->PercentAt(reached + 1), true);
    m_Track->CentreOn(reached);
    m_Track->m_OnTap = [this, rows](int step) {
        if (rows[size_t(step)]->GivesDoublePoints()) CDFRewardTipView::ShowTips(&m_Track->Cell(step).Card()).Forget();
    };
    _progress->UpdateView();
}

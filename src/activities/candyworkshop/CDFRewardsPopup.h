#pragma once
#include "activities/candyworkshop/CDFPopup.h"
#include "activities/candyworkshop/CDFRewardTipView.h"
#include "activities/frame/rewards/RewardTrack.h"
#include "ui/words/TextId.h"

// All steps of the Candy Workshop. It pays nothing: the icon does.
class CDFRewardsPopup final : public EventPage {
    DIALOG(CDFRewardsPopup, "Assets/Kitchen/Act_CDF/map/Prefab/CDF_Reward.prefab")
    static inline const TextId Sweets{9612106};

    Child<CDFProgress> _progress{this, "Bg/bar"};
    Child<RewardTrack> m_Track{this, "Bg/track"};
    Tap _btnStart{this, "Bg/btn_start", &CDFRewardsPopup::OpenActivityLevelPopup};

    EventRules::Sheet Rules() const override { return CDFPopup::HowToPlay(); }

    void OnDataAssigned() override {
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

    void OnInputMask() override { CDFRewardTipView::RemoveTips(); }

public:
    static Task<> Show(PopupDataConfig& row) { return Open<CDFRewardsPopup>(row, false); }

    void OnConfig() override {
        EventPage::OnConfig();
        OptionsCloseAni = YmUIDialogOptionsAni::默认动画;
    }
};

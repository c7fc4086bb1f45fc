#include "activities/drinkmixer/pages/DrinkMixerRewardsPopup.h"

#include "activities/drinkmixer/pages/DrinkMixerMainPage.h"
#include "activities/frame/rewards/FirstReward.h"
#include "ui/words/TextId.h"

static const TextId DrinkNumber{9612005};

Task<bool> DrinkMixerRewardsPopup::Show(PopupDataConfig& row) {
    auto popup = co_await YmUIDialogManager::ShowDialog<DrinkMixerRewardsPopup>([&](DrinkMixerRewardsPopup& made) {
        made.invokeDismissDelegate = false;
        made.SetConfig(row);
    });
    co_await Through(popup);
    co_return popup.Raw() && popup->m_Plays;
}

void DrinkMixerRewardsPopup::OnConfig() {
    EventPage::OnConfig();
    OptionsShow = YmUIDialogOptionsShow::默认显示;
    OptionsCloseAni = YmUIDialogOptionsAni::默认动画;
}

EventRules::Sheet DrinkMixerRewardsPopup::Rules() const { return DrinkMixerMainPage::HowToPlay(); }

void DrinkMixerRewardsPopup::OnDataAssigned() {
    using enum RewardTrackCell::State;
    auto& mixer = DrinkMixerManager::Instance();
    const int level = mixer.GetCurrentUserLevel();
    std::vector<RewardTrack::Step> steps;
    for (const DrinkMixerConfig& row : mixer.RewardConfigs())
        steps.push_back({.reward = row.Gift(),
                         .state = row.level < level    ? Taken
                                  : row.level == level ? Current
                                                       : Locked,
                         .number = row.level,
                         .caption = row.colors.empty() ? "" : DrinkNumber(row.level),
                         .boxed = row.colors.empty()});
    m_Track->SetSteps(steps);
    m_Track->Bar().SetPercent(m_Track->PercentAt(level), true);
    m_Track->CentreOn(level - 1);
    m_Track->m_OnTap = [this, steps](int step) {
        if (steps[size_t(step)].boxed) ShowGiftTips(m_Track->Cell(step).Card(), steps[size_t(step)].reward);
    };

    _progressBar->UpdateProgress(level);
    _progressText->SetText(fmt::format("{}/{}", level - 1, DrinkMixerManager::LastLevel));
    FirstReward::Show(*_propsItem, mixer.GetCurrentMixConfig()->Gift()).Forget();
}

#pragma once
#include "activities/drinkmixer/pages/DrinkMixerMainPage.h"
#include "activities/drinkmixer/pages/DrinkMixerProgressBar.h"
#include "activities/frame/EventPage.h"
#include "activities/frame/rewards/FirstReward.h"
#include "activities/frame/rewards/RewardTrack.h"
#include "ui/words/TextId.h"

// What each level of the mixer pays, over its page.
class DrinkMixerRewardsPopup final : public EventPage {
    DIALOG(DrinkMixerRewardsPopup, "Assets/Kitchen/Act_DrinkMixer/map/Prefab/RewardPopup.prefab")
public:
    static Task<bool> Show(PopupDataConfig& row) { // true: the player wants to cook
        auto popup = co_await YmUIDialogManager::ShowDialog<DrinkMixerRewardsPopup>([&](DrinkMixerRewardsPopup& made) {
            made.invokeDismissDelegate = false;
            made.SetConfig(row);
        });
        co_await Through(popup);
        co_return popup.Raw() && popup->m_Plays;
    }

    void OnConfig() override {
        EventPage::OnConfig();
        OptionsShow = YmUIDialogOptionsShow::默认显示;
        OptionsCloseAni = YmUIDialogOptionsAni::默认动画;
    }

private:
    static inline const TextId DrinkNumber{9612005};

    bool m_Plays = false;
    Child<RewardTrack> m_Track{this, "Bg/track"};
    Child<DrinkMixerProgressBar> _progressBar{this, "Bg/progress/lights"};
    Child<Text> _progressText{this, "Bg/count"};
    Child<PropsItem> _propsItem{this, "Bg/prize"};
    Tap m_OnStart{this, "Bg/btn_start", &DrinkMixerRewardsPopup::OnStartBtnClicked};

    EventRules::Sheet Rules() const override { return DrinkMixerMainPage::HowToPlay(); }

    void OnDataAssigned() override {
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

    void OnStartBtnClicked() {
        m_Plays = true;
        OnClose();
    }
};

#pragma once
#include "activities/drinkmixer/pages/DrinkMixerProgressBar.h"
#include "activities/frame/EventPage.h"
#include "activities/frame/rewards/RewardTrack.h"

// What each level of the mixer pays, over its page.
class DrinkMixerRewardsPopup final : public EventPage {
    DIALOG(DrinkMixerRewardsPopup, "Assets/Kitchen/Act_DrinkMixer/map/Prefab/RewardPopup.prefab")
public:
    static Task<bool> Show(PopupDataConfig& row); // true: the player wants to cook

    void OnConfig() override;

private:
    bool m_Plays = false;
    Child<RewardTrack> m_Track{this, "Bg/track"};
    Child<DrinkMixerProgressBar> _progressBar{this, "Bg/progress/lights"};
    Child<Text> _progressText{this, "Bg/count"};
    Child<PropsItem> _propsItem{this, "Bg/prize"};
    Tap m_OnStart{this, "Bg/btn_start", &DrinkMixerRewardsPopup::OnStartBtnClicked};

    EventRules::Sheet Rules() const override;
    void OnDataAssigned() override;
    void OnStartBtnClicked() {
        m_Plays = true;
        OnClose();
    }
};

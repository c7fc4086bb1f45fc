#pragma once
#include "activities/drinkmixer/board/DrinkMixerBoard.h"
#include "activities/drinkmixer/pages/DrinkMixerProgressBar.h"
#include "activities/frame/EventPage.h"
#include "economy/rewards/YmGiftBoxRewardView.h"
#include "ui/widgets/PropsItem.h"
#include "ui/words/YmUILangText.h"

// Where the Drink Mixer is played. Each move is saved first, and then shown on its board.
class DrinkMixerMainPage final : public EventPage {
    DIALOG(DrinkMixerMainPage, "Assets/Kitchen/Act_DrinkMixer/map/Prefab/MainPage.prefab")
public:
    static Task<> Show(PopupDataConfig& row); // ends when it is closed
    static EventRules::Sheet HowToPlay();
    bool IsIdle() const { return !m_Busy && m_Board->AtRest(); }

    void OnShowed() override;
    void OnUpdateDialog(float) override;
    void OnClose(std::function<void()> completed = {}) override;

private:
    bool m_Begun = false;
    bool m_Busy = true; // lessons, a check and all that follows it
    Child<DrinkMixerBoard> m_Board{this, "Bg/board"};
    Child<Text> _userBottleCount{this, "Bg/bottles/Text"};
    Child<YmUILangText> _levelText{this, "Bg/level"};
    Child<PropsItem> _levelAwardIcon{this, "Bg/btn_award/prize"};
    Child<DrinkMixerProgressBar> _progressBar{this, "Bg/progress/lights"};
    Child<YmRewardGift> _finalGiftBox{this, "Bg/btn_final"};
    Child<Node> _userBottleGuideNode{this, "Bg/bottles"}, _awardBoxGuideNode{this, "Bg/btn_award"}, _progressGuideNode{this, "Bg/progress"};
    Tap m_OnFinalBox{this, "Bg/btn_final", &DrinkMixerMainPage::OnFinalGiftBoxClicked};
    Tap m_OnAwardBox{this, "Bg/btn_award", &DrinkMixerMainPage::OnAwardBoxClicked};

    EventRules::Sheet Rules() const override { return HowToPlay(); }
    void OnTimeUp() override {} // the bottles in hand may still be played
    void OnDataAssigned() override;
    void UpdateView();
    void UpdateUserBottleCount();
    void UpdateLevelReward();
    Task<> OnUpdateViewComplete();
    Task<> CheckGuideInit();

    Task<> OnTableBottleItemClicked(int color);
    Task<> OnRoundBottleItemClicked(int color);
    void OnFinalGiftBoxClicked();
    Task<> OnAwardBoxClicked();
    Task<> OnTipsBtnClicked() override;

    Task<> CheckUserActionResult();
    Task<> ProcessLevelReward(DrinkMixerManager::Verdict verdict);
    Task<> GotoNextLevel();
    Task<> FinishActivity(Receipt finalBox, int leftovers);
};

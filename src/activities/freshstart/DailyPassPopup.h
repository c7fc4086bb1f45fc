#pragma once
#include "activities/frame/EventPage.h"
#include "activities/freshstart/DailyPassDayItem.h"
#include "economy/rewards/YmGiftBoxRewardView.h"
#include "ui/widgets/YmTweenProgressBar.h"
#include "ui/words/YmUILangText.h"

// Fresh Start's three days, and today's wins. The gift opens by itself when the bar is full.
class DailyPassPopup final : public EventPage {
    DIALOG(DailyPassPopup, "Assets/Kitchen/Act_DailyPass/map/Prefab/DailyPass.prefab")
public:
    static Task<> ShowDailyPass(PopupDataConfig& row, bool automatic); // within its three days; ends when it is closed

    void Init(Node* node) override;
    void OnShow() override;
    void OnShowed() override;

private:
    bool _bIsUpdating = false;
    std::vector<Ref<DailyPassDayItem>> m_Days;
    Child<YmTweenProgressBar> _progress{this, "Bg/progress/inside"};
    Child<Text> _progressText{this, "Bg/progress/Text"};
    Child<YmUILangText> _desText{this, "Bg/description"};
    Child<Node> _playBtn{this, "Bg/btn_play"}, _giftBoxFlag{this, "Bg/garden/taken"}, testBtn{this, "Bg/btn_test"};
    Child<YmRewardGift> rewardGift{this, "Bg/garden/gift"};
    Tap m_OnPlay{this, "Bg/btn_play", &DailyPassPopup::OpenActivityLevelPopup};
    Tap m_OnGift{this, "Bg/garden/gift", &DailyPassPopup::OnCurrentDayGiftBoxClicked, {.scale = false}};
    Tap m_OnTest{this, "Bg/btn_test", &DailyPassPopup::OnTestBtnClicked};

    void UpdateView();
    Task<> CheckProgressAnimation();
    Task<> ProcessAward();
    void OnCurrentDayGiftBoxClicked();
    Task<> OnTestBtnClicked();
};

#pragma once
#include "activities/frame/EventTimer.h"
#include "activities/luckwheel/LuckWheelDataManager.h"
#include "activities/luckwheel/LuckWheelRewardItemView.h"
#include "economy/calendar/PopupBase.h"

// The wheel with its two buttons. It turns to a prize that is booked already.
class LuckWheelDialog final : public PopupBase {
    DIALOG(LuckWheelDialog, "Assets/Kitchen/UI_Pub/Prefab/LuckyWheel.prefab")
public:
    static Task<> Show(); // ends when it is closed

    void Init(Node* node) override;
    void OnShow() override;
    void OnUpdateDialog(float) override;
    bool OnEscapePressed() override { return _eventIntercept->ActiveSelf() || PopupBase::OnEscapePressed(); }

private:
    using Spin = LuckWheelDataManager::Spin;

    bool enableAd = true;   // no video is on its way
    bool m_WasFree = false; // when the button was last filled
    bool m_Turning = false; // until its prize is taken
    std::vector<Ref<LuckWheelRewardItemView>> _itemViews;

    Child<Node> _rewardContainer{this, "Bg/wheel/fields"}, _eventIntercept{this, "intercept"};
    Child<Node> _yellowItemPrefab{this, "Bg/yellow"}, _purpleItemPrefab{this, "Bg/purple"}, _buffItemPrefab{this, "Bg/buff"};
    Child<Animator> _arrowAnimator{this, "Bg/wheel/pointer"}, m_Bulbs{this, "Bg/wheel/bulbs"};
    Child<Node> freeText{this, "Bg/btn_cost/Text"}, m_Price{this, "Bg/btn_cost/price"};
    Child<Node> iconCoin{this, "Bg/btn_cost/price/coin"}, iconDiamond{this, "Bg/btn_cost/price/diamond"};
    Child<Text> textCost{this, "Bg/btn_cost/price/Text"};
    Child<Node> _freeChanceCountDownNode{this, "Bg/free"}, _btnAd{this, "Bg/btn_ad"}, _btnProbability{this, "Bg/btn_q"};
    Child<EventTimer> m_FreeTimer{this, "Bg/free/time"};
    Child<Node> m_Test{this, "Bg/btn_test"};
    Tap m_OnTest{this, "Bg/btn_test", &LuckWheelDialog::OnTestBtnClicked};
    Tap m_OnCost{this, "Bg/btn_cost", &LuckWheelDialog::OnCostBtnClicked};
    Tap m_OnAds{this, "Bg/btn_ad", &LuckWheelDialog::OnAdsBtnClicked};
    Tap m_OnChances{this, "Bg/btn_q", &LuckWheelDialog::OnBtnQ};

    void InitRewardItems();
    void UpdateView();
    void UpdateAdButton();
    void OnCostBtnClicked();
    void OnAdsBtnClicked();
    void OnBtnQ();
    void OnTestBtnClicked();
    Task<> DoWheelRotation(Spin spin);
};

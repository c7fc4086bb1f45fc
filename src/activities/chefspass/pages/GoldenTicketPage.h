#pragma once
#include "activities/chefspass/pages/GoldenTicketCounter.h"
#include "activities/chefspass/pages/GoldenTicketTextTipView.h"
#include "activities/chefspass/pages/GoldenTicketTrack.h"
#include "activities/frame/EventRules.h"
#include "activities/frame/EventTimer.h"
#include "activities/frame/FullPage.h"
#include "economy/rewards/CommonRewardTips.h"
#include "economy/rewards/YmGiftBoxRewardView.h"

// The page of the Chef's Pass. It first catches up with what was won since the last visit, then cards and boxes can be taken.
class GoldenTicketPage final : public FullPage {
    COMPONENT(GoldenTicketPage)
public:
    static Task<> Show(); // ends when it has closed, and the phase pack after it
    static EventRules::Sheet Rules();

    void UpdateView();

private:
    Child<GoldenTicketTrack> m_Track{this, "Bg/content/ScrollView"};
    Child<GoldenTicketCounter> m_Counter{this, "Bg/content/integral"};
    Child<EventTimer> m_Timer{this, "Bg/content/timeLimited"};
    Child<Node> m_Above{this, "Bg"}, _btnPurchaseLeft{this, "Bg/content/ticket_frame/btn_activate"};
    Child<Node> m_Activated{this, "Bg/content/ticket_frame/active"}, _btnGoldenTicket{this, "Bg/content/ticket_frame/gold_ticket"};
    Child<Node> _payGuideNode{this, "Bg/content/integral/integral_guide"}, _payGuideNode1{this, "Bg/content/ticket_frame/payGuideNode"};
    Child<Node> _payGuideNode2{this, "Bg/payGuideNode"};
    Child<GoldenTicketTextTipView> _textTipView{this, "Bg/taskTextTipView"};
    Child<CommonRewardTips> _giftBoxTipView{this, "Bg/tips"};

    Child<YmRewardGift> _rewardGiftBox{this, "Bg/content/ScrollView/Viewport/Content/prize/ultimate_award"};
    Child<Node> _boxLockNode{this, "Bg/content/ScrollView/Viewport/Content/prize/lock"};
    Child<Node> _btnPurchaseRight{this, "Bg/content/ScrollView/Viewport/Content/prize/btn_activate"};
    Child<Node> _boxGet{this, "Bg/content/ScrollView/Viewport/Content/prize/btn_get"};
    Child<Text> _giftBoxObtainCountText{this, "Bg/content/ScrollView/Viewport/Content/prize/plan/txt_plan"};

    Tap m_OnHelp{this, "Bg/content/btn_help", &GoldenTicketPage::OnHelpBtnClicked};
    Tap m_OnClose{this, "Bg/content/btn_close", &GoldenTicketPage::OnBack};
    Tap m_OnBox{this, "Bg/content/ScrollView/Viewport/Content/prize/ultimate_award", &GoldenTicketPage::OnFinalBoxClicked};
    Tap m_OnBoxGet{this, "Bg/content/ScrollView/Viewport/Content/prize/btn_get", &GoldenTicketPage::OnBoxGetBtnClicked};
    Tap m_OnBuy{this,
                {"Bg/content/ticket_frame/gold_ticket", "Bg/content/ticket_frame/btn_activate",
                 "Bg/content/ScrollView/Viewport/Content/prize/btn_activate"},
                &GoldenTicketPage::OnPurchaseBtnClicked};

    Task<> OnOpen() override;
    void OnBack() override;
    void InitDialogView();
    Task<> CatchUp();
    Task<> Teach();
    void RemoveTips();

    void OnRewardItemClicked(GoldenTicketRewardItem& item);
    Task<> Claim(Ref<GoldenTicketRewardItem> item);
    void OnFinalBoxClicked();
    void OnBoxGetBtnClicked() { StartRoutine(OpenBox()); }
    Task<> OpenBox();
    void OnPurchaseBtnClicked() { StartRoutine(Sell()); }
    Task<> Sell();
    Task<> OnHelpBtnClicked() { return EventRules::ShowTips(Rules()); }
    void OnAwardCollected(); // the last one ends the pass
};

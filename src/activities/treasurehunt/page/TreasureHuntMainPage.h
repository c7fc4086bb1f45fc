#pragma once
#include "activities/frame/EventTimer.h"
#include "activities/frame/FullPage.h"
#include "activities/treasurehunt/HuntRun.h"
#include "activities/treasurehunt/page/HuntRoundList.h"
#include "activities/treasurehunt/page/TreasureHuntBoxItem.h"

// Where a run is played, in either theme. Each move is saved first, and then shown.
class TreasureHuntMainPage final : public FullPage {
    COMPONENT(TreasureHuntMainPage)
public:
    // Ends when it is closed. A run that is won, or that the tables no longer fit, is paid out without a page.
    static Task<> Show(PopupDataConfig& row, HuntRun run);
    bool WaitsForPick() const { return !m_Busy && !Closing(); }

    void Update() override;

private:
    using Box = TreasureHuntBoxItem;

    PopupDataConfig* m_Row = nullptr;
    std::optional<HuntRun> m_Run;
    std::vector<Box*> _huntBoxItems;
    bool m_Busy = true;       // from a tap until it waits for the next
    bool m_PayingOut = false; // that is shown to its end, whatever the time

    Child<Animator> _animator{this, ""}, _boxOpenLightAnimator{this, "Bg/light"};
    Child<HuntRoundList> m_Rounds{this, "Bg/rounds"};
    Child<ScrollView> _scrollRect{this, "Bg/won/strip"};
    Child<EventTimer> m_Timer{this, "Bg/top/timeLimited"};
    Child<Node> _boxContainer{this, "Bg/boxes"}, _specialBg{this, "Bg/golden"}, _contenView{this, "Bg/flights"};
    Child<Node> m_CellPattern{this, "Bg/won/cell"}, m_NothingYet{this, "Bg/won/empty"}, _circleParticle{this, "Bg/flights/landing"};
    Child<Node> _btnFinish{this, "Bg/btn_finish"};
    Tap m_OnFinish{this, {"Bg/btn_finish", "Bg/top/btn_close"}, &TreasureHuntMainPage::OnFinishBtnClicked};
    Tap m_OnRules{this, "Bg/top/btn_descri", &TreasureHuntMainPage::OnDescriBtnClicked};

    Task<> OnOpen() override;
    void OnBack() override { OnFinishBtnClicked(); }
    void OnFinishBtnClicked();
    Task<> OnLeave() override;
    Task<> OnDescriBtnClicked();
    void OnTimeUp();

    void UpdateView(bool isInitEvent = false);
    TreasureHuntPropsItem& AddCell(const TreasureHuntRewardConfig& prize);
    Task<> Fidget();
    void WaitForPick();

    void OnBoxItemClicked(Box& box);
    Task<> ShowJoker(Box& box);
    Task<bool> AskAtJoker(); // false: the page closes
    Task<> ShowPrize(Box& box, HuntRun::Pick pick);
    Task<> ShowOtherBoxes(const Box& picked, HuntRun::Pick pick);
    Task<> FlyIntoStrip(Box& box, const TreasureHuntRewardConfig& prize);
    Task<> AskToFinish();
    Task<> ShowPayout(HuntRun::Payout payout, Subscription oldBalances);
};

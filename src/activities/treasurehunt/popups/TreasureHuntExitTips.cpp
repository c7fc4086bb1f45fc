/*
 * Asks whether to leave the hunt or go on, and hands the answer back to the page. Show gives the
 * dialog its run before OnStart dresses it, either for a joker or for a plain farewell, and reads
 * the choice once the dialog is through.
 */
#include "activities/treasurehunt/popups/TreasureHuntExitTips.h"

#include "activities/treasurehunt/page/TreasureHuntPropsItem.h"
#include "economy/calendar/PopupBase.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "ui/words/TextId.h"

static const TextId JokerTitle{9305202}, GiveUp{9303118}, LeaveTitle{9100079}, LeaveWords{9305213}, TakeAll{9305214};

Task<TreasureHuntExitTips::Choice> TreasureHuntExitTips::Show(HuntRun run) {
    auto bind = [run](TreasureHuntExitTips& dialog) { dialog.m_Run = run; };
    Ref<TreasureHuntExitTips> dialog = co_await YmUIDialogManager::ShowDialog<TreasureHuntExitTips>(bind, run.Theme().Key("exit_tips"));
    co_await PopupBase::Through(dialog);
    co_return dialog.Raw() ? dialog->m_Choice : Choice::None;
}

void TreasureHuntExitTips::OnStart() {
    const bool joker = m_Run->WaitsAtJoker();
    _titleText->OnSetLanCfgId(joker ? JokerTitle : LeaveTitle);
    _exitText->OnSetLanCfgId(joker ? GiveUp : TakeAll);
    _descriptionText->OnSetLanCfgId(joker ? m_Run->Theme().jokerWords : int(LeaveWords));
    // Counts the rounds to the next golden one, this round included. Were GoldenEvery 5, round 1
    // gives 5, round 4 gives 2, round 5 gives 1 and round 6 gives 5 again; it never gets to 0.
    _descriptionText->OnSetText(HuntDraw::GoldenEvery - (m_Run->GetUserCurrentRound() - 1) % HuntDraw::GoldenEvery);
    _continueCostText->SetText(std::to_string(m_Run->GetContinueCostDiamond()));
    for (Node* node : {_btnCost.Get(), m_Joker.Get()}) node->SetActive(joker);
    for (Node* node : {_btnContinue.Get(), m_Bag.Get()}) node->SetActive(!joker);
    for (auto* prize : m_Run->GetUserRewardList()) TreasureHuntPropsItem::Add(*m_CellPattern, *m_Cells, *prize);
}

void TreasureHuntExitTips::OnShow() {
    YmUIDialog::OnShow();
    BalanceBar::ShowNothing();
}

void TreasureHuntExitTips::OnCostBtnClicked() {
    if (!Booking::CanPay({.diamonds = m_Run->GetContinueCostDiamond()})) return Store::OfferDiamonds();
    // If the run takes no payment, the dialog stays open and no choice is made.
    if (!m_Run->PayJoker()) return;
    YmKitchenSoundsManager::Play(Sound::SpendDiamonds);
    OnContinueBtnClicked();
}

/*
 * Holds the question that the page asks at a joker or when the player wants to finish. Show opens
 * the dialog over a copy of the run and waits; the buttons set m_Choice and close it, and Show
 * returns that choice. The same layout serves both cases, and the run's WaitsAtJoker picks the
 * words and the buttons.
 */
#pragma once
#include "activities/treasurehunt/HuntRun.h"
#include "activities/treasurehunt/page/TreasureHuntPropsItem.h"
#include "economy/calendar/PopupBase.h"
#include "engine/text/Text.h"
#include "ui/dialogs/BareDialog.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "ui/words/TextId.h"
#include "ui/words/YmUILangText.h"

// Leave or go on, over all that was won. At a joker going on costs diamonds, and is paid here.
class TreasureHuntExitTips final : public BareDialog {
    DIALOG(TreasureHuntExitTips, "Assets/Kitchen/Act_TreasureHunt/Prefab/TreasureHunt_Magician/exit_tips.prefab",
           "Assets/Kitchen/Act_TreasureHunt/Prefab/TreasureHunt_Songkran/exit_tips.prefab")
public:
    // The page treats None with care: at a joker it closes without resetting the run, and at a
    // finish it goes on waiting for a pick.
    enum class Choice { None, Leave, Continue }; // none: it was swept away

    static Task<Choice> Show(HuntRun run) {
        auto bind = [run](TreasureHuntExitTips& dialog) { dialog.m_Run = run; };
        Ref<TreasureHuntExitTips> dialog = co_await YmUIDialogManager::ShowDialog<TreasureHuntExitTips>(bind, run.Theme().Key("exit_tips"));
        co_await PopupBase::Through(dialog);
        // The choice lives in the dialog, so if that is gone there is nothing to read, and the
        // answer is None.
        co_return dialog.Raw() ? dialog->m_Choice : Choice::None;
    }

    void OnStart() override {
        const bool joker = m_Run->WaitsAtJoker();
        _titleText->OnSetLanCfgId(joker ? JokerTitle : LeaveTitle);
        _exitText->OnSetLanCfgId(joker ? GiveUp : TakeAll);
        _descriptionText->OnSetLanCfgId(joker ? m_Run->Theme().jokerWords : int(LeaveWords));
        _descriptionText->OnSetText(HuntDraw::GoldenEvery - (m_Run->GetUserCurrentRound() - 1) % HuntDraw::GoldenEvery);
        _continueCostText->SetText(std::to_string(m_Run->GetContinueCostDiamond()));
        // These two pairs are never shown together: at a joker the way on is the button with a
        // price, otherwise the free one.
        for (Node* node : {_btnCost.Get(), m_Joker.Get()}) node->SetActive(joker);
        for (Node* node : {_btnContinue.Get(), m_Bag.Get()}) node->SetActive(!joker);
        for (auto* prize : m_Run->GetUserRewardList()) TreasureHuntPropsItem::Add(*m_CellPattern, *m_Cells, *prize);
    }

    bool OnEscapePressed() override {
        // The back key counts as Leave and not as None, so at a joker it gives up the run just as
        // btn_exit does.
        OnExitBtnClicked();
        return true;
    }

private:
    static inline const TextId JokerTitle{9305202}, GiveUp{9303118}, LeaveTitle{9100079}, LeaveWords{9305213}, TakeAll{9305214};

    // Empty until Show's bind fills it; OnStart and the buttons rely on it being set.
    std::optional<HuntRun> m_Run;
    Choice m_Choice = Choice::None;

    Child<YmUILangText> _titleText{this, "Bg/frame/title/Text"}, _descriptionText{this, "Bg/description"},
        _exitText{this, "Bg/btn_exit/Text"};
    Child<Text> _continueCostText{this, "Bg/btn_cost/Text"};
    Child<Node> _btnContinue{this, "Bg/btn_continue"}, _btnCost{this, "Bg/btn_cost"};
    Child<Node> m_Joker{this, "Bg/joker"}, m_Bag{this, "Bg/bag"}, m_Cells{this, "Bg/won/cells"}, m_CellPattern{this, "Bg/won/cell"};
    Tap m_OnExit{this, "Bg/btn_exit", &TreasureHuntExitTips::OnExitBtnClicked};
    Tap m_OnContinue{this, "Bg/btn_continue", &TreasureHuntExitTips::OnContinueBtnClicked};
    Tap m_OnCost{this, "Bg/btn_cost", &TreasureHuntExitTips::OnCostBtnClicked};

    void OnExitBtnClicked() {
        // Set before closing, because Show reads it as soon as the dialog is through.
        m_Choice = Choice::Leave;
        OnClose();
    }
    void OnContinueBtnClicked() {
        m_Choice = Choice::Continue;
        OnClose();
    }

    void OnCostBtnClicked() {
        // Too few diamonds lead to the store's offer. The dialog stays open with no choice made,
        // so the player can try again.
        if (!Booking::CanPay({.diamonds = m_Run->GetContinueCostDiamond()})) return Store::OfferDiamonds();
        if (!m_Run->PayJoker()) return;
        YmKitchenSoundsManager::Play(Sound::SpendDiamonds);
        OnContinueBtnClicked();
    }
};

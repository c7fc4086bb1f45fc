#pragma once
#include "activities/treasurehunt/HuntRun.h"
#include "engine/text/Text.h"
#include "ui/dialogs/YmUIDialog.h"
#include "ui/words/YmUILangText.h"

// Leave or go on, over all that was won. At a joker going on costs diamonds, and is paid here.
class TreasureHuntExitTips final : public YmUIDialog {
    DIALOG(TreasureHuntExitTips, "Assets/Kitchen/Act_TreasureHunt/Prefab/TreasureHunt_Magician/exit_tips.prefab",
           "Assets/Kitchen/Act_TreasureHunt/Prefab/TreasureHunt_Songkran/exit_tips.prefab")
public:
    enum class Choice { None, Leave, Continue }; // none: it was swept away

    static Task<Choice> Show(HuntRun run);

    void OnStart() override;
    void OnShow() override;
    bool OnEscapePressed() override {
        OnExitBtnClicked();
        return true;
    }

private:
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
        m_Choice = Choice::Leave;
        OnClose();
    }
    void OnContinueBtnClicked() {
        m_Choice = Choice::Continue;
        OnClose();
    }
    void OnCostBtnClicked();
};

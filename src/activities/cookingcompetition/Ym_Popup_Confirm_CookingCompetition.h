#pragma once
#include "activities/cookingcompetition/CookingCompetitionManager.h"
#include "activities/frame/level/Collecting.h"
#include "engine/text/Text.h"
#include "ui/dialogs/BareDialog.h"
#include "ui/dialogs/YmUIDialogManager.h"

// Asks whether the dishes of the running level are to be given up.
class Ym_Popup_Confirm_CookingCompetition final : public BareDialog {
    DIALOG(Ym_Popup_Confirm_CookingCompetition,
           "Assets/Kitchen/Act_CookingCompetition/fight/Prefab/popup_Confirm_CookingCompetition.prefab")
public:
    static auto Show() { return YmUIDialogManager::ShowDialog<Ym_Popup_Confirm_CookingCompetition>(); }
    void SetOnQuit(std::function<void()> action) { m_onQuit = std::move(action); }
    void SetOnContinue(std::function<void()> action) { m_onContinue = std::move(action); }

    void OnShow() override {
        BareDialog::OnShow();
        m_Text->SetText(std::to_string(Collected(Plates).RealCount));
    }

private:
    std::function<void()> m_onContinue, m_onQuit;
    Child<Text> m_Text{this, "Bg/in/count"};
    Tap m_OnGiveUp{this, {"Bg/btn_close", "Bg/btn_giveup"}, &Ym_Popup_Confirm_CookingCompetition::OnBtn_btn_giveup};
    Tap m_OnGoOn{this, "Bg/btn_continue", &Ym_Popup_Confirm_CookingCompetition::OnBtn_btn_continue};

    void OnBtn_btn_giveup() { OnClose(m_onQuit); }
    void OnBtn_btn_continue() { OnClose(m_onContinue); }
};

#pragma once
#include "ui/dialogs/BareDialog.h"
#include "ui/words/YmUILangText.h"

// The end of a pass, by the month or by its last box. What was forgotten is owed until its button is pressed.
class GoldenTicketFinishedPopup final : public BareDialog {
    DIALOG(GoldenTicketFinishedPopup, "Assets/Kitchen/Act_GoldenTicket/map/Prefab/1001/GoldenTicketFinished.prefab")
public:
    static Task<> Show(); // ends when the leftovers have been shown too

    bool OnEscapePressed() override {
        OnOKBtnClicked();
        return true;
    }

private:
    bool m_Settles = false;
    std::optional<Task<>> m_Leftovers; // being shown
    Child<YmUILangText> m_Words{this, "Bg/words"};
    Tap m_OnOk{this, "Bg/btn_get", &GoldenTicketFinishedPopup::OnOKBtnClicked};

    void OnOKBtnClicked();
};

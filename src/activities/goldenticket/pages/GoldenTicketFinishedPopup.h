#pragma once
#include "ui/dialogs/YmUIDialog.h"
#include "ui/words/YmUILangText.h"

// The end of a pass, by the month or by its last box. Its button settles it; until then it is owed.
class GoldenTicketFinishedPopup final : public YmUIDialog {
    DIALOG(GoldenTicketFinishedPopup, "Assets/Kitchen/Act_GoldenTicket/map/Prefab/1001/GoldenTicketFinished.prefab")
public:
    static Task<> Show(); // ends when the leftovers have been shown too

    void OnShow() override;
    bool OnEscapePressed() override { return OnOKBtnClicked(), true; }

private:
    std::optional<Task<>> m_Leftovers; // being shown
    Child<YmUILangText> m_Words{this, "Bg/words"};
    Tap m_OnOk{this, "Bg/btn_get", &GoldenTicketFinishedPopup::OnOKBtnClicked};

    void OnOKBtnClicked();
};

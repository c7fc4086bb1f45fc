#pragma once
#include "ui/dialogs/YmUIDialog.h"

// A button for each language, written in that language. The popup stays open, and changes with all other texts.
class YmDialog_popup_language final : public YmUIDialog {
    DIALOG(YmDialog_popup_language, "Assets/Kitchen/UI_Pub/Prefab/setting/popup_language.prefab")
public:
    static Task<> Show();
    Task<> OnChangeLanguage(std::string code);

    void Init(Node* node) override;
    void OnShow() override;

private:
    Tap OnBtn_Close{this, "Bg/btn_close", &YmDialog_popup_language::OnCloseBtnClicked, {.scale = false}};

    void Paint(std::string_view chosen);
};

#pragma once
#include "economy/giftcodes/YmCDKeyManager.h"
#include "engine/core/Utf8.h"
#include "engine/core/Words.h"
#include "engine/text/TextBox.h"
#include "ui/dialogs/BareDialog.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "ui/messages/FloatTips.h"
#include "ui/words/TextId.h"

// Takes a gift code, and stays open for the next one.
class YmCDKeyDialog final : public BareDialog {
    DIALOG(YmCDKeyDialog, "Assets/Kitchen/UI_Pub/Prefab/setting/popup_code.prefab")
public:
    static void Show() { YmUIDialogManager::ShowDialog<YmCDKeyDialog>().Forget(); }

private:
    static inline const TextId Missing{9200049}, TooLong{9200068};
    static constexpr int MostLetters = 32;

    Child<TextBox> _inputText{this, "Bg/input"};
    Tap m_OnConfirm{this, "Bg/btn_confirm", &YmCDKeyDialog::OnConfirmBtnClicked};
    Tap m_OnClose{this, "Bg/btn_close", &YmCDKeyDialog::OnCloseBtnClicked};

    void OnConfirmBtnClicked() {
        const std::string code(Trim(_inputText->GetText())); // pasted, it may have blanks around it
        if (code.empty()) FloatTips::ShowTips(Missing());
        else if (Utf16Length(ReadUtf8(code)) > MostLetters) FloatTips::ShowTips(TooLong());
        else YmCDKeyManager::Instance().VerifyCDKey(code);
    }
};

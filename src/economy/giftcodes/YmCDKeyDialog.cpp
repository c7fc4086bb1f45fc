#include "economy/giftcodes/YmCDKeyDialog.h"

#include "economy/bar/CurrencyBar.h"
#include "economy/giftcodes/YmCDKeyManager.h"
#include "engine/core/Utf8.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "ui/messages/FloatTips.h"
#include "ui/words/TextId.h"

namespace {
const TextId Missing{9200049}, TooLong{9200068};
constexpr int MostLetters = 32;
} // namespace

void YmCDKeyDialog::Show() { YmUIDialogManager::ShowDialog<YmCDKeyDialog>().Forget(); }

void YmCDKeyDialog::OnShow() {
    YmUIDialog::OnShow();
    if (auto* bar = CurrencyBar::Instance()) bar->Hide();
}

void YmCDKeyDialog::OnConfirmBtnClicked() {
    std::string code = _inputText->GetText();
    if (code.empty()) FloatTips::ShowTips(Missing());
    else if (Utf16Length(ReadUtf8(code)) > MostLetters) FloatTips::ShowTips(TooLong());
    else YmCDKeyManager::Instance().VerifyCDKey(code);
}

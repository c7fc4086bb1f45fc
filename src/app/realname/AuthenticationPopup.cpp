/*
 * Runs the form for name and number: it checks both fields, sends them through YmAgeSDK and passes
 * the outcome to AuthenticationManager, which does the telling.
 */
#include "app/realname/AuthenticationPopup.h"

#include "app/realname/AuthenticationManager.h"
#include "engine/core/Utf8.h"
#include "ui/messages/MessagePopup.h"
#include "ui/messages/OperationLoading.h"

void AuthenticationPopup::ShowAuthentication() { YmUIDialogManager::ShowDialog<AuthenticationPopup>().Forget(); }

void AuthenticationPopup::OnShow() {
    YmUIDialog::OnShow();
    BalanceBar::ShowNothing();
}

Task<> AuthenticationPopup::OnConfirm() {
    if (inputName->GetText().empty()) co_return MessagePopup::ShowMessage("请输入姓名!");
    // Only the length is tested here, in characters and not in bytes; the service judges the rest.
    if (ReadUtf8(inputId->GetText()).size() != YmIDCard::NEW_CARD_NUMBER_LENGTH)
        co_return MessagePopup::ShowMessage("请输入正确的身份证号!");

    OperationLoading::Show(); // the web gives up by itself
    const YmAgeSDK::Result result = co_await YmAgeSDK::Instance().SubmitUserID(inputName->GetText(), inputId->GetText());
    OperationLoading::Remove();
    // A refusal leaves the form open, so that the player can correct the entry.
    if (result.message == EventMessage::认证成功 && Alive()) OnClose();
    AuthenticationManager::Instance().ShowValidateResultPopoup(result.message);
}

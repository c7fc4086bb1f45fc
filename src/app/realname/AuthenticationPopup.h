/*
 * Holds the form in which a player gives name and number. A tap on submit starts OnConfirm, which
 * stops at the first bad field, then waits for YmAgeSDK behind the loading sign. The form closes
 * on success only, but AuthenticationManager hears of every outcome.
 */
#pragma once
#include "app/realname/AuthenticationManager.h"
#include "engine/core/Utf8.h"
#include "engine/text/TextBox.h"
#include "ui/dialogs/BareDialog.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "ui/messages/MessagePopup.h"
#include "ui/messages/OperationLoading.h"

// Asks for the player's legal name and identity number.
class AuthenticationPopup final : public BareDialog {
    DIALOG(AuthenticationPopup, "Assets/Kitchen/UI_Pub/Prefab/Authentication/popup_RealName.prefab")
public:
    static void ShowAuthentication() { YmUIDialogManager::ShowDialog<AuthenticationPopup>().Forget(); }

private:
    Child<TextBox> inputName{this, "Bg/input_name"}, inputId{this, "Bg/input_id"};
    Tap m_OnConfirm{this, "Bg/btn_submit", &AuthenticationPopup::OnConfirm};
    Tap m_OnClose{this, "Bg/btn_close", &AuthenticationPopup::OnCloseBtnClicked};

    Task<> OnConfirm() {
        if (inputName->GetText().empty()) co_return MessagePopup::ShowMessage("请输入姓名!");
        if (ReadUtf8(inputId->GetText()).size() != YmIDCard::NEW_CARD_NUMBER_LENGTH)
            co_return MessagePopup::ShowMessage("请输入正确的身份证号!");

        OperationLoading::Show(); // the web gives up by itself
        const YmAgeSDK::Result result = co_await YmAgeSDK::Instance().SubmitUserID(inputName->GetText(), inputId->GetText());
        OperationLoading::Remove();
        // The player may have closed the form during the request, so Alive is asked before closing
        // it. The result is a local copy and can be reported either way.
        if (result.message == EventMessage::认证成功 && Alive()) OnClose();
        AuthenticationManager::Instance().ShowValidateResultPopoup(result.message);
    }
};

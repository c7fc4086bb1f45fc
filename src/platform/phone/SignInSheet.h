#pragma once
#include "platform/phone/PhoneScreen.h"

// The stand-in account's question.
class SignInSheet final : public PhoneScreen {
    COMPONENT(SignInSheet)
public:
    static Task<bool> Ask() { // true: Sign in
        Ref<SignInSheet> sheet = co_await Open<SignInSheet>(sheetKey);
        if (!sheet) co_return false;
        bool signsIn = co_await sheet->m_Answer;
        sheet->Close();
        co_return signsIn;
    }

private:
    static inline const AssetKey sheetKey{"Assets/Phone/SignInSheet.prefab"};
    Completion<bool> m_Answer;

    Tap m_OnSignIn{this, "sheet/btn_signin", &SignInSheet::SignIn};
    Tap m_OnCancel{this, "sheet/btn_cancel", &SignInSheet::Cancel};

    void SignIn() { m_Answer.Set(true); }
    void Cancel() override { m_Answer.Set(false); }
};

#pragma once
#include "platform/phone/PhoneScreen.h"

// The stand-in account's question.
class SignInSheet final : public PhoneScreen {
    COMPONENT(SignInSheet)
public:
    static Task<bool> Ask(); // true: Sign in

private:
    Completion<bool> m_Answer;

    Tap m_OnSignIn{this, "sheet/btn_signin", &SignInSheet::SignIn};
    Tap m_OnCancel{this, "sheet/btn_cancel", &SignInSheet::Cancel};

    void SignIn() { m_Answer.Set(true); }
    void Cancel() override { m_Answer.Set(false); }
};

#pragma once
#include "app/realname/YmAgeSDK.h"
#include "foundation/core/YmSingleton.h"
#include "ui/messages/SupportDesk.h"

// Turns what the real-name check tells into notices and dialogs. It runs on one store channel only; on all others
// Service<RealNameCheck> stays empty.
class AuthenticationManager final : public RealNameCheck, public YmSingleton<AuthenticationManager> {
public:
    void Init();
    void OnCertificationEvent(EventMessage msg);
    void ShowCertification();
    void ShowValidateResultPopoup(EventMessage msg);

    bool IsValidate() const { return YmAgeSDK::Instance().IsValidate(); }
    bool CanUserPlay() const { return YmAgeSDK::Instance().GetPlayLastSeconds() != 0; }
    bool CanPayPirce(int) override { return true; } // payments are recorded, never refused
    void PhurchaseSucesss(int price) override { YmAgeSDK::Instance().Pay(price); }
    void QuitGame();
};

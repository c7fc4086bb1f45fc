#pragma once
#include "platform/phone/PhoneScreen.h"

// Takes the place of every interstitial while the developer's switch for it is on.
class YmDebugInterstitial final : public PhoneScreen {
    COMPONENT(YmDebugInterstitial)
public:
    using Done = std::function<void()>;

    static Task<bool> Show(Done adShowAction, Done adCloseAction); // false: there is none on the screen

    void Start() override;
    void Cancel() override { OnCloseBtnClicked(); }

private:
    Done adShowCallback, adCloseCallback;
    Tap _btnClose{this, "bg/btnClose", &YmDebugInterstitial::OnCloseBtnClicked};

    void OnCloseBtnClicked();
};

#pragma once
#include "platform/phone/PhoneScreen.h"

// Takes the place of every interstitial while the developer's switch for it is on.
class YmDebugInterstitial final : public PhoneScreen {
    COMPONENT(YmDebugInterstitial)
public:
    static Task<Ref<YmDebugInterstitial>> Show(); // the one that is there, or none without its template

    void Cancel() override { Close(); }

private:
    Tap _btnClose{this, "bg/btnClose", &YmDebugInterstitial::Cancel};
};

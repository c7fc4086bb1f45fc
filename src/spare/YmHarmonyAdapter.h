#pragma once
#include "foundation/core/YmSingleton.h"

#include <string>

// The bridge's operations on a HarmonyOS build, none of which reaches the device.
class YmHarmonyAdapter final : public SingleTon<YmHarmonyAdapter> {
public:
    void Init() override {}

    std::string getChannelName() const { return "harmony"; }
    std::string GetVersionName() const { return "1.0.0"; }
    float getNotchHeight() const { return 0; }
    bool isVibrationSupported() const { return false; }
    bool hasVideoAds() const { return false; }
    bool hasInterstitial() const { return false; }

    void verifyCDKey(const std::string& /*cdKey*/) {}
    void logProductInfo(int /*type*/, const std::string& /*productId*/, const std::string& /*jsonInfo*/) {}
    void gotoUpdate() {}
    void gotoMarket() {}
    void getServerTime() {}
    void showWebsite(const std::string& /*url*/) {}
    void triggerVibrator(int /*vibratorLevel*/) {}
    void Purchase(const std::string& /*productId*/) {}
    void Restore() {}
    void consumeOrder() {}
    void showVideoAds() {}
    void showInterstitial() {}
};

#pragma once
#include "engine/core/Enum.h"
#include "engine/frame/Task.h"
#include "foundation/core/YmSingleton.h"
#include "platform/phone/PhoneClass.h"

#define ADS_TYPES(X) X(BANNER, 7001) X(INTERSTITIAL, 7002) X(VIDEO, 7003) X(NATIVE, 7004) X(DRAWFEED, 7005)
NAMED_ENUM(YmAdsType, ADS_TYPES)
#define ADS_EVENTS(X) X(AD_UNKNOW, 0) X(AD_LOAD, 1) X(AD_CLICK, 2) X(AD_FAILED, 3) X(AD_SHOW, 4) X(AD_CLOSE, 5) X(AD_REWARD, 6)
NAMED_ENUM(YmAdsEventType, ADS_EVENTS)

struct AdsEvent {
    YmAdsType type = YmAdsType::BANNER;
    YmAdsEventType eventType = YmAdsEventType::AD_UNKNOW;
    std::string adPlatform; // the network that served it
    double adRevenue = 0;
};

// The way to the phone's advertising, and that of its messages back. It decides nothing.
class YmAdsManager final : public YmSingleton<YmAdsManager> {
public:
    Listeners<const AdsEvent&> AdsDelegate;

    YmAdsManager();

    void showBanner() { JavaAdsInstance.Call("showBanner"); }
    void hideBanner() { JavaAdsInstance.Call("hideBanner"); }
    void setLevel(int level) { JavaAdsInstance.Call("setLevel", level); }
    void showInterstitial(const std::string& page) { JavaAdsInstance.Call("showInterstitial", page); }
    void hideInterstitial() { JavaAdsInstance.Call("hideInterstitial"); }
    bool hasInterstitial(const std::string& page) { return JavaAdsInstance.Call<bool>("hasInterstitial", page); }
    void showVideoAds() { JavaAdsInstance.Call("showVideoAds"); }
    bool hasVideoAds() { return JavaAdsInstance.Call<bool>("hasVideoAds"); }
    void onPrivacyAccepted(bool loadInterstitialAds, bool loadRewardedAds) {
        JavaAdsInstance.Call("onPrivacyAccepted", loadInterstitialAds, loadRewardedAds);
    }

    static YmAdsType YmAdsTypeFromString(std::string_view typeValue);
    static YmAdsEventType YmAdsEventTypeFromString(std::string_view typeValue);

private:
    PhoneClass JavaAdsInstance;

    void HandleAdsResult(const std::string& message);
    Task<> OnNativeAdsEvent(std::string data);
};

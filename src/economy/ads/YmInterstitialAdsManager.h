#pragma once
#include "engine/core/Subscription.h"
#include "engine/frame/Task.h"
#include "foundation/core/YmSingleton.h"

struct AdsEvent;

// Asks the phone for an ad between two levels, once 1-2-5 is won and unless the player has bought them away.
class YmInterstitialAdsManager final : public SingleTon<YmInterstitialAdsManager> {
public:
    bool NeedShowNoAdsPack = false; // set by the first one of a day; the pack that ends them clears it

    static bool IsInterstitialAvailable();
    static bool hasInterstitial(const std::string& page);
    Task<> showInterstitial(std::string page); // ends with it, or when none comes

private:
    Completion<> m_Over;
    bool PreparingShowInterstitial = false; // asked for, and neither shown nor ended
    int m_Requests = 0;
    Subscription m_OnAdsEvent;

    void Init() override;
    Task<> ShowDebugInterstitial();
    Task<> DelayCallback();
    void OnAdsEvent(const AdsEvent& event);
    void RaiseNoAdsOffer();
    void Complete() { std::exchange(m_Over, {}).Set(); }
};

#pragma once
#include "engine/core/Subscription.h"
#include "engine/frame/Task.h"
#include "foundation/core/YmSingleton.h"

struct AdsEvent;

// Asks the phone for an ad between two levels, once 1-2-5 is won and unless the player has bought them away.
class YmInterstitialAdsManager final : public SingleTon<YmInterstitialAdsManager> {
public:
    using Done = std::function<void()>;

    bool NeedShowNoAdsPack = false; // set by the first one of a day; the pack that ends them clears it

    static bool IsInterstitialAvailable();
    static bool hasInterstitial(const std::string& page);
    void showInterstitial(const std::string& page, Done completeAction = {}); // which runs once: at its end, or when none comes

private:
    std::vector<Done> m_CompleteActions;
    bool PreparingShowInterstitial = false; // asked for, and neither shown nor ended
    int m_Requests = 0;
    Subscription m_OnAdsEvent;

    void Init() override;
    Task<> ShowDebugInterstitial();
    Task<> DelayCallback();
    void OnAdsEvent(const AdsEvent& event);
    void RaiseNoAdsOffer();
    void Complete();
};

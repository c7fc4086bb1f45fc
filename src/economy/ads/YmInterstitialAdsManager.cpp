#include "economy/ads/YmInterstitialAdsManager.h"

#include "economy/ads/YmAdsManager.h"
#include "economy/ads/YmDebugInterstitial.h"
#include "platform/clock/YmTimeSystem.h"
#include "userdata/analytics/ZRAPro_SGameEvent.h"
#include "userdata/map/GUserMapData.h"
#include "userdata/player/GUserData.h"
#include "userdata/player/MainSave.h"

constexpr std::string_view KEY_LAST_SHOW_REMOVEADSPACK_TIMESTAMP = "KEY_LAST_SHOW_REMOVEADSPACK_TIMESTAMP";
constexpr float PatienceSeconds = 1;

static bool Removed() { return GUserData::Instance().IsInterstitialRemoved(); }

void YmInterstitialAdsManager::Init() {
    m_OnAdsEvent = YmAdsManager::Instance().AdsDelegate.Add([this](const AdsEvent& event) { OnAdsEvent(event); });
}

bool YmInterstitialAdsManager::IsInterstitialAvailable() { return GUserMapData::Instance().GetLevelStarNum(1, 2, 5) > 0; }
bool YmInterstitialAdsManager::hasInterstitial(const std::string& page) {
    return !Removed() && YmAdsManager::Instance().hasInterstitial(page);
}

Task<> YmInterstitialAdsManager::showInterstitial(std::string page) {
    if (Removed()) Log::Info("InterstitialRemoved!!!!!!!");
    if (Removed() || !IsInterstitialAvailable()) co_return;
    const Completion<> over = m_Over;
    if (GUserData::Instance().IsDebugIntersititialEnabled()) {
        ShowDebugInterstitial().Forget();
    } else {
        DelayCallback().Forget();
        YmAdsManager::Instance().showInterstitial(page);
    }
    co_await over;
}

Task<> YmInterstitialAdsManager::ShowDebugInterstitial() {
    const Ref<YmDebugInterstitial> ad = co_await YmDebugInterstitial::Show();
    if (ad) OnAdsEvent({YmAdsType::INTERSTITIAL, YmAdsEventType::AD_SHOW, "testAd"});
    co_await Until([&] { return !ad; });
    Complete();
}

Task<> YmInterstitialAdsManager::DelayCallback() {
    PreparingShowInterstitial = true;
    int request = ++m_Requests;
    co_await Seconds(PatienceSeconds);
    if (PreparingShowInterstitial && request == m_Requests) Complete();
}

void YmInterstitialAdsManager::OnAdsEvent(const AdsEvent& event) {
    if (event.type != YmAdsType::INTERSTITIAL) return;
    if (event.eventType == YmAdsEventType::AD_SHOW) {
        PreparingShowInterstitial = false;
        if (!Removed()) RaiseNoAdsOffer();
        ZRAPro_SGameEvent::Instance().SendEvent_InterstitialAd(event.adPlatform);
    } else if (event.eventType == YmAdsEventType::AD_CLOSE || event.eventType == YmAdsEventType::AD_FAILED) {
        PreparingShowInterstitial = false;
        Complete();
    }
}

void YmInterstitialAdsManager::RaiseNoAdsOffer() {
    if (YmTimeSystem::WasToday(MainSave().ReadLong(KEY_LAST_SHOW_REMOVEADSPACK_TIMESTAMP))) return;
    NeedShowNoAdsPack = true;
    MainSave().WriteLong(KEY_LAST_SHOW_REMOVEADSPACK_TIMESTAMP, YmTimeSystem::GetTimeStamp());
}

// Advertising as the rest of the game knows it.
#include "economy/ads/FreeCoinsPopup.h"
#include "economy/ads/YmAdsManager.h"
#include "economy/ads/YmInterstitialAdsManager.h"
#include "economy/ads/YmRewardAdsManager.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "userdata/saves/YmSaveManager.h"
#include "userdata/start/BootMoment.h"

namespace {

class PhoneAdverts final : public Adverts {
    YmRewardAdsManager& m_Videos = YmRewardAdsManager::Instance();
    YmInterstitialAdsManager& m_Interstitials = YmInterstitialAdsManager::Instance();

    bool IsRewardPositionAvailable(VideoPlace place) override { return m_Videos.IsRewardPositionAvailable(place); }
    Subscription ShowRewardAds(VideoPlace place, Pay pay, Show show, Done closed, Done begun) override {
        return m_Videos.ShowRewardAds(place, std::move(pay), std::move(show), std::move(closed), std::move(begun));
    }
    Task<> ShowInterstitial(std::string page) override { return m_Interstitials.showInterstitial(std::move(page)); }
    int SkipChances() override { return m_Videos.GetSkipRewardAdsChanceCount(); }

    bool CanShowFreeCoinIcon() override { return FreeCoinsPopup::CanShowFreeCoinIcon(); }
    Task<> OfferFreeCoins() override { return FreeCoinsPopup::Show(); }
    Task<> OpenFreeCoins() override { return FreeCoinsPopup::ShowFromUpdatePage(); }
    bool IsFreeCoinsOpen() override { return YmUIDialogManager::GetDialog<FreeCoinsPopup>(); }
};

const AtGameStart adverts([] { Service<Adverts>::Set(&Instances::Of<PhoneAdverts>()); });
const BootMoment load(BootMoment::AdsAllowed, [] { YmAdsManager::Instance().onPrivacyAccepted(true, true); });

} // namespace

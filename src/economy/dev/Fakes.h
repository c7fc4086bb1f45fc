#pragma once
#include "economy/services/Adverts.h"
#include "economy/services/PassScore.h"
#include "economy/services/Store.h"

// For galleries and tests: `FakeStore::Install()`, `FakeAdverts::Install()`, or `fake store` and `fake adverts` in a play.
// Both answer half a second after they were asked.

class FakeStore final : public Store {
public:
    std::vector<Product> m_Products; // the packs of lives and the revive packs
    bool m_Pays = true;              // or the player cancels
    int m_PaidInLastWeek = 0;
    int m_ShopsOpened = 0, m_Restores = 0;

    FakeStore();
    static FakeStore& Install();

    void OpenShop() override { ++m_ShopsOpened; }
    bool IsShopOpen() override { return false; }
    std::optional<Product> Find(int id) override;
    std::optional<Product> FindByProductId(std::string_view productId) override;
    Task<std::optional<Receipt>> Buy(Order order, Ref<Object> buyer) override;
    void RestorePurchases(bool) override { ++m_Restores; }
    int PaidInLastWeek() override { return m_PaidInLastWeek; }
};

class FakeAdverts final : public Adverts {
public:
    bool m_HasVideo = true;
    bool m_Begins = true;  // or it fails
    bool m_Watches = true; // or the player leaves it early
    bool m_Answers = true; // or nothing is ever heard of a video or an interstitial
    int m_SkipChances = 0;
    int m_Interstitials = 0, m_FreeCoinOffers = 0;
    std::vector<VideoPlace> m_Videos; // that were asked for

    static FakeAdverts& Install();

    bool IsRewardPositionAvailable(VideoPlace) override { return m_HasVideo; }
    Subscription ShowRewardAds(VideoPlace place, Pay pay, Show show, Done closed, Done begun) override;
    Task<> ShowInterstitial(std::string page) override;
    int SkipChances() override { return m_SkipChances; }
    bool CanShowFreeCoinIcon() override { return m_HasVideo; }
    Task<> OfferFreeCoins() override { co_return void(++m_FreeCoinOffers); }
    Task<> OpenFreeCoins() override { return OfferFreeCoins(); }
    bool IsFreeCoinsOpen() override { return false; }
};

struct FakePass final : PassScore {
    bool runs = true;
    int score = 0, packsShown = 0;

    static FakePass& Install();

    bool IsActAvailable() override { return runs; }
    void IncreaseScore(int more) override { score += more; }
    bool IsGoldenTicketPackPurchased() override { return false; }
    void ShowMainPack(const std::string&) override { ++packsShown; }
};

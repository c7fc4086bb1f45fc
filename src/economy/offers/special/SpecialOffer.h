#pragma once
#include "economy/calendar/PopupEntry.h"
#include "economy/offers/strategy/YmGiftManagerSDK.h"
#include "economy/shop/PayRecords.h"

struct ShopDataConfig;

// The Special Offer: it asks the strategy what runs, and tells it what was paid. Both only by the server's time.
class SpecialOffer final : public PopupEntry, public PayRecords {
public:
    struct Running {
        DGift gift;
        const ShopDataConfig* product;
        std::int64_t SecondsLeft() const;
    };
    int LastDisplayFailedCount = 0; // levels that were lost when it was last shown

    // The strategy's clock. Its dates are the local time of the place where they began, so no flight or summer time moves an offer.
    static DateTime Now();

    SpecialOffer() { Service<PayRecords>::Set(this); }
    Task<> InitLimitedPack();
    std::optional<Running> Current() const; // none also for an offer without a product

    void PaySuccess(int cents, int product) override;
    int PaidInLastWeek() override;

private:
    bool m_HasTable = false;
    int m_Lookout = 0; // a count-down
    std::optional<Running> m_Drawn;

    bool Ready() const;
    void Report();
    void Draw(); // the strategy may begin an offer by this
    Task<> ReportWhenReady();
    void LookOut();

    bool Serves(std::string_view name) const override { return name == "LimitedTime"; }
    Task<> Open(PopupDataConfig& row, bool automatic) override;
    std::string PopupKey(const PopupDataConfig& row) const override { return PeripheryKey(row); }
    void TurnRound(PopupDataConfig& row) override;
    bool IsListed(const PopupDataConfig& row) const override;
    float Discount(const PopupDataConfig& row) const override;
    bool PopsUp(const PopupDataConfig& row) const override;
    void Forget() override;
};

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

    SpecialOffer() { Service<PayRecords>::Set(this); }
    Task<> InitLimitedPack();
    std::optional<Running> Current(); // none also for an offer without a product

    void PaySuccess(int cents, int product) override;
    int PaidInLastWeek() override;

private:
    bool m_HasTable = false;
    int m_Lookout = 0; // a count-down, while the next offer is awaited

    bool Ready() const;
    void Report();
    Task<> ReportWhenReady();
    void LookOut();
    bool LimitedCfgAvailable(PopupDataConfig& row) { return row.IsAvailable() && Current(); }

    bool Serves(std::string_view name) const override { return name == "LimitedTime"; }
    Task<> Open(PopupDataConfig& row, bool automatic) override;
    std::string PopupKey(PopupDataConfig& row) override { return PeripheryKey(row); }
    bool IsListed(PopupDataConfig& row) override;
    bool PopsUp(PopupDataConfig& row) override;
    void Forget() override;
};

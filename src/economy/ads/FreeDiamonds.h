#pragma once
#include "economy/booking/Booking.h"
#include "economy/calendar/PopupEntry.h"
#include "economy/shop/ProductFamily.h"

// A few diamonds for a video: in their popup, from their icon on the map, and in the shop.
class FreeDiamonds final : public PopupEntry, public ProductFamily {
public:
    bool NeedSendAdsShowEvent = true; // the next icon reports that it was seen

    FreeDiamonds();
    static void ReportButton();
    static Subscription Watch(std::function<void()> paid); // without the popup: pays what the table says, and shows it
    static std::optional<Receipt> Pay(int diamonds);

    static bool AutoPlay(); // the icon plays the video without the popup
    static void SetAutoPlay(bool on);

private:
    bool Serves(std::string_view name) const override { return name == "FreeDiamonds"; }
    Task<> Open(PopupDataConfig& row, bool automatic) override;
    std::string PopupKey(const PopupDataConfig& row) const override { return PeripheryKey(row); }
    bool IsListed(const PopupDataConfig&) const override;

    // ---- in the shop
    bool Sells(const ShopDataConfig& product) const override { return Serves(product.description); }
    bool IsOnOffer(const ShopDataConfig&) override;
    std::string CellKey(const ShopDataConfig&) override;
    static void OfferAfterShop();
};

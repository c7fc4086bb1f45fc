#pragma once
#include "economy/booking/Booking.h"
#include "engine/core/Service.h"
#include "engine/frame/Task.h"

// What is sold for money. The shop registers itself as Service<Store>; while it is absent, what leads there is hidden.
class Store {
public:
    struct Product {
        int id = 0;            // its row: 1200024
        std::string productId; // "com.pomelune.livespackage.099"
        Reward goods;
        float price = 0, discount = 0; // 0.99; per cent
        std::string priceText;         // "$0.99"
        bool purchased = false;        // and can't be bought again for now
        std::string description = {};  // for developers
    };
    struct Order {
        int id = 0;
        std::string page;     // who sells it, for analytics
        Reward extra;         // delivered with the product's own goods
        Booking::Marks marks; // saved with the delivery, even when the popup is long gone; a kill loses them, unlike a ProductFamily's
    };

    virtual ~Store() = default;
    virtual void OpenShop() = 0;
    virtual bool IsShopOpen() = 0;
    virtual std::optional<Product> Find(int id) = 0;
    virtual std::optional<Product> FindByProductId(std::string_view productId) = 0; // ours or a store's; on sale or not
    // Books the goods; showing them is up to the buyer. None: failed, cancelled, or the buyer is gone, and the shop has shown them.
    virtual Task<std::optional<Receipt>> Buy(Order order, Ref<Object> buyer) = 0;
    virtual void RestorePurchases(bool showLoading) = 0;
    virtual void DeliverOwed() {}     // what was bought in a save that this one has replaced
    virtual int PaidInLastWeek() = 0; // cents

    static void OfferDiamonds(); // the player has too few: the shop, or a toast while there is none
};

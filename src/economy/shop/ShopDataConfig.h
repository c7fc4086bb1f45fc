#pragma once
#include "economy/booking/Reward.h"
#include "foundation/tables/YmGameConfigManager.h"

class PopupDataConfig;

#define PRODUCT_TYPES(X) X(Shop, 101) X(Popup, 102) X(Both, 103) X(PiggyBank, 104) X(Activity, 105) // where it is sold
NAMED_ENUM(Enum_ShopDataConfig_ProductType, PRODUCT_TYPES)
#define PURCHASE_REFRESH_TYPES(X) \
    X(每周六0点刷新, 2001) /* on Saturday */ \
    X(每天0点刷新, 2002)   /* at midnight */ \
    X(每30天刷新, 2003)    /* after so many days */ \
    X(每14天刷新, 2004) \
    X(每7天刷新, 2005) \
    X(不刷新, 2006)         /* only when its feature says so */ \
    X(每月1号0点刷新, 2007) /* with the month */ \
    X(每周一0点刷新, 2008)  /* on Monday */
NAMED_ENUM(Enum_ShopDataConfig_PurchaseRefreshType, PURCHASE_REFRESH_TYPES)

// One product: what it costs and gives, whether it is bought and on offer. Where products differ by more than their
// columns, the row asks its ProductFamily.
struct ShopDataConfig {
    using Type = Enum_ShopDataConfig_ProductType;
    using Refresh = Enum_ShopDataConfig_PurchaseRefreshType;
    static constexpr std::string_view NoAdsPack = "com.pomelune.noadspack4.299";

    int id = 0;
    Type ProductType_enum = Type::Popup;
    int name_id = 0, badge_id = 0;
    std::string description; // for developers; a cell that sells nothing is known by it
    float price_cn = 0, price_us = 0, discount = 0;
    bool is_consume_product = false;    // else it is bought once, and comes back with a restore
    Refresh PurchaseRefreshType_enum{}; // when a consumable can be bought again; without one at once

    // ---- its goods
    std::string props, avatars;
    int diamond = 0, coin = 0;
    bool remove_ads = false;

    // ---- in the shop
    int position = 0; // on the main page; 0: not there
    int priority = 0; // in the full list
    bool big_size = false;

    std::string product_id_internal, product_id_android_oversea, product_id_ios_oversea, product_id_ios_cn, product_id_android_cn,
        product_id_android_wx;
    void Describe(Fields& f);

    ItemList PropsDictionary;
    std::vector<int> AvatarsList;
    float remotePrice = 0; // once the store has told it
    void Derive();
    ShopDataConfig Clone() const { return *this; }

    const std::string& GetChannelProductID(StoreChannel channel = YmGameConfigManager::Instance().Channel()) const;
    bool IsRemoveAdsPack() const { return product_id_internal.find("pomelune.noadspack") != std::string::npos; }

    // ---- its price
    float GetPrice() const;
    float GetPriceUS() const { return price_us; }
    void UpdateRemotePrice(float price) { remotePrice = price; }
    static int Cents(float price);
    static std::string GetPriceFormatString(); // "f0" or "f2"
    std::string GetPriceString() const;        // "4.99"
    std::string PriceText() const;             // "$4.99"
    bool IsDiscountProduct() const { return discount > 0; }
    std::string GetOrignalPriceString() const;

    // ---- what it gives
    Reward OwnGoods() const;             // by its columns
    std::optional<Reward> Goods() const; // if it were delivered now; none: it can't be
    int GetThewTotalMinutes() const { return PropsDictionary.Count(Reward::UnlimitedLives); }

    // ---- bought, and on offer
    bool IsPurchased() const;
    bool IsMarkedPurchased() const; // by its own flag, which may reset by this
    void Purchase() const;          // the flags alone, inside a booking
    void UnPurchase() const;
    bool NeedResetPurchaseStatus() const;
    std::int64_t GetPurchaseTimestamp() const;
    void UpdatePurchaseTimestamp(std::int64_t stamp) const;
    bool IsAvailable() const;
    PopupDataConfig* RefPopupDataConfig() const; // the row that names it
    bool IsCountDownProduct() const;
};

#pragma once
#include "economy/shop/ShopDataConfig.h"
#include "foundation/core/YmSingleton.h"
#include "userdata/saves/SavedGroup.h"

// Grand Opening, offered once in each new restaurant. Its price follows what the player has paid in a week, its coins the kitchen.
class NewRestaurantDataManager : public YmSingleton<NewRestaurantDataManager> {
public:
    static constexpr int PopupRow = 1400053;
    static constexpr std::string_view Family = "com.pomelune.newrestaurantspecial";

    struct : SavedGroup {
        Saved<std::string> kitchen{this, "NewRestaurantKitchenKey"}; // "2_3": what the others are about
        Saved<bool> displayed{this, "NewRestaurantDisplayedKey"};    // by the queue
        Saved<bool> purchased{this, "NewRestaurantPurchasedKey"};
    } m_Offer;

    // A copy of the product with the goods and discount of this kitchen, and the store's price as it is now.
    std::optional<ShopDataConfig> GetCurrentNewRestaurantPackConfig();
    std::optional<ShopDataConfig> GetCurrentNewRestaurantPackConfigByProductId(std::string_view productId);
    static ShopDataConfig Variant(ShopDataConfig product, int variant); // 1 to 3

    bool IsOfEarlierRestaurant() const;         // what is saved; in a newer one all begins anew
    std::int64_t GetCountDownStartTime() const; // 0: not looked at yet
    void UpdateCountDownStartTime();
    void TurnRound(); // with the popup table's rounds
    void ResetData();

    bool IsNewRestaurantPackDisplayed() const { return !IsOfEarlierRestaurant() && m_Offer.displayed; }
    bool IsNewRestaurantPackPurchased() const { return !IsOfEarlierRestaurant() && m_Offer.purchased; }
};

#pragma once
#include "economy/shop/ShopDataConfig.h"
#include "foundation/core/YmSingleton.h"

// Grand Opening, offered once in each new restaurant. Its price follows what the player has paid in a week, its coins the kitchen.
class NewRestaurantDataManager : public YmSingleton<NewRestaurantDataManager> {
public:
    static constexpr int PopupRow = 1400053;
    static constexpr std::string_view Family = "com.pomelune.newrestaurantspecial";

    // A copy of the product with the goods and discount of this kitchen, and the store's price as it is now.
    std::optional<ShopDataConfig> GetCurrentNewRestaurantPackConfig();
    std::optional<ShopDataConfig> GetCurrentNewRestaurantPackConfigByProductId(std::string_view productId);
    static ShopDataConfig Variant(ShopDataConfig product, int variant); // 1 to 3

    std::int64_t GetCountDownStartTime(); // 0: not looked at yet. In a newer restaurant all begins anew by this
    void UpdateCountDownStartTime();
    void ResetData();

    bool IsNewRestaurantPackDisplayed(); // by the queue
    void SetNewRestaurantPackDisplayed(bool displayed);
    bool IsNewRestaurantPackPurchased();
    void SetNewRestaurantPackPurchased(bool purchased);
};

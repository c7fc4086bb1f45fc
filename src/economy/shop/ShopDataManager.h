#pragma once
#include "config/game/Player.h"
#include "economy/services/Store.h"
#include "economy/shop/ShopDataConfig.h"

#include <map>
#include <span>

struct PayResult;

// The catalogue, and the one way by which any page buys or restores. It is the game's Store from the boot on.
class ShopDataManager final : public SingleTon<ShopDataManager>, public Store, public PlayerShop {
public:
    using Rows = std::vector<ShopDataConfig*>;
    static constexpr std::size_t MainPageProductCount = 6, BigSizeProductCount = 2;

    // Each delivery, and a purchase that was refused here. The buyer's own answer is that of Buy.
    Listeners<const std::string& /*page*/, bool /*success*/, const std::string& /*productID*/, const std::string& /*message*/> Delegate;
    Listeners<> CurrencyCodeDelegate; // a price has come, perhaps in another currency

    // ---- rows; a lookup gives the first that fits, on offer or not
    std::span<ShopDataConfig> ShopDataConfigs(); // none until the game's tables are loaded
    ShopDataConfig* GetProductByID(int configID);
    ShopDataConfig* GetProductByProductID(std::string_view productID) override; // ours, else a store's
    Rows GetProductByProductIDSubstring(std::string_view substring);
    Rows GetProductsByType(ShopDataConfig::Type type);
    Rows GetGiftProducts();
    Rows GetAllConfig(); // that a store can sell

    // ---- what the shop shows now
    Rows GetAllBigSizeProductConfig();
    Rows GetAllSmallSizeProductConfig();
    Rows GetMainPageProducts();
    static bool ActivityAvailable(const ShopDataConfig& cell) { return cell.IsAvailable(); }

    // ---- prices
    std::string GetCurrencyCode() const;
    void UpdateProductRemotePriceAndCurrencyCode(std::string_view productID, float price, const std::string& currencyCode);

    // ---- buying. What is delivered once the buyer is gone is shown like a restore.
    Task<std::optional<Receipt>> PurchaseItem(const ShopDataConfig* config, Order order, Ref<Object> buyer);
    void RestorePurchase(bool needLoading);

    // ---- for the delivery
    Order OrderOf(const ShopDataConfig& product); // the latest; after a kill only its extra items are known
    void ForgetOrderOf(const ShopDataConfig& product);
    bool PageWaitsFor(const ShopDataConfig& product) const {
        auto asked = m_Purchases.find(product.id);
        return asked != m_Purchases.end() && asked->second.waits && asked->second.buyer;
    }

    // ---- as Store and PlayerShop
    void OpenShop() override;
    bool IsShopOpen() override;
    std::optional<Product> Find(int id) override;
    std::optional<Product> FindByProductId(std::string_view productId) override;
    Task<std::optional<Receipt>> Buy(Order order, Ref<Object> buyer) override;
    void RestorePurchases(bool showLoading) override { RestorePurchase(showLoading); }
    void DeliverOwed() override;
    int PaidInLastWeek() override;
    bool IsPurchased(const ShopDataConfig& product) override { return product.IsPurchased(); }

private:
    // It outlives its sign, so that a late delivery finds what belongs to it.
    struct Purchase {
        Order order;
        Ref<Object> buyer;
        Completion<std::optional<Receipt>> answer = {};
        bool waits = true; // behind the sign; one at a time
    };
    struct Restore {
        bool playerAsked;
    };

    std::string remoteCurrencyCode;
    std::map<int, Purchase> m_Purchases; // by product
    std::optional<Restore> m_Restore;    // under way
    Subscription m_Sign, m_OnPayResult;

    void Init() override;
    Purchase* Waiting();
    void ShowSign();
    void EndWait(const std::optional<Receipt>& receipt = {});
    void OnNativePayResult(const PayResult& result);
};

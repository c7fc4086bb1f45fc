#pragma once
#include "economy/shop/ShopDataConfig.h"
#include "engine/core/Subscription.h"
#include "platform/phone/PhoneClass.h"

// What came of a purchase or a restore.
struct PayResult {
    bool success = false;
    std::string productId; // the store's ids, with commas between them
    bool isCDKey = false, isRestore = false;
    std::vector<const ShopDataConfig*> delivered; // now, and never before
    Receipt receipt;                              // of all those
};

// The game's side of the phone's billing: it announces the products, asks for prices, purchases and restores, and turns
// the answers into deliveries. It shows nothing.
class YmIAPManager : public YmSingleton<YmIAPManager> {
public:
    enum class ProductLogType { TypeBeforePay = 1, TypeAfterPay, TypeOther, INFO };
    static constexpr const char* JAVA_CLASS = "com.kestrum.libmediation.InAppBillingManager";

    Listeners<const PayResult&> Delegate;
    Listeners<> PayActionDelegate;
    bool IsFirstRestoreAction = true; // the one at the start, which keeps quiet

    YmIAPManager();

    // ---- requests
    void InitManager();
    void QueryProductsInfo();
    void Purchase(const std::string& productId);
    void Restore() { Billing().Call("restorePurchase"); }
    void NotifySkuFinished(const std::string& sku);

    // ---- answers
    void OnQueryResult(const std::string& data);
    void OnPurchaseSucceed(const std::string& data);
    void OnPurchaseSuccessInfo(const std::string& data);
    void OnPurchaseFailed(const std::string& data);
    void OnPurchaseVerifyFailed(const std::string& data);
    void OnPayActionSucceed(const std::string& data);

    // The one delivery. Each order is booked once, with its id as the mark, and finished only then.
    // A product that is merely owned comes without an order id.
    void ProcessProductObtain(const std::string& productId, bool isCDKey, bool isRestore, const std::string& orderIds = {});
    void DeliverOwed();    // what was bought in a save that this one has replaced
    void AdjustUserData(); // a clock that was turned ahead costs a payer nothing

    // ---- the product log, which Android stores in China ask for
    void LogPaymentInfo(ProductLogType type, const std::string& productId, const std::string& jsonInfo);
    void LogPropUse(int propType, int beforeUse, int afterUse);
    void LogDiamondUse(int beforeUse, int afterUse);
    static std::string GetIapLogData();

private:
    std::optional<PhoneClass> JavaIAPInstance;
    std::vector<std::string> m_Unreported; // orders just delivered; analytics hear of each once
    Subscription m_OnSpent;

    PhoneClass& Billing();
    static bool WasDelivered(const std::string& orderId);
    bool Deliver(const std::string& sku, const std::string& orderId, PayResult& result); // false: its order stays open
};

// Where orders turn into goods.
#include "economy/calendar/PopupManager.h"
#include "economy/lives/Lives.h"
#include "economy/shop/ProductFamily.h"
#include "economy/shop/ShopDataManager.h"
#include "economy/shop/YmIAPManager.h"
#include "engine/files/Settings.h"
#include "platform/clock/YmTimeSystem.h"
#include "userdata/analytics/StatisticsManager.h"
#include "userdata/analytics/ZRAPro_SGameEvent.h"
#include "userdata/cloud/PaidOrder.h"
#include "userdata/cloud/YmRemoteStorage.h"
#include "userdata/player/GUserData.h"
#include "userdata/player/MainSave.h"

#include <sstream>

namespace {

const std::string BuyerOf = "buyer."; // and a product: the account that has last bought it on this phone

std::string OrderKey(std::string_view orderId) { return PaidOrder::Key(PaidOrder::Delivered, orderId); }

void ReportGoods(const PayResult& result) {
    using Source = Enum_ZraProConfig_ResSourceGet;
    using Resource = Enum_ZraProConfig_ResType;
    const Reward& given = result.receipt.given;
    ZRAParam event;
    event.SetResSourcePosition(result.isCDKey ? Source::兑换码获得 : Source::内购获得);
    event.AddResouce(Resource::金币数量, given.coins).AddResouce(Resource::钻石数量, given.diamonds).PurchaseID(result.productId);
    for (auto [item, count] : given.items)
        if (Resource type = ZRAParam::PropResTypeFromPropId(item); type != Resource{}) event.AddResouce(type, count);
    ZRAPro_SGameEvent::Instance().SendEvent_ResourceGet(event);
}

} // namespace

void YmIAPManager::Purchase(const std::string& productId) {
    Settings::Set(BuyerOf + productId, PaidOrder::Account());
    Billing().Call("purchaseInApp", productId);
}

void YmIAPManager::ProcessProductObtain(const std::string& productId, bool isCDKey, bool isRestore, const std::string& orderIds) {
    YmDebug::Log("ProcessProductObtain productId:{},isCDKey:{},isRestore:{}", productId, isCDKey ? "True" : "False",
                 isRestore ? "True" : "False");
    PayResult result{.success = true, .productId = productId, .isCDKey = isCDKey, .isRestore = isRestore};
    std::string finished;
    bool anyStaysOpen = false;
    std::istringstream skus(productId), orders(orderIds);
    for (std::string sku; std::getline(skus, sku, ',');) {
        std::string orderId;
        std::getline(orders, orderId, ',');
        const bool ours = PaidOrder::IsOurs(Settings::Get(BuyerOf + sku, "")); // else it waits for them
        if (ours && Deliver(sku, orderId, result)) finished += (finished.empty() ? "" : ",") + sku;
        else anyStaysOpen = true;
    }
    if (!result.receipt.Empty()) {
        ReportGoods(result);
        AdjustUserData();
    }
    Delegate.Call(result);
    bool finishesAllOrNone = YmGameConfigManager::Instance().IsAndroidCN();
    if (!finished.empty() && !(anyStaysOpen && finishesAllOrNone)) NotifySkuFinished(finished);
}

bool YmIAPManager::WasDelivered(const std::string& orderId) { return !orderId.empty() && MainSave().HasKey(OrderKey(orderId)); }

bool YmIAPManager::Deliver(const std::string& sku, const std::string& orderId, PayResult& result) {
    using enum ProductLogType;
    if (WasDelivered(orderId)) return true;
    auto& shop = ShopDataManager::Instance();
    const ShopDataConfig* product = shop.GetProductByProductID(sku);
    std::optional<Reward> goods = product ? product->Goods() : std::nullopt;
    if (!goods) {
        std::string message = "ProcessProductObtain 错误的productId:" + sku;
        YmDebug::LogError("{}", message);
        LogPaymentInfo(INFO, sku, "msg:" + message);
        return false;
    }
    if (orderId.empty() && product->is_consume_product) { // nothing would keep it from coming twice
        YmDebug::LogError("the store hands out {} without an order", sku);
        return false;
    }

    bool flagOnly = result.isRestore && orderId.empty() && product->IsRemoveAdsPack(); // its goods came with its order
    // A pack that can be bought again has been paid for by each of its orders, whatever its mark says.
    if (!product->is_consume_product && product->IsPurchased()) {
        YmDebug::Log("当前商品已经解锁!");
        if (flagOnly) LogPaymentInfo(INFO, sku, "msg:ProcessProductObtain 当前商品已经解锁,跳过发货-->:" + sku);
        return true;
    }
    LogPaymentInfo(TypeBeforePay, sku, GetIapLogData());
    if (flagOnly) {
        LogPaymentInfo(INFO, sku, "msg:skip reward," + sku + " restore action!");
        goods = Reward();
    }

    Store::Order order = shop.OrderOf(*product);
    (*goods += order.extra).bought = true;
    auto receipt = Booking::Give("purchase", *goods, [&] {
        if (!orderId.empty()) MainSave().WriteString(OrderKey(orderId), PaidOrder::Text(sku, orderId));
        product->Purchase();
        StatisticsManager::Instance().IncreaseEventCount(StatisticsCountEventType::付费次数, 1);
        GUserData::Instance().UpdateLastPurchaseTime(YmTimeSystem::GetCurrentDateTime());
        ProductFamily::Of(*product).OnDelivered(*product, result.isRestore || !shop.PageWaitsFor(*product));
        if (order.marks) order.marks();
        shop.ForgetOrderOf(*product);
    });
    if (!receipt) return false;
    if (result.delivered.empty()) result.receipt = *receipt;
    else result.receipt += *receipt;
    result.delivered.push_back(product);
    m_Unreported.push_back(orderId);
    LogPaymentInfo(TypeAfterPay, sku, GetIapLogData());
    return true;
}

void YmIAPManager::DeliverOwed() {
    if (!YmRemoteStorage::Instance().IsOwn()) return; // the goods would come into a guest's or another account's save
    PayResult result{.success = true, .isRestore = true};
    for (const YmKVDataBase::Entry& owed : MainSave().ReadAllData(PaidOrder::Owed)) {
        const PaidOrder order(owed.value);
        if (PaidOrder::IsOurs(order.buyer) && Deliver(order.product, order.id, result)) MainSave().Delete(owed.key);
    }
    if (!result.delivered.empty()) Delegate.Call(result);
}

void YmIAPManager::AdjustUserData() {
    if (Lives::ForgetTimeAhead()) ZRAPro_SGameEvent::Instance().SendEvent_LifeErrorInfo("用户付费,检测到调了时间,清除上次恢复时间");
    PopupManager::Instance().TurnRounds();
}

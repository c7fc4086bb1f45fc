#include "economy/shop/YmIAPManager.h"

#include "economy/shop/ShopDataManager.h"
#include "engine/files/Json.h"
#include "platform/clock/YmTimeSystem.h"
#include "platform/phone/SDKMessageHandler.h"
#include "userdata/analytics/StatisticsManager.h"
#include "userdata/analytics/ZRAPro_SGameEvent.h"
#include "userdata/player/GUserData.h"
#include "userdata/player/Progress.h"
#include "userdata/saves/AllOrNothing.h"
#include "userdata/saves/CloudSave.h"

#include <charconv>
#include <cmath>
#include <nlohmann/json.hpp>

namespace {

using Key = GUserData::Key;
constexpr const char* UnknownFailure = "purchase failed with Unknow error!";
constexpr int PlayerQuit = 100; // an error code

// A member as text, whatever its type; empty when it is missing.
std::string Member(const Json& json, const char* name) {
    auto found = json.find(name);
    return found == json.end() || found->is_null() ? "" : found->is_string() ? found->get<std::string>() : found->dump();
}

int Number(const Json& json, const char* name) {
    if (auto number = ReadNumber(Member(json, name))) return *number;
    throw std::runtime_error(fmt::format("\"{}\" is no whole number", name));
}

template <class Read>
void Reading(std::string_view handler, const std::string& data, Read read) {
    try {
        read(Json::parse(data));
    } catch (const std::exception& error) { YmDebug::LogError("{} error:{}", handler, error.what()); }
}

ZRAParam PurchaseEvent(const std::string& sku, const std::string& handle) {
    auto& shop = ShopDataManager::Instance();
    ZRAParam event;
    event.PurchaseID(sku).AddParam("purchase_handle", handle);
    if (auto* product = shop.GetProductByProductID(sku))
        event.AddParam("purchase_price", product->GetPrice()).AddParam("dollar", product->price_us);
    return event.AddParam("purchase_currency", shop.GetCurrencyCode());
}

std::string ItemName(int item) {
    std::string name(NameOf(Reward::Item(item)));
    return name.empty() ? std::to_string(item) : name;
}

} // namespace

YmIAPManager::YmIAPManager() {
    constexpr std::pair<const char*, void (YmIAPManager::*)(const std::string&)> handlers[] = {
        {"HandleIABQueryResult", &YmIAPManager::OnQueryResult},           {"HandleIABPositive", &YmIAPManager::OnPurchaseSucceed},
        {"HandleIABPositiveInfo", &YmIAPManager::OnPurchaseSuccessInfo},  {"HandleIABNegative", &YmIAPManager::OnPurchaseFailed},
        {"HandleIABVerifyFailed", &YmIAPManager::OnPurchaseVerifyFailed}, {"HandleIABPaySuccessAction", &YmIAPManager::OnPayActionSucceed},
    };
    for (auto [message, handler] : handlers) SDKMessageHandler::Instance().On(message, std::bind_front(handler, this));

    m_OnSpent = GUserData::Instance().OnBalanceChanged().Add([this](const BalanceChange& change) {
        if (change.change >= 0) return;
        AllOrNothing::Afterwards([this, change] {
            if (change.key == Key::S_钻石) LogDiamondUse(change.before, change.after);
            if (change.key == Key::S_道具数量) LogPropUse(change.sub, change.before, change.after);
        });
    });
}

// ---------------------------------------------------------------- requests

PhoneClass& YmIAPManager::Billing() {
    if (!JavaIAPInstance) InitManager();
    return *JavaIAPInstance;
}

void YmIAPManager::InitManager() {
    Json products = Json::array();
    for (const ShopDataConfig* product : ShopDataManager::Instance().GetAllConfig())
        if (auto& sku = product->GetChannelProductID(); !sku.empty())
            products.push_back(Json{{"sku", sku}, {"type", int(product->is_consume_product)}});
    JavaIAPInstance.emplace(JAVA_CLASS).Call("instance");
    JavaIAPInstance->Call("setup", JsonText(products));
    QueryProductsInfo();
}

void YmIAPManager::QueryProductsInfo() {
    YmDebug::Log("发起货币查询!");
    Billing().Call("queryPurchase");
}

void YmIAPManager::NotifySkuFinished(const std::string& sku) {
    if (YmGameConfigManager::Instance().IsAndroidCN()) Billing().Call("consumeOrder");
    else Billing().Call("notifySkuFinished", sku);
}

// ---------------------------------------------------------------- answers

void YmIAPManager::OnQueryResult(const std::string& data) {
    Reading("OnQueryResult", data, [](const Json& answer) {
        if (Member(answer, "msg").empty()) return;
        for (const Json& entry : answer.at("msg")) {
            std::string micros = Member(entry, "price_amount_micros"), code = Member(entry, "price_currency_code");
            double price = -1;
            bool read = std::from_chars(micros.data(), micros.data() + micros.size(), price).ptr == micros.data() + micros.size();
            if (!read || !std::isfinite(price) || price < 0 || code.empty())
                YmDebug::LogError("the store's price makes no sense: {}", entry.dump());
            else ShopDataManager::Instance().UpdateProductRemotePriceAndCurrencyCode(Member(entry, "productId"), float(price / 1e6), code);
        }
    });
}

void YmIAPManager::OnPurchaseSucceed(const std::string& data) {
    YmDebug::Log("YmIAPManager OnPurchaseSucceed :{}", data);
    Json answer = Json::parse(data, nullptr, false);
    std::string ids = Member(answer, "msg"), freeRestore = Member(answer, "freeRestore");
    if (ids.empty()) return YmDebug::LogError("OnPurchaseSucceed 严重错误! 返回的json数据有误! data is:{} ", data);
    bool restore = !freeRestore.empty() && freeRestore != "no" && freeRestore != "false";
    ProcessProductObtain(ids, false, restore, Member(answer, "orderIds"));
    if (restore) IsFirstRestoreAction = false;
}

void YmIAPManager::OnPurchaseSuccessInfo(const std::string& data) {
    Reading("OnPurchaseSuccessInfo", data, [this](const Json& answer) {
        if (!answer.contains("data")) return;
        const Json& order = answer.at("data");
        std::string sku = order.at("sku"), orderId = order.at("orderId");
        int sandbox = Number(order, "sandbox");
        const ShopDataConfig* product = ShopDataManager::Instance().GetProductByProductID(sku);
        if (!product || (!std::erase(m_Unreported, orderId) && WasDelivered(orderId))) return;

        using enum ZRAPro_SGameEvent::ZRA_USER_EVENT;
        auto& analytics = ZRAPro_SGameEvent::Instance();
        analytics.SendEvent_Purchase(
            PurchaseEvent(sku, "success").AddParam("purchase_order_id", orderId).AddParam("purchase_type", sandbox));
        if (StatisticsManager::Instance().GetEventCount(StatisticsCountEventType::付费次数) == 1) {
            MapPlace place = MapPlace::Latest().value_or(MapPlace());
            analytics.SendUserEvent(USER_SETONCE, ZRAParam()
                                                      .AddParam("first_purcharse_date", YmTimeSystem::GetTimeStamp())
                                                      .AddParam("first_purcharse_world", place.world)
                                                      .AddParam("first_purcharse_kitchen", place.kitchen)
                                                      .AddParam("first_purcharse_level", place.level)
                                                      .AddParam("first_purcharse_name", product->description)
                                                      .AddParam("first_purcharse_idollar", product->price_us)
                                                      .AddParam("first_purchase_type", sandbox));
        }
        analytics.SendUserEvent(USER_ADD, ZRAParam().AddParam("total_pur_cnt", 1).AddParam("total_pur_dollar", product->price_us));
        CloudSave::Commit();
    });
}

void YmIAPManager::OnPurchaseFailed(const std::string& data) {
    YmDebug::Log("HandleIABNegative {}", data);
    auto notify = [this](bool restore) { Delegate.Call({.productId = UnknownFailure, .isRestore = restore}); };
    if (data.empty()) return notify(true);
    Reading("OnPurchaseFailed", data, [&](const Json& answer) {
        if (answer.at("type") == "json") {
            notify(false);
            int code = Number(answer.at("data"), "errorCode");
            std::string handle = code == PlayerQuit ? "quit" : fmt::format("failed{}", code);
            return ZRAPro_SGameEvent::Instance().SendEvent_Purchase(PurchaseEvent(answer.at("data").at("sku"), handle));
        }
        bool restore = Member(answer, "isRestore") == "true" || Member(answer, "isRestore") == "yes";
        if (restore) YmDebug::Log("OnPurchaseFailed isRestore");
        notify(restore);
        if (restore) IsFirstRestoreAction = false;
    });
}

void YmIAPManager::OnPurchaseVerifyFailed(const std::string& data) {
    Delegate.Call({.productId = UnknownFailure});
    Reading("OnPurchaseVerifyFailed", data, [](const Json& answer) {
        if (answer.at("type") != "json") return;
        YmDebug::Log("OnPurchaseVerifyFailed {}", Number(answer.at("data"), "errorCode"));
        ZRAPro_SGameEvent::Instance().SendEvent_Purchase(PurchaseEvent(answer.at("data").at("sku"), "verify_failed"));
    });
}

void YmIAPManager::OnPayActionSucceed(const std::string& data) {
    YmDebug::Log("HandleIABPaySuccessAction {}", data);
    PayActionDelegate.Call();
}

// ---------------------------------------------------------------- the product log

void YmIAPManager::LogPaymentInfo(ProductLogType type, const std::string& productId, const std::string& jsonInfo) {
    if (YmGameConfigManager::Instance().IsAndroidCN()) Billing().Call("logProductInfo", int(type), productId, jsonInfo);
}

void YmIAPManager::LogPropUse(int propType, int beforeUse, int afterUse) {
    LogPaymentInfo(
        ProductLogType::TypeOther, "",
        fmt::format("类型:道具_{},消耗前:{},消耗数量:{},消耗后:{}", ItemName(propType), beforeUse, beforeUse - afterUse, afterUse));
}

void YmIAPManager::LogDiamondUse(int beforeUse, int afterUse) {
    LogPaymentInfo(ProductLogType::TypeOther, "",
                   fmt::format("类型:钻石,消耗前:{},消耗数量:{},消耗后:{}", beforeUse, beforeUse - afterUse, afterUse));
}

std::string YmIAPManager::GetIapLogData() {
    if (auto& build = YmGameConfigManager::Instance(); !build.IsAndroidCN() && !build.IsHarmony()) return {};
    auto& save = GUserData::Instance();
    std::string text = fmt::format("Diamond:{}", save.GetConfigValueIntP1(Key::S_钻石));
    for (auto [item, name] : MembersOf(Reward::Item{}))
        if (int count = save.GetItemCount(Reward::Item(item)); count > 0) text += fmt::format(",{}:{}", name, count);
    return text;
}

#include "platform/store/LocalStore.h"

#include "engine/core/Service.h"
#include "engine/files/Json.h"
#include "engine/frame/Time.h"
#include "foundation/core/Lists.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "platform/store/StoreSheet.h"

#include <cmath>
#include <nlohmann/json.hpp>

namespace {

using Outcome = LocalPhone::Outcome;
constexpr int Cancelled = 100, Failed = 3; // error codes

LocalPhone& Phone() { return LocalPhone::Instance(); }
Files::Path LedgerFile() { return Phone().ServerFolder() / "store.json"; }
void Send(const std::string& message, const Json& data, double seconds = 0) { Phone().Send(message, JsonText(data), seconds); }

void Refuse(const std::string& sku, int code) {
    Send("HandleIABNegative", Json{{"type", "json"}, {"data", Json{{"sku", sku}, {"errorCode", code}}}});
}

std::optional<StoreListings::Listing> ListingOf(const std::string& sku) {
    auto* listings = Service<StoreListings>::Get();
    return listings ? listings->Find(sku) : std::nullopt;
}

} // namespace

void LocalStore::Order::Describe(Fields& f) { f("id", &id), f("sku", &sku), f("open", &open), f("consumable", &consumable); }
void LocalStore::Ledger::Describe(Fields& f) { f("placed", &placed), f("orders", &orders); }

LocalStore& LocalStore::Instance() { return Instances::Of<LocalStore>(); }

LocalStore::LocalStore() {
    auto add = [](const char* method, std::function<void(const std::string&)> does) {
        Phone().Add(Class, method, [does](auto& a) { return does(a.empty() ? "" : TextOf(a[0])), PhoneValue(); });
    };
    add("instance", [](auto&) {});
    add("logProductInfo", [](auto&) {});
    add("setup", [this](auto& products) { SetUp(products); });
    add("queryPurchase", [this](auto&) { AnswerPrices(); });
    add("purchaseInApp", [this](auto& sku) { Sell(sku).Forget(); });
    add("restorePurchase", [this](auto&) { Restore().Forget(); });
    add("notifySkuFinished", [this](auto& skus) { Finish(skus); });
    add("consumeOrder", [this](auto&) { Finish({}); });
}

LocalStore::Ledger LocalStore::Read() {
    Ledger ledger;
    if (auto text = Files::Read(LedgerFile()); text && !ReadJsonText(ledger, *text, LedgerFile().string())) {
        Files::SetAside(LedgerFile());
        return {};
    }
    return ledger;
}

bool LocalStore::Write(const Ledger& ledger) { return Files::Replace(LedgerFile(), WriteJsonText(ledger, true)); }

// ---------------------------------------------------------------- products and prices

void LocalStore::SetUp(const std::string& products) {
    m_Products.clear();
    for (const Json& product : Json::parse(products)) m_Products.emplace_back(product.at("sku"), product.at("type") == 1);
}

std::optional<std::pair<double, std::string>> LocalStore::PriceOf(const std::string& sku) {
    static const std::map<std::string, double> aDollar = {{"JPY", 150}, {"KRW", 1400}, {"BRL", 5}, {"INR", 85}}; // else one
    auto listing = ListingOf(sku);
    if (!listing) return {};
    std::string code = Phone().ScriptOf("prices").text;
    if (code.size() != 3) code = YmGameConfigManager::Instance().IsChannelCN() ? "CNY" : "USD";
    auto rate = aDollar.find(code);
    return std::pair(code == "CNY"           ? listing->yuan
                     : rate == aDollar.end() ? listing->dollars
                                             : std::round(listing->dollars) * rate->second,
                     code);
}

void LocalStore::AnswerPrices() {
    auto [outcome, text, seconds, given] = Phone().ScriptOf("prices");
    if (outcome == Outcome::Silent) return;
    if (text.starts_with('{')) return Phone().Send("HandleIABQueryResult", text, seconds);
    Json prices = Json::array();
    for (auto& [sku, consumable] : m_Products)
        if (auto price = PriceOf(sku); price && outcome == Outcome::Ok && text != "cancel")
            prices.push_back(Json{{"productId", sku},
                                  {"price_currency_code", price->second},
                                  {"price_amount_micros", std::to_string(std::llround(price->first * 100) * 10'000)}});
    for (int times = text == "twice" ? 2 : 1; times--;) Send("HandleIABQueryResult", Json{{"msg", prices}}, seconds);
}

// ---------------------------------------------------------------- orders

Task<> LocalStore::Sell(std::string sku) {
    auto [outcome, text, seconds, given] = Phone().ScriptOf("purchase");
    if (outcome == Outcome::Silent) co_return;
    bool pays = outcome == Outcome::Ok && text != "cancel";
    if (pays && !text.empty() && text != "twice" && !text.starts_with('{')) sku = text;
    if (!given && !std::ranges::count(Orders(), sku, &Order::sku)) {
        auto [amount, code] = PriceOf(sku).value_or(std::pair(0., ""));
        std::string price = fmt::format("{:.{}f} {}", amount, amount == std::round(amount) ? 0 : 2, code);
        pays = co_await StoreSheet::Ask(ListingOf(sku).value_or(StoreListings::Listing()).name, sku, price);
    }
    std::optional<Order> order = pays ? Place(sku) : std::nullopt;
    co_await Milliseconds(int(seconds * 1000));
    if (order) co_await HandOut({*order}, false, text);
    else Refuse(sku, pays || outcome == Outcome::Failed ? Failed : Cancelled);
}

// Nobody pays twice for what is open or owned.
std::optional<LocalStore::Order> LocalStore::Place(const std::string& sku) {
    Ledger ledger = Read();
    if (auto known = std::ranges::find(ledger.orders, sku, &Order::sku); known != ledger.orders.end()) return *known;
    bool consumable = !std::ranges::count(m_Products, std::pair(sku, false));
    Order order{fmt::format("{}-{}", Time::ClockUtc().Text("yyyyMMddHHmmss"), ++ledger.placed), sku, true, consumable};
    ledger.orders.push_back(order);
    return Write(ledger) ? std::optional(order) : std::nullopt;
}

Task<> LocalStore::Restore() {
    auto [outcome, text, seconds, given] = Phone().ScriptOf("restore");
    if (outcome == Outcome::Silent) co_return;
    co_await Milliseconds(int(seconds * 1000));
    std::vector<Order> orders = Orders();
    if (!text.empty() && text != "twice") orders = {{.sku = text, .open = false}};
    if (orders.empty() || outcome == Outcome::Failed || text == "cancel")
        Send("HandleIABNegative", Json{{"type", "restore"}, {"isRestore", "true"}});
    else co_await HandOut(orders, true, text);
}

// One answer at a time: "consumeOrder" names no order, and must not finish one that an earlier answer left open.
Task<> LocalStore::HandOut(std::vector<Order> orders, bool restore, std::string script) {
    while (m_Answering) co_await NextFrame();
    m_HandedOut.clear();
    if (script.starts_with('{')) co_return Phone().Send("HandleIABPositive", script);
    std::string skus, ids;
    for (const Order& order : orders) {
        const char* comma = skus.empty() ? "" : ",";
        skus += comma + order.sku;
        ids += comma + (order.open ? order.id : "");
        m_HandedOut.insert(order.id);
    }
    if (!restore) Phone().Send("HandleIABPaySuccessAction", skus);
    for (int times = script == "twice" ? 2 : 1; times--;)
        Send("HandleIABPositive", Json{{"msg", skus}, {"freeRestore", restore ? "yes" : "no"}, {"orderIds", ids}});
    for (const Order& order : orders)
        if (order.open) Send("HandleIABPositiveInfo", Json{{"data", Json{{"sku", order.sku}, {"orderId", order.id}, {"sandbox", "1"}}}});
    m_Answering = true;
    co_await NextFrame();
    m_Answering = false;
}

void LocalStore::Finish(const std::string& skus) {
    Ledger ledger = Read();
    bool changed = false;
    for (Order& order : ledger.orders)
        if (order.open && m_HandedOut.contains(order.id) && (skus.empty() || std::ranges::count(ReadNames(skus), order.sku)))
            order.open = false, changed = true;
    std::erase_if(ledger.orders, [](const Order& order) { return !order.open && order.consumable; });
    if (changed) Write(ledger);
}

#include "economy/shop/ShopDataManager.h"

#include "config/game/TableRows.h"
#include "economy/calendar/PopupEntry.h"
#include "economy/rewards/RestoreRewardDialog.h"
#include "economy/shop/pages/RemoveAdsSuccessDialog.h"
#include "economy/shop/pages/Shop.h"
#include "economy/shop/PayRecords.h"
#include "economy/shop/ProductFamily.h"
#include "economy/shop/YmIAPManager.h"
#include "foundation/core/YmDebug.h"
#include "platform/store/LocalStore.h"
#include "ui/dialogs/Turn.h"
#include "ui/messages/FloatTips.h"
#include "ui/messages/MessageTips.h"
#include "ui/messages/OperationLoading.h"
#include "ui/messages/SupportDesk.h"
#include "ui/words/TextId.h"
#include "userdata/analytics/StatisticsManager.h"
#include "userdata/player/MainSave.h"
#include "userdata/saves/AllOrNothing.h"
#include "userdata/start/BootMoment.h"

namespace {

using Type = ShopDataConfig::Type;
using Rows = ShopDataManager::Rows;

const TextId PleaseWait{9200025}, NoConnection{9100026}, TryLater{9100090}, Ok{9100004};
const TextId Bought{9100029}, Restored{9100030}, NothingToRestore{9100031};

std::string ExtraKey(const ShopDataConfig& product) { return fmt::format("OrderedExtra_{}", product.id); }
void SayNoNetwork() { CharacterMessageTips::ShowMessage(NoConnection, TryLater, Ok, 0); }

Task<> SayBought() { // after the goods, which it would cover
    Turn turn(Turn::Dialogs);
    co_await turn.Comes();
    FloatTips::ShowTips(Bought());
}

template <class Fits>
Rows Where(Fits fits) {
    Rows rows;
    for (ShopDataConfig& row : ShopDataManager::Instance().ShopDataConfigs())
        if (fits(row)) rows.push_back(&row);
    return rows;
}

template <class Fits>
ShopDataConfig* First(Fits fits) {
    auto rows = ShopDataManager::Instance().ShopDataConfigs();
    auto found = std::ranges::find_if(rows, fits);
    return found == rows.end() ? nullptr : &*found;
}

Rows Sorted(Rows rows, int ShopDataConfig::* column) {
    std::ranges::stable_sort(rows, {}, column);
    return rows;
}

bool OnShelf(const ShopDataConfig& row) {
    return (row.ProductType_enum == Type::Shop || row.ProductType_enum == Type::Both) && row.IsAvailable();
}

std::optional<Store::Product> ProductOf(const ShopDataConfig* row) {
    if (!row) return {};
    return Store::Product{row->id,
                          row->product_id_internal,
                          row->Goods().value_or(Reward()),
                          row->GetPrice(),
                          row->discount,
                          row->PriceText(),
                          row->IsPurchased(),
                          row->description};
}

void ReportPayments(const PayResult& result) {
    using Event = StatisticsManager::Event;
    int count = StatisticsManager::Instance().GetEventCount(StatisticsCountEventType::付费次数) - int(result.delivered.size());
    for (const ShopDataConfig* product : result.delivered) {
        if (auto* records = Service<PayRecords>::Get()) records->PaySuccess(ShopDataConfig::Cents(product->price_us), product->id);
        if (auto* check = Service<RealNameCheck>::Get()) check->PhurchaseSucesss(ShopDataConfig::Cents(product->GetPrice()));
        if (++count <= 2) StatisticsManager::Send(count == 1 ? Event::付费过的用户 : Event::付费过两次的用户);
    }
}

Task<> ShowRestoreSummary(PayResult result) {
    for (const ShopDataConfig* product : result.delivered) ProductFamily::Of(*product).ShowRestored(*product);
    bool NeedRestoreRemoveAds = std::ranges::count(result.delivered, ShopDataConfig::NoAdsPack, &ShopDataConfig::product_id_internal);
    co_await RestoreRewardDialog::ShowReward(result.receipt, {.autoCollection = true, .title = Restored()});
    if (NeedRestoreRemoveAds) RemoveAdsSuccessDialog::Show();
}

// What the maker would have entered at a real store.
struct Listings final : StoreListings {
    std::optional<Listing> Find(const std::string& sku) override {
        const ShopDataConfig* row = ShopDataManager::Instance().GetProductByProductID(sku);
        return row ? std::optional(Listing{row->name_id, row->price_us, row->price_cn}) : std::nullopt;
    }
};

const BootMoment opening(BootMoment::SaveSettled, [] {
    auto& shop = ShopDataManager::Instance();
    if (!Service<Store>::Get()) Service<Store>::Set(&shop);
    Service<PlayerShop>::Set(&shop);
    Service<StoreListings>::Set(&Instances::Of<Listings>());
    YmIAPManager::Instance().InitManager();
});

} // namespace

void ShopDataManager::Init() {
    LocalStore::Instance();
    m_OnPayResult = YmIAPManager::Instance().Delegate.Add([this](const PayResult& result) { OnNativePayResult(result); });
}

// ---------------------------------------------------------------- rows

std::span<ShopDataConfig> ShopDataManager::ShopDataConfigs() { return TableRows<ShopDataConfig>("ShopDataConfig"); }

ShopDataConfig* ShopDataManager::GetProductByID(int configID) {
    return First([&](auto& row) { return row.id == configID; });
}

ShopDataConfig* ShopDataManager::GetProductByProductID(std::string_view id) {
    if (id.empty()) return nullptr;
    if (auto* row = First([&](auto& row) { return row.product_id_internal == id; })) return row;
    if (auto* row = First([&](auto& row) { return row.GetChannelProductID() == id; })) return row;
    return First([&](auto& row) {
        return row.product_id_android_oversea == id || row.product_id_ios_oversea == id || row.product_id_ios_cn == id ||
               row.product_id_android_cn == id || row.product_id_android_wx == id;
    });
}

Rows ShopDataManager::GetProductByProductIDSubstring(std::string_view substring) {
    return Where([&](auto& row) { return row.product_id_internal.find(substring) != std::string::npos; });
}

Rows ShopDataManager::GetProductsByType(Type type) {
    return Where([&](auto& row) { return row.ProductType_enum == type; });
}

Rows ShopDataManager::GetGiftProducts() {
    Rows rows = GetProductsByType(Type::Popup);
    std::ranges::copy(GetProductsByType(Type::Both), std::back_inserter(rows));
    return rows;
}

Rows ShopDataManager::GetAllConfig() {
    return Where([](auto& row) { return !row.product_id_internal.empty(); });
}

Rows ShopDataManager::GetAllBigSizeProductConfig() {
    return Sorted(Where([](auto& row) { return row.big_size && OnShelf(row); }), &ShopDataConfig::priority);
}

Rows ShopDataManager::GetAllSmallSizeProductConfig() {
    auto shown = [](auto& row) { return row.ProductType_enum == Type::Activity ? ActivityAvailable(row) : !row.big_size && OnShelf(row); };
    return Sorted(Where(shown), &ShopDataConfig::priority);
}

Rows ShopDataManager::GetMainPageProducts() {
    Rows page;
    auto take = [&](Rows rows, std::size_t most) {
        for (ShopDataConfig* row : Sorted(std::move(rows), &ShopDataConfig::position))
            if (row->position && most) {
                page.push_back(row);
                --most;
            }
    };
    take(GetAllBigSizeProductConfig(), BigSizeProductCount);
    take(GetAllSmallSizeProductConfig(), MainPageProductCount - BigSizeProductCount);
    return page;
}

// ---------------------------------------------------------------- prices

std::string ShopDataManager::GetCurrencyCode() const {
    if (!remoteCurrencyCode.empty()) return remoteCurrencyCode;
    return YmGameConfigManager::Instance().IsChannelCN() ? "CNY" : "USD";
}

void ShopDataManager::UpdateProductRemotePriceAndCurrencyCode(std::string_view productID, float price, const std::string& currencyCode) {
    if (ShopDataConfig* product = GetProductByProductID(productID)) product->UpdateRemotePrice(price);
    else YmDebug::Log("商品id错误!");
    remoteCurrencyCode = currencyCode;
    CurrencyCodeDelegate.Call();
}

// ---------------------------------------------------------------- buying

Task<std::optional<Receipt>> ShopDataManager::PurchaseItem(const ShopDataConfig* config, Order order, Ref<Object> buyer) {
    auto refuse = [&](const std::string& message) {
        Delegate.Call(order.page, false, config ? config->product_id_internal : "error productInfo", message);
        return std::nullopt;
    };
    if (!LocalPhone::Instance().IsNetworkReachable()) {
        SayNoNetwork();
        co_return std::nullopt;
    }
    if (Waiting()) co_return std::nullopt;
    if (!config) co_return refuse("支付数据不能为空!");
    YmDebug::Log("purchase: {}", config->product_id_internal);
    if (config->IsPurchased()) co_return refuse("当前商品已经解锁!");
    if (auto* check = Service<RealNameCheck>::Get(); check && !check->CanPayPirce(int(config->GetPrice()) * 100))
        co_return refuse("超过用户支付上限!");

    std::string extra;
    for (auto [item, count] : order.extra.items) extra += fmt::format("{}{}_{}", extra.empty() ? "" : ",", int(item), count);
    if (extra.empty()) MainSave().Delete(ExtraKey(*config));
    else MainSave().WriteString(ExtraKey(*config), extra);
    order.id = config->id;
    const auto answer = (m_Purchases[config->id] = {std::move(order), std::move(buyer)}).answer;

    ShowSign();
    YmDebug::Log("purchase chanel: {}", config->GetChannelProductID());
    YmIAPManager::Instance().Purchase(config->GetChannelProductID());
    co_return co_await answer;
}

void ShopDataManager::DeliverOwed() { YmIAPManager::Instance().DeliverOwed(); }

void ShopDataManager::RestorePurchase(bool needLoading) {
    m_Restore = Restore{needLoading || (m_Restore && m_Restore->playerAsked)};
    if (needLoading) ShowSign();
    YmIAPManager::Instance().Restore();
}

Store::Order ShopDataManager::OrderOf(const ShopDataConfig& product) {
    if (auto known = m_Purchases.find(product.id); known != m_Purchases.end()) return known->second.order;
    return {.id = product.id, .extra = {.items = ItemList::Read(MainSave().ReadString(ExtraKey(product)), "an order's extra")}};
}

void ShopDataManager::ForgetOrderOf(const ShopDataConfig& product) {
    MainSave().Delete(ExtraKey(product));
    AllOrNothing::Afterwards([this, id = product.id] {
        auto delivered = m_Purchases.find(id);
        if (delivered == m_Purchases.end()) return;
        if (delivered->second.waits)
            delivered->second.order = {.id = id, .page = delivered->second.order.page}; // its page hears of it next
        else m_Purchases.erase(delivered);
    });
}

ShopDataManager::Purchase* ShopDataManager::Waiting() {
    auto found = std::ranges::find_if(m_Purchases, [](auto& entry) { return entry.second.waits; });
    return found == m_Purchases.end() ? nullptr : &found->second;
}

void ShopDataManager::ShowSign() {
    m_Sign.End();
    m_Sign = OperationLoading::ShowPatiently(PleaseWait, [this] {
        if (m_Restore) m_Restore->playerAsked = false;
        EndWait();
        SayNoNetwork();
    });
}

void ShopDataManager::EndWait(const std::optional<Receipt>& receipt) {
    m_Sign.End();
    Purchase* purchase = Waiting();
    if (!purchase) return;
    purchase->waits = false;
    Completion answer = purchase->answer;
    answer.Set(std::exchange(purchase->buyer, nullptr) ? receipt : std::nullopt);
}

void ShopDataManager::OnNativePayResult(const PayResult& result) {
    YmDebug::Log("OnNativePayResult: status:{} productId:{}", result.success ? "True" : "False", result.productId);
    const ShopDataConfig* first = result.delivered.empty() ? nullptr : result.delivered[0];
    bool awaited = !result.isRestore && first && PageWaitsFor(*first);
    const std::optional<Restore> restore = result.isRestore ? std::exchange(m_Restore, std::nullopt) : std::nullopt;
    const bool playerAsked = restore && restore->playerAsked;
    const ShopDataConfig* named = GetProductByProductID(result.productId);
    const Purchase* buying = Waiting();
    const bool endsWait =
        buying ? !restore && (!named || named->id == buying->order.id) : playerAsked; // else it answers an earlier request
    const std::string page = awaited ? buying->order.page : "";
    ReportPayments(result);

    if (endsWait) EndWait(awaited ? std::optional(result.receipt) : std::nullopt);
    if (!first) {
        if (playerAsked || (result.isRestore && !YmIAPManager::Instance().IsFirstRestoreAction)) FloatTips::ShowTips(NothingToRestore());
        return;
    }
    for (const ShopDataConfig* product : result.delivered) // without a page when none waited for it
        Delegate.Call(page, true, product->product_id_internal, "success!");
    if (!awaited) ShowRestoreSummary(result).Forget(); // last: it gives the bar back as the pages have left it
    else if (!first->is_consume_product && !first->IsRemoveAdsPack()) SayBought().Forget();
    PopupEntry::RebuildIcons();
}

// ---------------------------------------------------------------- as Store

void ShopDataManager::OpenShop() { Shop::Show().Forget(); }
bool ShopDataManager::IsShopOpen() { return YmUIDialogManager::GetDialog<Shop>(); }
std::optional<Store::Product> ShopDataManager::Find(int id) { return ProductOf(GetProductByID(id)); }
std::optional<Store::Product> ShopDataManager::FindByProductId(std::string_view id) { return ProductOf(GetProductByProductID(id)); }

Task<std::optional<Receipt>> ShopDataManager::Buy(Order order, Ref<Object> buyer) {
    const ShopDataConfig* product = GetProductByID(order.id);
    return PurchaseItem(product, std::move(order), std::move(buyer));
}

int ShopDataManager::PaidInLastWeek() {
    auto* records = Service<PayRecords>::Get();
    return records ? records->PaidInLastWeek() : 0;
}

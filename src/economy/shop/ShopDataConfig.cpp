#include "economy/shop/ShopDataConfig.h"

#include "economy/calendar/PopupManager.h"
#include "economy/shop/CurrencyCodeUpdater.h"
#include "economy/shop/ProductFamily.h"
#include "economy/shop/ShopDataManager.h"
#include "foundation/core/YmStringExtensions.h"
#include "platform/clock/YmTimeSystem.h"
#include "userdata/player/GUserData.h"
#include "userdata/player/MainSave.h"

#include <cmath>

using namespace Stamps;

namespace {

constexpr int LastPriority = 99;

std::string StampKey(int id) { return fmt::format("PurchaseRecordPrefix{}", id); }
std::string Written(float price) { return fmt::format("{:.{}f}", price, ShopDataConfig::GetPriceFormatString() == "f0" ? 0 : 2); }

bool PeriodIsOver(ShopDataConfig::Refresh refresh, Stamp bought, Stamp now) {
    using enum Enum_ShopDataConfig_PurchaseRefreshType;
    if (refresh != 不刷新 && bought > now + Day) return true; // by a clock that was wrong
    Stamp days = DayNumber(now) - DayNumber(bought);
    switch (refresh) {
    case 每周六0点刷新: return now - bought >= FirstAfter(Saturday, bought) - Midnight(bought); // at the hour of the purchase
    case 每天0点刷新: return days >= 1;
    case 每30天刷新: return days >= 30;
    case 每14天刷新: return days >= 14;
    case 每7天刷新: return days >= 7;
    case 每月1号0点刷新: return FirstOfMonth(now) > FirstOfMonth(bought);
    case 每周一0点刷新: return now >= FirstAfter(Monday, bought);
    case 不刷新: break;
    }
    return false;
}

} // namespace

void ShopDataConfig::Describe(Fields& f) {
    f("id", &id), f("ProductType", &ProductType_enum), f("name_id", &name_id).To("text"), f("is_consume_product", &is_consume_product);
    f("description", &description), f("price_cn", &price_cn), f("price_us", &price_us), f("badge_id", &badge_id).To("text");
    f("discount", &discount), f("PurchaseRefreshType", &PurchaseRefreshType_enum), f("props", &props).To("items");
    f("diamond", &diamond), f("coin", &coin), f("avatars", &avatars), f("remove_ads", &remove_ads);
    f("position", &position), f("big_size", &big_size), f("priority", &priority), f("product_id_internal", &product_id_internal);
    f("product_id_android_oversea", &product_id_android_oversea), f("product_id_ios_oversea", &product_id_ios_oversea);
    f("product_id_ios_cn", &product_id_ios_cn), f("product_id_android_cn", &product_id_android_cn);
    f("product_id_android_wx", &product_id_android_wx);
}

void ShopDataConfig::Derive() {
    if (!priority) priority = LastPriority;
    PropsDictionary = ItemList::Read(props, fmt::format("商品道具列表数据配置错误: product id is {}", id));
    AvatarsList = SplitToIntList(avatars);
}

const std::string& ShopDataConfig::GetChannelProductID(StoreChannel channel) const {
    switch (channel) {
    case StoreChannel::Ym_GOOGLEPLAY:
    case StoreChannel::Ym_GOOGLEPLAY_PAD: return product_id_android_oversea;
    case StoreChannel::Ym_IOS: return product_id_ios_oversea;
    case StoreChannel::Ym_IOS_CN: return product_id_ios_cn;
    default: return product_id_android_cn;
    }
}

// ---------------------------------------------------------------- price and goods

float ShopDataConfig::GetPrice() const {
    if (remotePrice > 0) return remotePrice;
    return YmGameConfigManager::Instance().IsChannelCN() ? price_cn : price_us;
}

int ShopDataConfig::Cents(float price) { return int(std::lround(double(price) * 100)); }

std::string ShopDataConfig::GetPriceFormatString() {
    std::string code = ShopDataManager::Instance().GetCurrencyCode();
    return code == "JPY" || code == "KRW" || code == "CNY" ? "f0" : "f2";
}

std::string ShopDataConfig::GetPriceString() const { return Written(GetPrice()); }
std::string ShopDataConfig::PriceText() const { return CurrencyCodeUpdater::Sign() + GetPriceString(); }
std::string ShopDataConfig::GetOrignalPriceString() const { return Written(std::ceil(GetPrice() / (100 - discount) * 100)); }

Reward ShopDataConfig::OwnGoods() const { return {.diamonds = diamond, .coins = coin, .items = PropsDictionary, .avatars = AvatarsList}; }
std::optional<Reward> ShopDataConfig::Goods() const { return ProductFamily::Of(*this).Goods(*this); }

// ---------------------------------------------------------------- bought, and on offer

bool ShopDataConfig::IsPurchased() const { return ProductFamily::Of(*this).IsPurchased(*this); }
bool ShopDataConfig::IsMarkedPurchased() const { return MainSave().ReadBool(std::to_string(id)) && !NeedResetPurchaseStatus(); }
std::int64_t ShopDataConfig::GetPurchaseTimestamp() const { return MainSave().ReadLong(StampKey(id)); }
void ShopDataConfig::UpdatePurchaseTimestamp(std::int64_t stamp) const { MainSave().WriteLong(StampKey(id), stamp); }

bool ShopDataConfig::NeedResetPurchaseStatus() const {
    if (!is_consume_product) return false;
    if (PurchaseRefreshType_enum == Refresh{}) return true;
    const Stamp bought = GetPurchaseTimestamp();
    return !bought || (YmTimeSystem::IsSettled() && PeriodIsOver(PurchaseRefreshType_enum, bought, YmTimeSystem::GetTimeStamp()) &&
                       !ProductFamily::Of(*this).KeepsPurchase(*this));
}

void ShopDataConfig::Purchase() const {
    if (remove_ads || YmGameConfigManager::Instance().IsChannelCN()) GUserData::Instance().RemoveInterstitial();
    bool refreshes = PurchaseRefreshType_enum != Refresh{};
    if (is_consume_product && !refreshes) return;
    MainSave().WriteBool(std::to_string(id), true);
    if (refreshes) UpdatePurchaseTimestamp(YmTimeSystem::GetTimeStamp());
    ProductFamily::Of(*this).OnPurchased(*this);
}

void ShopDataConfig::UnPurchase() const {
    MainSave().WriteBool(std::to_string(id), false);
    if (PurchaseRefreshType_enum != Refresh{}) UpdatePurchaseTimestamp(0);
}

bool ShopDataConfig::IsAvailable() const { return ProductFamily::Of(*this).IsOnOffer(*this); }

PopupDataConfig* ShopDataConfig::RefPopupDataConfig() const {
    return product_id_internal.empty() ? nullptr : PopupManager::Instance().GetPopupDataConfig(product_id_internal);
}

bool ShopDataConfig::IsCountDownProduct() const {
    PopupDataConfig* row = RefPopupDataConfig();
    return row && row->IsCountDownProduct();
}

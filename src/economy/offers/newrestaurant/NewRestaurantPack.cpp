// Grand Opening. It waits in the upgrade popup; its time runs from the first look, and from then on it has an icon.
#include "economy/calendar/PopupEntry.h"
#include "economy/offers/newrestaurant/NewRestaurantDataManager.h"
#include "economy/offers/OfferPopup.h"
#include "economy/shop/ProductFamily.h"

namespace {

NewRestaurantDataManager& Pack() { return NewRestaurantDataManager::Instance(); }

class NewRestaurantPackPopup final : public OfferPopup {
    DIALOG(NewRestaurantPackPopup, "Assets/Kitchen/UI_Pub/Prefab/PeripheryPopup/NewRestaurantPack.prefab")
    std::optional<ShopDataConfig> currentShopDataConfig;
    Child<Node> bgCn{this, "Bg/ground_cn"}, bgEn{this, "Bg/ground"};

    const ShopDataConfig* ProductOf(PackView&) override { return currentShopDataConfig ? &*currentShopDataConfig : nullptr; }

    void OnDataAssigned() override {
        if (!Pack().GetCountDownStartTime()) Pack().UpdateCountDownStartTime();
        if (IsAutoPopupAction) Pack().m_Offer.displayed = true;
        PopupEntry::RebuildIcons();
        currentShopDataConfig = Pack().GetCurrentNewRestaurantPackConfig();
        bgCn->SetActive(YmGameConfigManager::Instance().IsChannelCN());
        bgEn->SetActive(!bgCn->ActiveSelf());
        OfferPopup::OnDataAssigned();
    }
};

class NewRestaurantPack final : public PopupEntry, public ProductFamily {
    bool Serves(std::string_view name) const override { return name == "NewRestaurantPack"; }
    std::string PopupKey(const PopupDataConfig& row) const override { return PeripheryKey(row); }
    Task<> Open(PopupDataConfig& row, bool automatic) override {
        if (Pack().GetCurrentNewRestaurantPackConfig()) co_await PopupBase::Show<NewRestaurantPackPopup>(row, automatic);
    }

    void TurnRound(PopupDataConfig&) override { Pack().TurnRound(); }
    Stamp CountDownStart(const PopupDataConfig&) const override { return Pack().GetCountDownStartTime(); }
    Stamp LeftTime(const PopupDataConfig& row) const override {
        return CountDownStart(row) ? PopupEntry::LeftTime(row) : row.CountDown() * Stamps::Hour;
    }
    bool IsListed(const PopupDataConfig& row) const override { return CountDownStart(row) && !Pack().IsNewRestaurantPackPurchased(); }
    bool PopsUp(const PopupDataConfig& row) const override {
        return PopupEntry::PopsUp(row) && !Pack().IsNewRestaurantPackDisplayed() && !Pack().IsNewRestaurantPackPurchased();
    }

    bool Sells(const ShopDataConfig& product) const override { return product.product_id_internal.starts_with(Pack().Family); }
    std::optional<Reward> Goods(const ShopDataConfig& product) override {
        auto variant = Pack().GetCurrentNewRestaurantPackConfigByProductId(product.product_id_internal);
        return variant ? std::optional(variant->OwnGoods()) : std::nullopt;
    }
    void OnDelivered(const ShopDataConfig&, bool) override {
        if (!Pack().GetCountDownStartTime()) Pack().UpdateCountDownStartTime(); // an order that came late counts for this restaurant
        Pack().m_Offer.purchased = true;
    }
};
const PopupEntry::Register<NewRestaurantPack> newRestaurantPack;

} // namespace

// The Starter Box: two packs side by side, each sold once.
#include "economy/icons/FloatItem.h"
#include "economy/offers/OfferPopup.h"
#include "economy/shop/ShopDataManager.h"

namespace {

// The pack with the largest discount of those that aren't bought.
const ShopDataConfig* BestPack() {
    auto packs = ShopDataManager::Instance().GetProductByProductIDSubstring("com.pomelune.starterpack");
    std::erase_if(packs, [](const ShopDataConfig* pack) { return !pack->IsAvailable(); });
    return packs.empty() ? nullptr : std::ranges::max(packs, {}, &ShopDataConfig::discount);
}

class StarterPackPopup final : public OfferPopup {
    DIALOG(StarterPackPopup, "Assets/Kitchen/UI_Pub/Prefab/PeripheryPopup/StarterPack.prefab")
};

class StarterFloatItem final : public FloatItem {
    COMPONENT(StarterFloatItem)
    Child<DiscountLabel> _discountText{this, "bg/discount/txt"};

    void UpdateItem(PopupDataConfig& config) override {
        const ShopDataConfig* pack = BestPack();
        if (!pack) return GetNode()->Destroy();
        FloatItem::UpdateItem(config);
        _discountText->SetDiscount(pack->discount);
    }
};

class StarterPack final : public PopupEntry {
    bool Serves(std::string_view name) const override { return name == "StarterPack"; }
    Task<> Open(PopupDataConfig& row, bool automatic) override { return PopupBase::Show<StarterPackPopup>(row, automatic); }
    std::string PopupKey(const PopupDataConfig& row) const override { return PeripheryKey(row); }
    bool IsListed(const PopupDataConfig&) const override { return BestPack(); }
    bool PopsUp(const PopupDataConfig& row) const override { return PopupEntry::PopsUp(row) && BestPack(); }
};
const PopupEntry::Register<StarterPack> starterPack;

} // namespace

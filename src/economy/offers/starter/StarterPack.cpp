// The Starter Box: two packs side by side, each sold once.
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

class StarterPack final : public PopupEntry {
    bool Serves(std::string_view name) const override { return name == "StarterPack"; }
    Task<> Open(PopupDataConfig& row, bool automatic) override { return PopupBase::Show<StarterPackPopup>(row, automatic); }
    std::string PopupKey(const PopupDataConfig& row) const override { return PeripheryKey(row); }
    bool IsListed(const PopupDataConfig&) const override { return BestPack(); }
    float Discount(const PopupDataConfig&) const override { return BestPack() ? BestPack()->discount : 0; }
    bool PopsUp(const PopupDataConfig& row) const override { return PopupEntry::PopsUp(row) && BestPack(); }
};
const PopupEntry::Register<StarterPack> starterPack;

} // namespace

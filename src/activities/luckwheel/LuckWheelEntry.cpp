#include "activities/luckwheel/LuckWheelDialog.h"
#include "economy/calendar/PopupEntry.h"
#include "economy/shop/ProductFamily.h"

namespace {

const AssetKey shopCell("Assets/Kitchen/UI_Pub/Prefab/shop/ShopLuckyWheelItem.prefab");

// Its row is for the icon alone. It also has a cell in the shop.
class LuckWheelEntry final : public PopupEntry, public ProductFamily {
    bool Serves(std::string_view name) const override { return name == "LuckyWheel"; }
    IconDot RedDot(const PopupDataConfig&) const override { return {LuckWheelDataManager::Instance().IsFreeChanceAvailable()}; }
    std::string PopupKey(const PopupDataConfig&) const override { return std::string(LuckWheelDialog::Templates()[0]); }
    Task<> Open(PopupDataConfig&, bool) override { return LuckWheelDialog::Show(); }

    bool Sells(const ShopDataConfig& product) const override { return Serves(product.description); }
    bool IsOnOffer(const ShopDataConfig&) override { return Row() && LuckWheelDataManager::Instance().LuckyWheelAvailable(); }
    std::string CellKey(const ShopDataConfig&) override { return shopCell; }
};
const PopupEntry::Register<LuckWheelEntry> luckWheel;

} // namespace

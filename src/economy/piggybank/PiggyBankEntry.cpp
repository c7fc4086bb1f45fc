#include "economy/calendar/PopupEntry.h"
#include "economy/piggybank/PiggyBankDialog.h"
#include "economy/piggybank/PiggyBankManager.h"
#include "economy/shop/ProductFamily.h"

namespace {

class PiggyBankEntry final : public PopupEntry, public ProductFamily {
public:
    PiggyBankEntry() { Service<PiggyJar>::Set(&Jar()); }

private:
    static PiggyBankManager& Jar() { return PiggyBankManager::Instance(); }
    static bool CanBeBought() { return Jar().GetCurrentStorageDiamond() >= Jar().GetDiamondPurchaseTarget(); }

    bool Serves(std::string_view name) const override { return name == "PiggyBank"; }
    Task<> Open(PopupDataConfig& row, bool automatic) override { return PopupBase::Show<PiggyBankDialog>(row, automatic); }
    bool PopsUp(const PopupDataConfig& row) const override {
        bool news = (CanBeBought() && !Jar().IsPurchaseableDisplayed()) || (Jar().IsPiggyBankFull() && !Jar().IsMaxCapacityDisplayed());
        return news || PopupEntry::PopsUp(row);
    }

    bool Sells(const ShopDataConfig& product) const override { return product.ProductType_enum == ShopDataConfig::Type::PiggyBank; }
    std::optional<Reward> Goods(const ShopDataConfig& product) override {
        Reward goods = product.OwnGoods();
        goods.diamonds = CanBeBought() ? Jar().GetCurrentStorageDiamond() : Jar().Capacity(); // it ran out while the order was on its way
        return goods;
    }
    void OnDelivered(const ShopDataConfig&, bool) override { Jar().SetPiggyBankFinished(); }
    void ShowRestored(const ShopDataConfig&) override {
        if (auto* dialog = YmUIDialogManager::GetDialog<PiggyBankDialog>()) dialog->OnClose();
    }
};
const PopupEntry::Register<PiggyBankEntry> piggyBank;

} // namespace

#include "activities/gifttrail/EndlessPartyPopup.h"
#include "economy/calendar/PopupEntry.h"
#include "economy/shop/ProductFamily.h"
#include "userdata/saves/YmSaveManager.h"

namespace {

class EndlessPartyEntry final : public PopupEntry, public ProductFamily {
    bool Serves(std::string_view name) const override { return name == "EndlessParty"; }
    Task<> Open(PopupDataConfig& row, bool automatic) override { return PopupBase::Show<EndlessPartyPopup>(row, automatic); }
    std::string PopupKey(const PopupDataConfig& row) const override { return PeripheryKey(row); }
    void AfterRestart(PopupDataConfig&) override { GiftTrail().ResetData(); }

    bool Sells(const ShopDataConfig& product) const override {
        return product.product_id_internal.find(EndlessPartyDataManager::Products) != std::string::npos;
    }
    void OnDelivered(const ShopDataConfig& product, bool) override { GiftTrail().OnDelivered(product); }
};
const PopupEntry::Register<EndlessPartyEntry> giftTrail;
const AtGameStart steps([] { Service<PlayerEndlessParty>::Set(&GiftTrail()); });

} // namespace

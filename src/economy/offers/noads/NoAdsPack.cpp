// The pack that ends the ads between levels. It follows a day's first one.
#include "economy/ads/YmInterstitialAdsManager.h"
#include "economy/calendar/PopupEntry.h"
#include "economy/offers/OfferPopup.h"
#include "economy/shop/pages/RemoveAdsSuccessDialog.h"
#include "userdata/player/GUserData.h"

namespace {

// Its cells, should its row ever hold goods.
class NoAdsPackRewardItem final : public PropsItem {
    COMPONENT(NoAdsPackRewardItem)
public:
    Task<> UpdateThew(int minutes) { return UpdateCurrencyItem(CurrencyType::THEW, minutes); }
};

class NoAdsPackPopup final : public OfferPopup {
    DIALOG(NoAdsPackPopup, "Assets/Kitchen/UI_Pub/Prefab/PeripheryPopup/NoAdsPack.prefab")

    Task<> ShowBought(Receipt receipt) override {
        co_await OfferPopup::ShowBought(std::move(receipt));
        co_await Through(co_await YmUIDialogManager::ShowDialog<RemoveAdsSuccessDialog>());
    }
};

class NoAdsPack final : public PopupEntry {
    static bool& Asked() { return YmInterstitialAdsManager::Instance().NeedShowNoAdsPack; }

    bool Serves(std::string_view name) const override { return name == "NoAdsPack"; }
    std::string PopupKey(const PopupDataConfig& row) const override { return PeripheryKey(row); }
    Task<> Open(PopupDataConfig& row, bool automatic) override {
        Asked() = false;
        return PopupBase::Show<NoAdsPackPopup>(row, automatic);
    }
    bool IsListed(const PopupDataConfig&) const override { return !GUserData::Instance().IsInterstitialRemoved(); }
    bool PopsUp(const PopupDataConfig& row) const override { return PopupEntry::PopsUp(row) && IsListed(row); }
    bool PopsUpLast(const PopupDataConfig& row) const override { return Asked() && IsListed(row); }
};
const PopupEntry::Register<NoAdsPack> noAdsPack;

} // namespace

// Two packs of chances to skip a video, for players in China who have never paid.
#include "economy/ads/SkipAdsOffer.h"
#include "economy/calendar/PopupEntry.h"
#include "economy/offers/OfferPopup.h"
#include "economy/offers/skipads/SkipAdsTipsPopup.h"
#include "ui/words/TextId.h"

namespace {

const TextId ThankYou{9100029};

class SkipAdsPackPopup final : public OfferPopup {
    DIALOG(SkipAdsPackPopup, "Assets/Kitchen/UI_Pub/Prefab/PeripheryPopup/SkipAdsPack.prefab")
public:
    bool Purchased = false;

private:
    std::string Page() const override { return "SkipAdsPackPopup"; }
    bool SellsMore() override { return false; }
    Task<> ShowBought(Receipt receipt) override {
        Purchased = true;
        return CommonRewardDialog::ShowReward(receipt, {.title = ThankYou(), .SpecialCurrencyType = m_PreCurrency.types});
    }
};

class SkipAdsPack final : public PopupEntry, public SkipAdsOffer {
public:
    SkipAdsPack() { Service<SkipAdsOffer>::Set(this); }

private:
    bool Serves(std::string_view name) const override { return name == "SkipAdsPack"; }
    Task<> Open(PopupDataConfig& row, bool automatic) override { return PopupBase::Show<SkipAdsPackPopup>(row, automatic); }
    std::string PopupKey(const PopupDataConfig& row) const override { return PeripheryKey(row); }
    bool IsListed(const PopupDataConfig&) const override { return !SkipAdsTipsPopup::HasEverPaid(); }
    bool PopsUp(const PopupDataConfig& row) const override { return PopupEntry::PopsUp(row) && IsListed(row); }

    bool NeedShowTips() override { return Row() && SkipAdsTipsPopup::NeedShowTips(); }
    Task<> ShowPack() override { co_await Offer(); }
    Task<bool> ShowTips() override {
        using enum SkipAdsTipsPopup::Answer;
        auto answer = co_await SkipAdsTipsPopup::Show();
        if (answer == Skip) co_return co_await Offer();
        co_return answer == None;
    }

    // False when the player has turned it down.
    Task<bool> Offer() {
        PopupDataConfig* row = Row();
        if (!row || !YmGameConfigManager::Instance().IsChannelCN() || !IsListed(*row)) co_return false;
        Ref<SkipAdsPackPopup> popup;
        co_await PopupBase::Show<SkipAdsPackPopup>(*row, false, [&](SkipAdsPackPopup& shown) {
            shown.invokeDismissDelegate = false;
            popup = Ref<SkipAdsPackPopup>(&shown);
        });
        co_return popup.Raw() && (popup->Purchased || popup->State() != YmUIDialogState::OnClosed);
    }
};
const PopupEntry::Register<SkipAdsPack> skipAdsPack;

} // namespace

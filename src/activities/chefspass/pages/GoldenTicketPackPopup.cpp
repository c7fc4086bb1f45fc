#include "activities/chefspass/pages/GoldenTicketPackPopup.h"

#include "activities/chefspass/GoldenTicketManager.h"
#include "activities/chefspass/pages/GoldenTicketRewardItem.h"
#include "activities/frame/rewards/FirstReward.h"
#include "activities/frame/rewards/RewardCells.h"
#include "economy/bar/BarHolds.h"
#include "economy/calendar/PopupManager.h"
#include "economy/shop/CurrencyCodeUpdater.h"
#include "economy/shop/ShopDataConfig.h"
#include "ui/dialogs/BareDialog.h"
#include "ui/dialogs/TouchBlock.h"
#include "ui/sound/YmKitchenSoundsManager.h"

namespace {

// Shows what came with the golden track: its first card, and the lives.
class GoldenTicketPurchasePopup final : public BareDialog {
    DIALOG(GoldenTicketPurchasePopup, "Assets/Kitchen/Act_GoldenTicket/map/Prefab/popup_golden_purchase.prefab")
public:
    static Task<> Show(Receipt receipt) {
        Subscription oldNumbers = BarHolds::Freeze(receipt);
        auto fill = [&](GoldenTicketPurchasePopup& popup) {
            popup.m_OldNumbers = std::move(oldNumbers);
            popup._propsItem->GetNode()->SetActive(!receipt.Empty());
            FirstReward::Show(*popup._propsItem, receipt.given).Forget();
        };
        co_await PopupBase::Through(co_await YmUIDialogManager::ShowDialog<GoldenTicketPurchasePopup>(fill));
    }

    void OnShow() override {
        BareDialog::OnShow();
        YmKitchenSoundsManager::Play(Sound::GiftOpen);
    }
    bool OnEscapePressed() override {
        OnContinueBtnClicked().Forget();
        return true;
    }

private:
    Subscription m_OldNumbers;
    Child<PropsItem> _propsItem{this, "Bg/prop"};
    Child<Node> _light{this, "Bg/light"};
    Tap m_OnContinue{this, "Bg/btn_continue", &GoldenTicketPurchasePopup::OnContinueBtnClicked};

    Task<> OnContinueBtnClicked() {
        _light->SetActive(false);
        m_OldNumbers.End();
        if (_propsItem->GetNode()->ActiveSelf()) {
            TouchBlock block;
            co_await RewardCells::Collect({_propsItem.Get()}, true);
        }
        OnClose();
    }
};

} // namespace

Task<> GoldenTicketPackPopup::ShowMainPack(std::string page, bool automatic) {
    return Offer("GoldenTicketMainPack", std::move(page), automatic);
}

Task<> GoldenTicketPackPopup::ShowPhasePack() {
    Pass().UpdateUserLevelWhenPhasePackDisplay();
    return Offer("GoldenTicketPhasePack", "阶段礼包", false);
}

Task<> GoldenTicketPackPopup::Offer(std::string_view rowName, std::string page, bool automatic) {
    PopupDataConfig* row = PopupManager::Instance().GetPopupDataConfigByResourceName(rowName);
    if (!row || !row->IsAvailable() || Pass().IsGoldenTicketPackPurchased()) co_return;
    co_await Show<GoldenTicketPackPopup>(*row, automatic, [&](GoldenTicketPackPopup& popup) {
        popup.invokeDismissDelegate = automatic;
        popup._fromPage = page;
    });
}

void GoldenTicketPackPopup::OnDataAssigned() {
    m_Timer->Run(*Config, WhileAlive(*this, [this] { OnClose(); }));
    if (const ShopDataConfig* product = Pass().Product())
        CurrencyCodeUpdater::Show(*_priceText, [product] { return product->GetPriceString(); });
    m_Gift->SetActive(std::ranges::any_of(Pass().GetCurrentActivityRewardConfigs(), &GoldenTicketRewardConfig::IsGiftBox));
    m_Avatar->SetActive(!m_Gift->ActiveSelf());
    if (!_awardContent) return;
    for (const GoldenTicketRewardConfig* card : Pass().GetCurrentActivityRewardConfigs())
        if (card->IsGolden() && Pass().isAwardAvailable(*card)) GoldenTicketRewardItem::Add(*_awardItemPrefab, *_awardContent, *card);
}

void GoldenTicketPackPopup::OnPayResult(int, const std::optional<Receipt>& receipt) {
    if (!receipt) return;
    OnClose([this, receipt] { LeadsTo(GoldenTicketPurchasePopup::Show(*receipt)); });
}

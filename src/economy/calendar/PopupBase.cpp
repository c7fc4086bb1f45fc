#include "economy/calendar/PopupBase.h"

#include "economy/bar/CurrencyBar.h"
#include "economy/calendar/PopupManager.h"
#include "economy/rewards/CommonRewardDialog.h"
#include "economy/services/PlayNext.h"
#include "ui/sound/YmKitchenSoundsManager.h"

static void ShowBar(CurrencyType types) {
    if (auto* bar = CurrencyBar::Instance()) bar->Show(types);
}

Task<> PopupBase::Through(Ref<YmUIDialog> dialog) {
    co_await Until([&] { return !dialog || dialog->State() == YmUIDialogState::OnClosed; });
    auto* popup = dynamic_cast<PopupBase*>(dialog.Raw());
    while (popup && !popup->m_Following.empty())
        for (Task<>& next : std::exchange(popup->m_Following, {})) co_await next;
}

void PopupBase::SetConfig(PopupDataConfig& row) {
    Config = &row;
    auto* store = Service<Store>::Get();
    RefShopDataConfig = store && !row.ref_product_id.empty() ? store->FindByProductId(row.ref_product_id) : std::nullopt;
    OnDataAssigned();
    row.BeginWhenShown();
    row.UpdateDailyDisplayTimestamp();
}

void PopupBase::Init(Node* node) {
    m_CanPlayDefaultSound = false;
    YmUIDialog::Init(node);
    ShowBar(CurrencyType::NONE);
}

void PopupBase::OnStart() { YmKitchenSoundsManager::Play(RefShopDataConfig ? Sound::OfferOpen : Sound::PopupOpen); }

void PopupBase::OnShow() {
    YmUIDialog::OnShow();
    ShowBar(CurrencyType::NONE);
}

void PopupBase::OnShowed() {
    YmUIDialog::OnShowed();
    if (invokeDismissDelegate && Config) Config->UpdatePopupIntervalAvailable();
}

void PopupBase::OpenActivityLevelPopup() {
    ShowBar(CurrencyType::ALL);
    PopupManager::Instance().ClearAllPopup();
    OnClose([from = Class().name] {
        if (auto* scene = Service<PlayNext>::Get()) scene->GoToNextLevel(from);
    });
}

void PopupBase::Buy() {
    if (RefShopDataConfig) Buy({.id = RefShopDataConfig->id}).Forget();
}

Task<> PopupBase::Buy(Store::Order order) {
    auto* store = Service<Store>::Get();
    if (!store) co_return;
    if (order.page.empty()) order.page = "PopupBase";
    const auto receipt = co_await store->Buy(order, this);
    if (Alive()) OnPayResult(order.id, receipt);
}

void PopupBase::OnPayResult(int, const std::optional<Receipt>& receipt) {
    if (!receipt) return;
    OnClose();
    ShowGoods(*receipt);
}

void PopupBase::ShowGoods(const Receipt& receipt) { LeadsTo(CommonRewardDialog::ShowReward(receipt, {.autoCollection = true})); }

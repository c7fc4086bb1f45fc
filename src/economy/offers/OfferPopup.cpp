#include "economy/offers/OfferPopup.h"

#include "economy/shop/IAPItem.h"
#include "economy/shop/ShopDataManager.h"
#include "platform/clock/YmTimeSystem.h"
#include "ui/sound/YmKitchenSoundsManager.h"

void OfferPopup::OnDataAssigned() {
    UpdateView();
    UpdateTime();
}

void OfferPopup::OnStart() {
    YmKitchenSoundsManager::Play(Sound::OfferOpen);
    if (m_Time) m_Time->SetActive(timerId);
    WhileOpen(ShopDataManager::Instance().Delegate.Add([this](const std::string& page, bool success, const std::string& productID, auto&) {
        if (success && page.empty()) OnLateDelivery(ShopDataManager::Instance().GetProductByProductID(productID)->id);
    }));
}

// ---------------------------------------------------------------- what it shows

std::vector<PackView*> OfferPopup::Cards() const { return GameObject()->FindAllIn<PackView>(Search::All); }

const ShopDataConfig* OfferPopup::ProductOf(PackView& card) {
    if (auto* named = card.GetNode()->Get<IAPItem>()) return named->GetShopDataConfig();
    return RefShopDataConfig ? ShopDataManager::Instance().GetProductByID(RefShopDataConfig->id) : nullptr;
}

void OfferPopup::UpdateView() {
    for (PackView* card : Cards()) {
        const ShopDataConfig* product = ProductOf(*card);
        card->GetNode()->SetActive(product);
        if (product) card->SetData(*product);
        card->m_OnBuy = [popup = Ref<OfferPopup>(this)](int id) {
            if (popup) popup->Buy({.id = id, .page = popup->Page()}).Forget();
        };
    }
}

std::optional<std::int64_t> OfferPopup::SecondsLeft() { return Config ? std::optional(Config->GetLeftCountDownTime()) : std::nullopt; }

void OfferPopup::UpdateTime() {
    auto& clock = YmTimeSystem::Instance();
    clock.CloseCountdown(std::exchange(timerId, 0));
    auto left = timeLabel ? SecondsLeft() : std::nullopt;
    if (!left) return;
    auto step = [this](std::int64_t seconds) { timeLabel->SetText(YmTimeSystem::TimeSpanFormat(seconds)); };
    timerId = clock.OpenCountdown(*left, [this] { OnClose(); }, step, this);
}

// ---------------------------------------------------------------- selling

bool OfferPopup::SellsMore() {
    return std::ranges::any_of(Cards(), [&](PackView* card) {
        const ShopDataConfig* product = ProductOf(*card);
        return product && product->id != m_Bought && !product->IsPurchased();
    });
}

void OfferPopup::OnPayResult(int product, const std::optional<Receipt>& receipt) {
    if (!receipt) return;
    m_Bought = product;
    if (!SellsMore()) OnClose();
    LeadsTo(ShowBought(*receipt));
}

// The restore's summary shows the goods, but what is bought must not stay on sale behind it.
void OfferPopup::OnLateDelivery(int product) {
    if (!std::ranges::count(Cards(), product, &PackView::Product)) return;
    m_Bought = product;
    if (SellsMore()) UpdateView();
    else OnClose();
}

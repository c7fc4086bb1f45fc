#include "economy/offers/special/LimitedTimePopup.h"

#include "economy/calendar/PopupConstructor.h"
#include "economy/offers/special/SpecialOffer.h"

static constexpr int OnFirstGround[] = {1200052, 1200053, 1200054, 1200055}; // all others stand on the third

Task<> LimitedTimePopup::ShowPopup(const ShopDataConfig* displayData) {
    PopupDataConfig* row = PopupEntry::Get<SpecialOffer>().Row();
    if (!row) co_return;
    if (!displayData) co_await PopupConstructor::ShowPackPopup(*row, false);
    else co_await Show<LimitedTimePopup>(*row, false, [&](LimitedTimePopup& popup) { popup.currentShopDataConfig = displayData; });
}

void LimitedTimePopup::OnDataAssigned() {
    OfferPopup::OnDataAssigned();
    std::size_t ground = std::ranges::count(OnFirstGround, currentShopDataConfig->id) ? 0 : 2;
    if (ground < bgImages->Images.size()) bgImage->SetPicture(bgImages->Images[ground].Get());
    if (currentShopDataConfig->Goods().value_or(Reward()).diamonds == 0) m_Hero->SetPicture(bgImages->Lives.Get());
}

std::optional<std::int64_t> LimitedTimePopup::SecondsLeft() {
    return currentGift ? std::optional(SpecialOffer::Running{*currentGift, currentShopDataConfig}.SecondsLeft()) : std::nullopt;
}

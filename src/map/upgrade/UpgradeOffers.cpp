/*
 * Keeps optional entries current by polling: Refresh updates an entry and returns the seconds
 * until Update calls it again. Without its service an entry hides its button and goes on asking.
 */
#include "map/upgrade/UpgradeOffers.h"

#include "economy/services/Adverts.h"
#include "engine/frame/Time.h"
#include "platform/clock/YmTimeSystem.h"

void UpgradeOffer::Update() {
    m_TimeUpdateTick -= Time::Delta();
    if (m_TimeUpdateTick <= 0) m_TimeUpdateTick = Refresh();
}

float Ym_Popup_UpgradeFloatNewRestaurant::Refresh() {
    auto* offer = Service<NewRestaurantOffer>::Get();
    // No offer becomes -1, so that an offer with 0 seconds left still shows.
    std::int64_t left = offer ? offer->SecondsLeft().value_or(-1) : -1;
    m_Button->SetActive(left >= 0);
    if (left < 0) return 1;
    m_CountDown->SetText(YmTimeSystem::TimeSpanFormat(left));
    return 0.2f;
}

void Ym_Popup_UpgradeFloatNewRestaurant::Open() {
    if (auto* offer = Service<NewRestaurantOffer>::Get()) offer->Open();
}

float Ym_Popup_UpgradeFreeCoinFloatItem::Refresh() {
    auto* adverts = Service<Adverts>::Get();
    m_Button->SetActive(adverts && adverts->CanShowFreeCoinIcon());
    return 0.5f;
}

void Ym_Popup_UpgradeFreeCoinFloatItem::Open() {
    if (auto* adverts = Service<Adverts>::Get()) adverts->OpenFreeCoins();
}

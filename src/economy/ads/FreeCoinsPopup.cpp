/*
 * Offers coins for watching a video. The icon needs both a video on offer and enough progress, and
 * ShowIf opens the popup. From OnBtn_Play a rewarded video leads to OnAdsRewarded, which closes
 * the popup, books the coins, and then shows and reports them. Label and payment both take their
 * amount from Coins.
 */
#include "economy/ads/FreeCoinsPopup.h"

#include "economy/ads/YmRewardAdsManager.h"
#include "economy/bar/CurrencyBar.h"
#include "economy/calendar/PopupBase.h"
#include "economy/rewards/CommonRewardDialog.h"
#include "economy/rewards/RewardReport.h"
#include "userdata/analytics/StatisticsManager.h"
#include "userdata/map/GUserMapData.h"
#include "userdata/map/MapDataManager.h"

static int Coins() {
    constexpr int byKitchen[] = {200, 300, 400};
    // The latest kitchen is held between 1 and 3 before it becomes an index: kitchen 0 gives 200,
    // kitchen 2 gives 300 and kitchen 7 gives 400.
    return byKitchen[std::clamp(MapDataManager::Instance().GetLatestKitchen(), 1, int(std::size(byKitchen))) - 1];
}

// One star is enough, so the level has to be won but not mastered.
bool FreeCoinsPopup::IsReached() { return GUserMapData::Instance().GetLevelStarNum(1, 1, 5) > 0; }
bool FreeCoinsPopup::CanShowFreeCoinIcon() { return Adverts::Offers(VideoPlace::FreeCoins) && IsReached(); }

Task<> FreeCoinsPopup::ShowIf(bool due) {
    if (due) co_await PopupBase::Through(co_await YmUIDialogManager::ShowDialog<FreeCoinsPopup>());
}

void FreeCoinsPopup::Init(Node* node) {
    YmUIDialog::Init(node);
    StatisticsManager::Send(StatisticsManager::Event::免费金币视频曝光总次数);
    YmRewardAdsManager::ReportButton(VideoPlace::FreeCoins);
    m_text->SetText("!!!!!!");
    m_Amount->SetText(fmt::format("+{}", Coins()));
}

void FreeCoinsPopup::OnShow() {
    YmUIDialog::OnShow();
    if (auto* bar = CurrencyBar::Instance()) bar->Hide();
}

void FreeCoinsPopup::OnBtn_Play() {
    WhileOpen(YmRewardAdsManager::Instance().ShowRewardAds(VideoPlace::FreeCoins, [this] { OnAdsRewarded(); }));
}

void FreeCoinsPopup::OnAdsRewarded() {
    StatisticsManager::Send(StatisticsManager::Event::免费金币视频点击总次数);
    OnClose();
    const auto receipt = Booking::Give("free coins", {.coins = Coins(), .world = BarHolds::CurrentWorld()});
    // The dialog and the report both depend on the receipt, so neither tells of coins that weren't
    // booked.
    if (!receipt) return;
    CommonRewardDialog::ShowReward(*receipt).Forget();
    ReportReward(Enum_ZraProConfig_ResSourceGet::视频广告获得, {.coins = Coins()}, ZRAParam().AddParam("event_page", "vadcoin"));
}

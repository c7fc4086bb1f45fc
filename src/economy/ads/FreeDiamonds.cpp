/*
 * Runs the free diamonds for a video: as a popup, as a cell in the shop, and as an offer after the
 * shop was left without buying. Watch starts the video, PayByTable draws the amount, Pay books and
 * reports it, and the receipt comes back to Watch for the reward dialog. The auto-play setting and
 * the time of the last offer are saved.
 */
#include "economy/ads/FreeDiamonds.h"

#include "economy/ads/FreeDiamondsPopup.h"
#include "economy/ads/YmRewardAdsManager.h"
#include "economy/rewards/CommonRewardDialog.h"
#include "economy/rewards/RewardReport.h"
#include "economy/shop/pages/Shop.h"
#include "engine/core/Random.h"
#include "userdata/analytics/StatisticsManager.h"
#include "userdata/player/MainSave.h"
#include "userdata/saves/SavedStamp.h"

namespace {
const AssetKey shopCell("Assets/Kitchen/UI_Pub/Prefab/shop/ShopFreeDiamondItem.prefab");
constexpr std::string_view KEY_AUTO_PLAY = "KEY_AUTO_PLAY";
const SavedStamp OfferedAfterShop("KEY_LAST_POP_FREEDIAMOND_TIMESTAMP");
constexpr int durationShowFreeCoin = 300; // seconds between two offers after the shop
constexpr VideoPlace Place = VideoPlace::FreeDiamonds;

std::optional<Receipt> PayByTable() {
    auto* row = YmRewardAdsManager::RowOf(Place);
    // The amount is drawn at payment, between the row's p1a and p1b. Without a row nothing is paid
    // and the receipt is empty.
    return row ? FreeDiamonds::Pay(Random::Shared().Range(row->p1a, row->p1b)) : std::nullopt;
}

// Never used by name: building it at program start is what registers the entry.
const PopupEntry::Register<FreeDiamonds> freeDiamonds;
} // namespace

FreeDiamonds::FreeDiamonds() {
    // The icons depend on whether a video is on offer, so a change of the ads' status has to
    // rebuild them.
    Own(YmRewardAdsManager::Instance().OnRewardAdsStatusChanged.Add(RebuildIcons));
    Own(Shop::OnLeftWithoutBuying().Add(OfferAfterShop));
}

void FreeDiamonds::ReportButton() {
    StatisticsManager::Send(StatisticsManager::Event::免费钻石视频曝光总次数);
    YmRewardAdsManager::ReportButton(Place);
}

Subscription FreeDiamonds::Watch(std::function<void()> paid) {
    return YmRewardAdsManager::Instance().ShowRewardAds(Place, PayByTable, [paid = std::move(paid)](const Receipt& receipt) {
        // paid may be empty, as it is when the icon starts the video itself. Otherwise it runs
        // before the reward dialog is opened.
        if (paid) paid();
        CommonRewardDialog::ShowReward(receipt).Forget();
    });
}

std::optional<Receipt> FreeDiamonds::Pay(int diamonds) {
    StatisticsManager::Send(StatisticsManager::Event::免费钻石视频点击总次数);
    // Lets the icon report itself once more. FreeDiamondFloatItem sets this back to false in its
    // next Start, so icons rebuilt with no payment in between don't report again.
    PopupEntry::Get<FreeDiamonds>().NeedSendAdsShowEvent = true;
    auto receipt = Booking::Give("free diamonds", {.diamonds = diamonds});
    if (receipt)
        ReportReward(Enum_ZraProConfig_ResSourceGet::视频广告获得, {.diamonds = diamonds}, ZRAParam().AddParam("event_page", "vadgem"));
    return receipt;
}

bool FreeDiamonds::AutoPlay() { return MainSave().ReadBool(KEY_AUTO_PLAY); }
void FreeDiamonds::SetAutoPlay(bool on) { MainSave().WriteBool(KEY_AUTO_PLAY, on); }

Task<> FreeDiamonds::Open(PopupDataConfig& row, bool automatic) { return PopupBase::Show<FreeDiamondsPopup>(row, automatic); }
bool FreeDiamonds::IsListed(const PopupDataConfig&) const { return Adverts::Offers(Place); }

// Row() can be null, so it is tested before its availability is asked.
bool FreeDiamonds::IsOnOffer(const ShopDataConfig&) { return Adverts::Offers(Place) && Row() && Row()->IsAvailable(); }
std::string FreeDiamonds::CellKey(const ShopDataConfig&) { return shopCell; }

void FreeDiamonds::OfferAfterShop() {
    // Both tests come before the stamp, so leaving the shop with no video on offer doesn't start
    // the 300 seconds. After an offer, leaving again 120 seconds later shows nothing.
    if (OfferedAfterShop.IsWithin(durationShowFreeCoin) || !Adverts::Offers(Place)) return;
    // Stamped before the popup opens, so the pause counts from the offer and not from its closing.
    OfferedAfterShop.Set();
    FreeDiamondsPopup::Show().Forget();
}

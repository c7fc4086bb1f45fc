#include "economy/ads/FreeDiamonds.h"

#include "economy/ads/FreeDiamondsPopup.h"
#include "economy/ads/YmRewardAdsManager.h"
#include "economy/rewards/CommonRewardDialog.h"
#include "economy/rewards/RewardReport.h"
#include "economy/services/PlayNext.h"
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

void PayByTable() {
    auto* row = YmRewardAdsManager::RowOf(Place);
    const auto receipt = row ? FreeDiamonds::Pay(Random::Shared().Range(row->p1a, row->p1b)) : std::nullopt;
    if (receipt) CommonRewardDialog::ShowReward(*receipt).Forget();
}

const PopupEntry::Register<FreeDiamonds> freeDiamonds;
} // namespace

FreeDiamonds::FreeDiamonds() {
    auto& videos = YmRewardAdsManager::Instance();
    Own(videos.OnRewardAdsStatusChanged.Add(RebuildIcons));
    // Map and shop pay for a video that has outlived its icon, cell or popup.
    Own(videos.OnUnclaimedReward.Add([this](VideoPlace place) {
        if (place != Place || !(Service<PlayNext>::Get() || YmUIDialogManager::GetDialog<Shop>())) return;
        NeedSendAdsShowEvent = true;
        PayByTable();
    }));
    Own(Shop::OnLeftWithoutBuying().Add(OfferAfterShop));
}

void FreeDiamonds::ReportButton() {
    StatisticsManager::Send(StatisticsManager::Event::免费钻石视频曝光总次数);
    YmRewardAdsManager::ReportButton(Place);
}

Subscription FreeDiamonds::Watch(std::function<void()> rewarded) {
    return YmRewardAdsManager::Instance().ShowRewardAds(Place, [rewarded = std::move(rewarded)] {
        if (rewarded) rewarded();
        PayByTable();
    });
}

std::optional<Receipt> FreeDiamonds::Pay(int diamonds) {
    StatisticsManager::Send(StatisticsManager::Event::免费钻石视频点击总次数);
    auto receipt = Booking::Give("free diamonds", {.diamonds = diamonds});
    if (receipt)
        ReportReward(Enum_ZraProConfig_ResSourceGet::视频广告获得, {.diamonds = diamonds}, ZRAParam().AddParam("event_page", "vadgem"));
    return receipt;
}

bool FreeDiamonds::AutoPlay() { return MainSave().ReadBool(KEY_AUTO_PLAY); }
void FreeDiamonds::SetAutoPlay(bool on) { MainSave().WriteBool(KEY_AUTO_PLAY, on); }

Task<> FreeDiamonds::Open(PopupDataConfig& row, bool automatic) { return PopupBase::Show<FreeDiamondsPopup>(row, automatic); }
bool FreeDiamonds::IsListed(const PopupDataConfig&) const { return Adverts::Offers(Place); }

bool FreeDiamonds::IsOnOffer(const ShopDataConfig&) { return Adverts::Offers(Place) && Row() && Row()->IsAvailable(); }
std::string FreeDiamonds::CellKey(const ShopDataConfig&) { return shopCell; }

void FreeDiamonds::OfferAfterShop() {
    if (OfferedAfterShop.IsWithin(durationShowFreeCoin) || !Adverts::Offers(Place)) return;
    OfferedAfterShop.Set();
    FreeDiamondsPopup::Show().Forget();
}

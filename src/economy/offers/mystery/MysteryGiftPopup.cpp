#include "economy/offers/mystery/MysteryGiftPopup.h"

#include "economy/ads/YmRewardAdsManager.h"
#include "economy/bar/BarHolds.h"
#include "economy/rewards/CommonRewardDialog.h"
#include "foundation/core/WeightedRandom.h"
#include "ui/dialogs/Entrance.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "userdata/analytics/StatisticsManager.h"
#include "userdata/analytics/ZRAPro_SGameEvent.h"

namespace {

constexpr auto Wand = Reward::Item::魔法棒, Candy = Reward::Item::糖果;

const std::vector<WeightedRandom::RandomItem<Reward>> rewardData = {
    {{.diamonds = 2, .coins = 100}, 40},
    {{.coins = 150, .items = {{Candy, 1}}}, 40},
    {{.diamonds = 4, .coins = 200}, 10},
    {{.coins = 150, .items = {{Wand, 1}}}, 10},
};

void ReportGift(const Reward& given) {
    ZRAParam event;
    event.SetResSourcePosition(Enum_ZraProConfig_ResSourceGet::视频广告获得).AddParam("event_page", "vadgift");
    event.AddResouce(Enum_ZraProConfig_ResType::钻石数量, given.diamonds).AddResouce(Enum_ZraProConfig_ResType::金币数量, given.coins);
    for (auto [item, count] : given.items) event.AddResouce_Item(item, count);
    ZRAPro_SGameEvent::Instance().SendEvent_ResourceGet(event);
}

} // namespace

void MysteryGiftPopup::OnConfig() {
    PopupBase::OnConfig();
    OptionsShowAni = YmUIDialogOptionsAni::自定义动画;
}

void MysteryGiftPopup::OnStart() {
    YmKitchenSoundsManager::Play(Sound::OfferOpen);
    StatisticsManager::Send(StatisticsManager::Event::神秘礼盒视频曝光数);
    YmRewardAdsManager::ReportButton(VideoPlace::MysteryGift);
}

void MysteryGiftPopup::OnAnimationIn() {
    if (m_VideoButton->ActiveSelf()) PlayEntrance(this, *animator, "mystery_in").Forget();
    else OnShowed(); // opened already: it comes back from below another dialog
}

void MysteryGiftPopup::OnAdsBtnClicked() {
    WhileOpen(YmRewardAdsManager::Instance().ShowRewardAds(VideoPlace::MysteryGift, [this] { OnAdsRewarded(); }));
}

void MysteryGiftPopup::OnAdsRewarded() {
    StatisticsManager::Send(StatisticsManager::Event::神秘礼盒视频点击数);
    auto receipt = Booking::Give("mystery gift", *WeightedRandom::GetRandomObject(rewardData));
    if (!receipt) return;
    ReportGift(receipt->given);
    LeadsTo(Burst(*receipt));
}

Task<> MysteryGiftPopup::Burst(Receipt receipt) {
    Subscription oldNumbers = BarHolds::Freeze(receipt);
    m_VideoButton->SetActive(false);
    co_await Until([this] { return !Alive() || State() == YmUIDialogState::OnShowed; });
    if (Alive()) {
        YmKitchenSoundsManager::Play(Sound::GiftOpen);
        animator->Play("mystery_burst");
        co_await animator->End("mystery_burst");
        OnClose();
    }
    if (State() != YmUIDialogState::OnClosed) co_return; // swept away with its scene; the gift is saved

    Task<> collected = CommonRewardDialog::ShowReward(receipt);
    oldNumbers.End();
    co_await collected;
}

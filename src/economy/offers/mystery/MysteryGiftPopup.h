#pragma once
#include "economy/ads/YmRewardAdsManager.h"
#include "economy/bar/BarHolds.h"
#include "economy/calendar/PopupBase.h"
#include "economy/rewards/CommonRewardDialog.h"
#include "engine/motion/Animator.h"
#include "foundation/core/WeightedRandom.h"
#include "ui/dialogs/Entrance.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "userdata/analytics/StatisticsManager.h"
#include "userdata/analytics/ZRAPro_SGameEvent.h"

// A box that wobbles until a video is watched, and then bursts.
class MysteryGiftPopup final : public PopupBase {
    DIALOG(MysteryGiftPopup, "Assets/Kitchen/UI_Pub/Prefab/PeripheryPopup/MysteryGift.prefab")
    static constexpr auto Wand = Reward::Item::魔法棒, Candy = Reward::Item::糖果;
    static inline const std::vector<WeightedRandom::RandomItem<Reward>> rewardData = {
        {{.diamonds = 2, .coins = 100}, 40},
        {{.coins = 150, .items = {{Candy, 1}}}, 40},
        {{.diamonds = 4, .coins = 200}, 10},
        {{.coins = 150, .items = {{Wand, 1}}}, 10},
    };
    static void ReportGift(const Reward& given) {
        ZRAParam event;
        event.SetResSourcePosition(Enum_ZraProConfig_ResSourceGet::视频广告获得).AddParam("event_page", "vadgift");
        event.AddResouce(Enum_ZraProConfig_ResType::钻石数量, given.diamonds).AddResouce(Enum_ZraProConfig_ResType::金币数量, given.coins);
        for (auto [item, count] : given.items) event.AddResouce_Item(item, count);
        ZRAPro_SGameEvent::Instance().SendEvent_ResourceGet(event);
    }

    Child<Animator> animator{this, ""};
    Child<Node> m_VideoButton{this, "Bg/btn_video"};
    Tap m_OnVideo{this, "Bg/btn_video", &MysteryGiftPopup::OnAdsBtnClicked};

    void OnConfig() override {
        PopupBase::OnConfig();
        OptionsShowAni = YmUIDialogOptionsAni::自定义动画;
    }

    void OnStart() override {
        YmKitchenSoundsManager::Play(Sound::OfferOpen);
        StatisticsManager::Send(StatisticsManager::Event::神秘礼盒视频曝光数);
        YmRewardAdsManager::ReportButton(VideoPlace::MysteryGift);
    }

    void OnAnimationIn() override {
        if (m_VideoButton->ActiveSelf()) PlayEntrance(this, *animator, "mystery_in").Forget();
        else OnShowed(); // opened already: it comes back from below another dialog
    }

    void OnAdsBtnClicked() {
        auto show = [this](const Receipt& receipt) { LeadsTo(Burst(receipt)); };
        WhileOpen(YmRewardAdsManager::Instance().ShowRewardAds(VideoPlace::MysteryGift, Pay, show));
    }

    static std::optional<Receipt> Pay() {
        StatisticsManager::Send(StatisticsManager::Event::神秘礼盒视频点击数);
        auto receipt = Booking::Give("mystery gift", *WeightedRandom::GetRandomObject(rewardData));
        if (receipt) ReportGift(receipt->given);
        return receipt;
    }

    Task<> Burst(Receipt receipt) {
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
};

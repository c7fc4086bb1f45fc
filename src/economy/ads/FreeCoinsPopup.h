/*
 * Offers coins for a video, with the amount set by the player's latest kitchen. Show and the icon
 * share one condition, and ShowIf opens the popup. A tap gives the ad manager two functions: one
 * books and reports the gift, the other closes the popup and shows the receipt.
 */
#pragma once
#include "economy/ads/YmRewardAdsManager.h"
#include "economy/bar/CurrencyBar.h"
#include "economy/calendar/PopupBase.h"
#include "economy/rewards/CommonRewardDialog.h"
#include "economy/rewards/RewardReport.h"
#include "engine/text/Text.h"
#include "ui/dialogs/BareDialog.h"
#include "userdata/analytics/StatisticsManager.h"
#include "userdata/map/GUserMapData.h"
#include "userdata/map/MapDataManager.h"

// Coins of the world on screen for a video.
class FreeCoinsPopup final : public BareDialog {
    DIALOG(FreeCoinsPopup, "Assets/Kitchen/UI_Pub/Prefab/PeripheryPopup/FreeCoins.prefab")
public:
    static bool CanShowFreeCoinIcon() { return Adverts::Offers(VideoPlace::FreeCoins) && IsReached(); }
    static Task<> Show() { return ShowIf(CanShowFreeCoinIcon()); }
    // Skips the question whether a video is on offer and asks for progress alone.
    static Task<> ShowFromUpdatePage() { return ShowIf(IsReached()); }

    void Init(Node* node) override {
        YmUIDialog::Init(node);
        StatisticsManager::Send(StatisticsManager::Event::免费金币视频曝光总次数);
        YmRewardAdsManager::ReportButton(VideoPlace::FreeCoins);
        m_text->SetText("!!!!!!");
        m_Amount->SetText(fmt::format("+{}", Coins()));
    }

private:
    static int Coins() {
        constexpr int byKitchen[] = {200, 300, 400};
        // Kitchens past the end of the table get its last amount, so 5 becomes 3 and gives 400.
        // The limit follows the size of the table, so another entry needs no change here.
        return byKitchen[std::clamp(MapDataManager::Instance().GetLatestKitchen(), 1, int(std::size(byKitchen))) - 1];
    }

    Child<Text> m_text{this, "Bg/text"}, m_Amount{this, "Bg/amount"};
    Tap m_OnPlay{this, "Bg/btn_video", &FreeCoinsPopup::OnBtn_Play};
    Tap m_OnClose{this, "Bg/btn_close", &FreeCoinsPopup::OnCloseBtnClicked};

    static bool IsReached() { return GUserMapData::Instance().GetLevelStarNum(1, 1, 5) > 0; }
    static Task<> ShowIf(bool due) {
        if (due) co_await PopupBase::Through(co_await YmUIDialogManager::ShowDialog<FreeCoinsPopup>());
    }
    void OnBtn_Play() {
        // Amount and world are fixed at the tap, so nothing that happens during the video changes
        // them. The function holds a copy of the gift and not the popup, so paying doesn't depend
        // on the popup.
        auto pay = [gift = Reward{.coins = Coins(), .world = BarHolds::CurrentWorld()}] {
            StatisticsManager::Send(StatisticsManager::Event::免费金币视频点击总次数);
            auto receipt = Booking::Give("free coins", gift);
            if (receipt) ReportReward(Enum_ZraProConfig_ResSourceGet::视频广告获得, gift, ZRAParam().AddParam("event_page", "vadcoin"));
            // Returned even when empty, so that the ad manager learns how the booking went.
            return receipt;
        };
        // Unlike pay, the second function captures the popup in order to close it, so it may run
        // only while the popup exists.
        WhileOpen(YmRewardAdsManager::Instance().ShowRewardAds(VideoPlace::FreeCoins, pay, [this](const Receipt& receipt) {
            OnClose();
            CommonRewardDialog::ShowReward(receipt).Forget();
        }));
    }
};

/*
 * Follows the tracking guide from a channel where it doesn't appear to iOS, where it does, and
 * then through its two days of rest, while the task of each showing must complete whether or not a
 * popup came up.
 */
#include "economy/ads/ATTGuidePopup.h"

#include "foundation/tables/YmGameConfigManager.h"
#include "Game.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "userdata/start/BootMoment.h"

using TrackingGuide = Game;

TEST_F(TrackingGuide, RestsTwoDaysAndAlwaysHandsOn) {
    BootMoment::PassAll().Forget();
    Frame::For(0.5f);
    auto shows = [] {
        const Task<> guide = ATTGuidePopup::Show(ATTGuidePopup::NoVideo);
        Frame::For(1);
        auto* popup = YmUIDialogManager::GetDialog<ATTGuidePopup>();
        if (popup) popup->Find("Bg/btn_continue")->Get<YmUIButton>()->SimTouched();
        Frame::For(1);
        EXPECT_TRUE(guide.Done());
        return popup != nullptr;
    };
    EXPECT_FALSE(shows());
    YmGameConfigManager::Instance().SetChannel(StoreChannel::Ym_IOS);
    EXPECT_TRUE(shows());
    EXPECT_NE(Told("trackZRAEvent").find("click"), std::string::npos);
    // The rest counts from the last showing: 1.9 days are too few, the refused call doesn't start
    // them anew, and 0.1 more makes two.
    Away(1.9 * 86400);
    EXPECT_FALSE(shows());
    Away(0.1 * 86400);
    EXPECT_TRUE(shows());
}

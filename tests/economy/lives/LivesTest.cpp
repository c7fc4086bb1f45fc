/*
 * Checks how lives grow back, and what the dialog for buying them offers and books. Regenerate
 * works from a stored stamp and the present time, so most cases set lives and stamp, move the
 * clock and read both again. Store, adverts and pass are replaced by fakes, or left out, to see
 * which buttons remain. The diamond balance starts at 50.
 */
#include "economy/lives/Lives.h"

#include "economy/dev/Fakes.h"
#include "economy/lives/ThewDialog.h"
#include "economy/Money.h"
#include "platform/clock/YmTimeSystem.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "userdata/saves/KilledSaves.h"

namespace {

class Living : public Money {
protected:
    static constexpr const char* StampKey = "KEY_THEW_LAST_UPDATE_TIME";

    static void Open(int lives, std::function<void()> play = {}) {
        Save().SetCurrentThewValue(lives);
        ThewDialog::Show(std::move(play));
        Frame::For(0.6f);
    }
    static int Reports(std::string_view words) {
        // One call counts once, even if several of its arguments contain the words.
        auto says = [&](auto& call) {
            return std::ranges::any_of(call.arguments, [&](auto& a) { return TextOf(a).find(words) != std::string::npos; });
        };
        return int(std::ranges::count_if(LocalPhone::Instance().Calls(), says));
    }
};

TEST_F(Living, LivesComeBackByTheServersClock) {
    ASSERT_TRUE(YmTimeSystem::IsNetworkTimeValid());
    constexpr int none = -1;
    // A life takes 1800 seconds, and the rest stays in the stamp: 3700 seconds give 2 lives and
    // leave 100, so 28:20 remain. From 2 lives, 7200 seconds give just the 3 that are lacking up
    // to 5 and leave 7200 - 5400 = 1800. A stamp in the future gives nothing and is set to now.
    const struct {
        int lives, stampAge, livesThen, ageThen;
        const char* countDown;
    } cases[] = {
        {5, 900, 5, none, ""},      {4, none, 4, 0, "30:00"},    {2, 1799, 2, 1799, "00:01"}, {2, 1800, 3, 0, "30:00"},
        {2, 3700, 4, 100, "28:20"}, {2, 7200, 5, 1800, "30:00"}, {2, -100, 2, 0, "30:00"},    {2, -9000, 2, 0, "30:00"},
    };
    // Read once, so that stamps and expectations count from the same moment.
    std::int64_t now = YmTimeSystem::GetTimeStamp();
    for (auto [lives, stampAge, livesThen, ageThen, countDown] : cases) {
        Save().SetCurrentThewValue(lives);
        Save().GetDataBase()->WriteLong(StampKey, stampAge == none ? 0 : now - stampAge);
        Lives::Instance().Regenerate();
        EXPECT_EQ(Lives::Left(), livesThen) << stampAge;
        EXPECT_EQ(Save().GetDataBase()->ReadLong(StampKey), ageThen == none ? 0 : now - ageThen) << stampAge;
        EXPECT_EQ(CurrencyBar::getNextThewTimeString(), countDown) << stampAge;
    }
    // Two of the cases have a stamp in the future, yet a single report goes out.
    EXPECT_EQ(Reports("用户调了时间"), 1);
}

TEST_F(Living, WithoutAServerOnlyRunningTimeCounts) {
    LocalPhone::Instance().Script("time", "never");
    Away(4000);
    Frame::For(1.1f);
    ASSERT_FALSE(YmTimeSystem::IsNetworkTimeValid());
    Save().SetCurrentThewValue(2);
    // 45 minutes hold one life and 900 seconds more. The second Regenerate must not pay for the
    // same time again.
    Time::Pass(2700);
    Lives::Instance().Regenerate();
    Lives::Instance().Regenerate();
    EXPECT_EQ(Lives::Left(), 3);
    EXPECT_EQ(CurrencyBar::getNextThewTimeString(), "30:00") << "the other quarter of an hour is lost";
    LocalPhone::Instance().Script("time", "ok");
    Away(3600);
    Frame::For(1.1f);
    EXPECT_EQ(Lives::Left(), 5) << "the next morning, with a network, it counts";
}

TEST_F(Living, WithoutStoreAndAdvertsTheDialogOffersDiamondsAlone) {
    Service<Store>::Set(nullptr);
    // Raises the price, which has to be back at 0 raises after the purchase.
    Save().IncreaseTempThewCostValue();
    Open(1);
    EXPECT_EQ(Reads("normal/btn_cost/num"), "50");
    for (auto hidden : {"btn_ad", "popup_extend", "board_golden", "btn_play", "currency_diamond/btn_plus"})
        EXPECT_FALSE(Seen(hidden)) << hidden;

    Press("normal/btn_cost");
    EXPECT_EQ(Save().GetThew(), 5);
    EXPECT_EQ(Save().GetTempThewCostValue(), 0);
    EXPECT_EQ(Balances::Now().diamonds, 0);
    // The five lives are booked at once, but the number on the icon climbs to them afterwards.
    EXPECT_EQ(Reads("thew_icon/num"), "0");
    Frame::For(2);
    EXPECT_EQ(Reads("thew_icon/num"), "5");
    EXPECT_EQ(Reads("content_thew"), "5/5");
    EXPECT_FALSE(Seen("btn_play")) << "there is nowhere to go";
}

TEST_F(Living, AVideoAShopAndThePass) {
    auto& store = FakeStore::Install();
    auto& adverts = FakeAdverts::Install();
    auto& pass = FakePass::Install();
    // Leaves 19 of the 50 diamonds, too few for the lives, so the price button leads to the shop.
    Booking::Pay("test", {.diamonds = 31});
    Open(3);
    Press("ad/btn_cost");
    Press("board_golden");
    EXPECT_EQ(store.m_ShopsOpened + pass.packsShown, 2);
    for (bool watches : {false, true}) {
        adverts.m_Watches = watches;
        Press("btn_ad");
        Frame::For(2.5f);
        // The bool adds as 0 or 1: a video that was broken off leaves 3 lives, a watched one makes
        // 4.
        EXPECT_EQ(Lives::Left(), 3 + watches);
    }
    Press("btn_ad");
    // Closes the dialog while the video runs; the life must be booked without it.
    YmUIDialogManager::OnCloseAllDialog();
    Frame::For(1);
    EXPECT_EQ(Lives::Left(), 5) << "it was watched all the same";
}

TEST_F(Living, TheSmallPackIsSoldOnceADay) {
    FakeStore::Install();
    int played = 0;
    Open(1);
    Press("low/Bg/btn_price");
    Frame::For(5);
    EXPECT_FALSE(YmUIDialogManager::IsAnyDialogShow());
    EXPECT_EQ(Balances::Now().diamonds, 90);

    // The pack bought above gave unlimited lives, so the dialog now offers to play and runs the
    // callback it was opened with.
    Open(1, [&] { ++played; });
    EXPECT_EQ(Reads("title/text"), "Unlimited lives");
    Press("btn_play");
    EXPECT_EQ(played, 1);

    // An hour after the purchase the small pack is still held back; a further 24 hours bring it to
    // the next day.
    for (int hours : {1, 24}) {
        Away(hours * 3600);
        Frame::For(2);
        Open(0);
        EXPECT_TRUE(Seen("high/Bg/btn_price"));
        EXPECT_EQ(bool(Seen("low/Bg/btn_price")), hours == 24);
        YmUIDialogManager::OnCloseAllDialog();
    }

    Away(24 * 3600);
    Frame::For(2);
    int writes = 0;
    // Counts writes to the save. The hook refers to a local of this test and is taken off again
    // below.
    s_BeforeWrite = [&] { return ++writes; };
    ThewDialog::Show();
    Frame::For(0.6f);
    s_BeforeWrite = {};
    EXPECT_EQ(writes, 0) << "to look at it changes nothing, also on a new day";
}

} // namespace

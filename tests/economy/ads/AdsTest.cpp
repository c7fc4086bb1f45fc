/*
 * Drives the reward videos and interstitials from the request to the phone's scripted answer and
 * on to what the player gets. A test scripts the phone, starts a flow, lets frames pass and
 * compares which callbacks came and in which order, or how the diamonds moved. Daily limits,
 * pauses and skip chances live in the save and the clock, so the steps of a test build on one
 * another. The script has to be set before the video is asked for.
 */
#include "economy/ads/ATTGuidePopup.h"
#include "economy/ads/FreeDiamondsPopup.h"
#include "economy/ads/SkipAdsOffer.h"
#include "economy/ads/YmAdsManager.h"
#include "economy/ads/YmDebugInterstitial.h"
#include "economy/ads/YmInterstitialAdsManager.h"
#include "economy/ads/YmRewardAdsManager.h"
#include "economy/Money.h"
#include "ExpectError.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "platform/ads/StandInAd.h"
#include "platform/clock/YmTimeSystem.h"
#include "platform/phone/LocalPhone.h"
#include "platform/phone/SDKMessageHandler.h"
#include "userdata/analytics/StatisticsManager.h"
#include "userdata/map/GUserMapData.h"
#include "userdata/saves/KilledSaves.h"

namespace {

// A test sets what the offer answers, and packs counts how often the pack was shown. By default
// the tips are due and nothing is bought.
struct FakeOffer final : SkipAdsOffer {
    bool due = true, buys = false;
    int packs = 0;

    bool NeedShowTips() override { return due; }
    Task<bool> ShowTips() override { co_return buys; }
    Task<> ShowPack() override { co_return void(++packs); }
};

class Ads : public Money {
protected:
    YmRewardAdsManager& videos = YmRewardAdsManager::Instance();
    YmInterstitialAdsManager& between = YmInterstitialAdsManager::Instance();
    LocalPhone& phone = LocalPhone::Instance();
    std::string heard;
    Subscription listens;

    Ads() {
        // One star on each of these levels opens the video places. Taking the star of kitchen 1,
        // level 8 away again closes Life, as a test below does.
        for (auto [kitchen, level] : {std::pair(1, 5), {1, 8}, {2, 5}}) GUserMapData::Instance().SetLevelStarNum(1, kitchen, level, 1);
    }
    // Returns what was told within the given seconds, in the order of the calls. A later answer is
    // still added to heard while listens holds the subscription. With 0 seconds only what happens
    // during the call itself can show up. The empty second argument means that the reward is known
    // to the page's callback alone.
    std::string Watch(VideoPlace place, float seconds = 0.3f) {
        heard.clear();
        listens = videos.ShowRewardAds(place, {}, [this](auto&) { heard += "reward "; }, [this] { heard += "closed "; });
        Frame::For(seconds);
        return heard;
    }
    // Counts from the start of the test, so a later check has to compare with an earlier count.
    int Asked(std::string_view method) const { return int(std::ranges::count(phone.Calls(), method, &LocalPhone::Call::method)); }
    // One second beyond midnight, so that the date has changed for certain.
    static void PassMidnight() { Time::Pass(double(YmTimeSystem::GetTomorrowTimeStamp() - YmTimeSystem::GetTimeStamp()) + 1); }
    // The fake takes part only from the first call on; until then a test runs without it.
    static FakeOffer& Offer() {
        Service<SkipAdsOffer>::Set(&Instances::Of<FakeOffer>());
        return Instances::Of<FakeOffer>();
    }
};

TEST_F(Ads, EachPlaceHasItsLimitAndItsPauseUntilMidnight) {
    using enum VideoPlace;
    const struct {
        VideoPlace place;
        int aDay, pauseMinutes;
    } cases[] = {{FreeDiamonds, 5, 10}, {FreeCoins, 3, 15}, {DoubleCoins, 5, 0}, {Continue, 3, 0},
                 {RetryChance, 3, 0},   {Booster, 3, 0},    {LuckyWheel, 2, 60}, {MysteryGift, 2, 60},
                 {Life, 5, 0},          {OtherTask, 2, 0},  {Restart, 3, 0},     {MissedDay, 6, 0}};
    phone.Script("video", "ok");
    for (auto [place, aDay, pauseMinutes] : cases) {
        SCOPED_TRACE(NameOf(place));
        // Starting just after midnight keeps a case within one day: its pauses add up to 120
        // minutes at most (LuckyWheel, 2 times 60).
        PassMidnight();
        for (int i = 0; i < aDay; ++i) {
            ASSERT_EQ(Watch(place), "reward closed ");
            EXPECT_NEAR(double(videos.GetRewardPositionLeftCoolingTime(place)), pauseMinutes * 60, 1);
            // Right after a video a place is on offer only if it has no pause and something left
            // for the day: DoubleCoins after its first four, FreeCoins with its 15 minutes not at
            // all.
            EXPECT_EQ(Adverts::Offers(place), !pauseMinutes && i + 1 < aDay);
            // Also passes the pause after the last video, so that the refusal below can only come
            // from the day's limit.
            Time::Pass(pauseMinutes * 60);
        }
        EXPECT_EQ(Watch(place), "closed ");
        PassMidnight();
        EXPECT_TRUE(Adverts::Offers(place));
    }
    // The saved count runs on over the midnights and keeps step with the videos the phone was
    // asked for.
    EXPECT_EQ(Save().GetDataBase()->ReadInt("KEY_USER_REWARD_COUNT"), Asked("showVideoAds"));
}

TEST_F(Ads, APlaceOpensWithItsLevelAndAPayerHasALimitOfTheirOwn) {
    GUserMapData::Instance().SetLevelStarNum(1, 1, 8, 0);
    EXPECT_FALSE(Adverts::Offers(VideoPlace::Life));
    EXPECT_TRUE(Adverts::Offers(VideoPlace::FreeCoins));
    EXPECT_FALSE(Adverts::Offers(VideoPlace(102))) << "it has no row";

    RewardAdsDataConfig row{.id = 1, .maxDisplayCountPerDay = 1, .maxDisplayCountPerDay_Paid = 2};
    // Uses up the one showing of a player who hasn't paid. The purchase below raises the limit to
    // two, so the same row is available again on the same day.
    row.UpdateDisplayCountAndTimestamp();
    EXPECT_FALSE(row.IsAvailable());
    StatisticsManager::Instance().IncreaseEventCount(StatisticsCountEventType::付费次数, 1);
    EXPECT_TRUE(row.IsAvailable());
    PassMidnight(); // while a video plays
    row.UpdateDisplayCountAndTimestamp();
    // The showing belongs to the new day: the old count of 1 is dropped first, so this gives 1 and
    // not 2.
    EXPECT_EQ(row.GetCurrentDayDisplayCount(), 1);
}

TEST_F(Ads, WhateverThePhoneAnswersAFlowClosesOnceAndPaysAtMostOnce) {
    const std::pair<const char*, const char*> cases[] = {
        {"twice", "reward closed "}, {"cancel", "closed "},        {"fail", "closed "},
        {"never", "closed "},        {"screen", "reward closed "}, {"ok after 12", "closed reward "},
    };
    // All cases share MissedDay, whose six showings a day leave room for them. Thirteen seconds
    // outlast both the flow's own wait and the answer after 12, which comes when the flow has
    // closed and still pays.
    for (auto [answer, told] : cases) {
        phone.Script("video", answer);
        EXPECT_EQ(Watch(VideoPlace::MissedDay, 13), told) << answer;
    }
    for (auto [nonsense, error] : {std::pair("{", "has no data"), {R"({"data": {"adRevenue": []}})", "adRevenue"}}) {
        ExpectError(error);
        phone.Script("video", nonsense);
        EXPECT_EQ(Watch(VideoPlace::MissedDay, 11), "closed ") << nonsense;
    }
    // Eight flows ran, but only "twice", "screen" and "ok after 12" were rewarded, and only these
    // count towards the limit.
    EXPECT_EQ(videos.RowOf(VideoPlace::MissedDay)->GetCurrentDayDisplayCount(), 3);
}

// The phone doesn't say whose video it plays.
TEST_F(Ads, EachOfTwoVideosPaysOnceThoughTheirPagesAreGone) {
    // Ending the subscription at once is like closing the page. The gift is booked by the second
    // argument, which doesn't need the page, so it's still paid.
    auto ask = [&](VideoPlace place, Reward gift) {
        videos.ShowRewardAds(place, [gift] { return Booking::Give("test", gift); }, {}).End();
    };
    const int before = Balances::Now().diamonds;
    phone.Script("video", "ok after 12");
    ask(VideoPlace::Life, {.diamonds = 1});
    Frame::For(11);
    ask(VideoPlace::MysteryGift, {.diamonds = 10});
    // The first answer comes 12 seconds after the first request, one second after the second
    // request. It pays the latest video, 10 diamonds, and the second answer pays the remaining 1.
    Frame::For(2);
    EXPECT_EQ(Balances::Now().diamonds, before + 10) << "the latest first";
    Frame::For(12);
    EXPECT_EQ(Balances::Now().diamonds, before + 11);

    ask(VideoPlace::Life, {.diamonds = 100});
    // The Life video has been asked for with the old script and still answers ok after 12 seconds.
    // The failure takes Booster out, so that answer pays 100 and not 1000.
    phone.Script("video", "fail");
    ask(VideoPlace::Booster, {.diamonds = 1000});
    Frame::For(13);
    EXPECT_EQ(Balances::Now().diamonds, before + 111) << "not the one that has failed";
}

TEST_F(Ads, WhatOnlyItsPageCouldUseSkipsTheNextVideo) {
    phone.Script("video", "ok after 1");
    Watch(VideoPlace::Continue);
    // With its page gone nobody can hand out this reward, so the answer at one second becomes a
    // skip chance instead.
    listens.End();
    Frame::For(1);
    EXPECT_EQ(videos.GetSkipRewardAdsChanceCount(), 1);
    EXPECT_EQ(heard, "");
    EXPECT_EQ(Watch(VideoPlace::Continue, 0), "reward closed ");
    EXPECT_EQ(videos.GetSkipRewardAdsChanceCount(), 0);
}

TEST_F(Ads, ChancesSkipTheVideoAndAPurchaseFromTheTipsEndsTheFlow) {
    videos.AddSkipRewardAdsChanceCount(2);
    EXPECT_EQ(Watch(VideoPlace::Life, 0), "reward closed ");
    EXPECT_EQ(videos.GetSkipRewardAdsChanceCount(), 1);
    // Takes more than the one chance left, so the flows below come to the tips instead of
    // skipping.
    videos.ReduceSkipRewardAdsChanceCount(5);

    Offer().buys = true;
    EXPECT_EQ(Watch(VideoPlace::Life), "closed ");
    EXPECT_EQ(Asked("showVideoAds"), 0);
    Offer().buys = false;
    EXPECT_EQ(Watch(VideoPlace::Life, 6), "reward closed ");
}

TEST_F(Ads, AChanceIsSpentOnlyWithItsRewardWhereverItIsKilled) {
    videos.AddSkipRewardAdsChanceCount(1);
    const int before = Balances::Now().diamonds;
    auto skip = [&] { videos.ShowRewardAds(VideoPlace::Life, [] { return Booking::Give("test", {.diamonds = 1}); }, {}).End(); };
    const auto kills = KilledSaves::Kills(skip);
    // Makes sure that the flow was cut at several points; with hardly a kill the loop would prove
    // nothing.
    ASSERT_GT(kills.size(), 3u);
    for (const auto& killed : kills) {
        KilledSaves::StartWith(killed);
        // One chance is worth one diamond here, so the sum stays 1 wherever the game stopped: 0 +
        // 1 before the booking, 1 + 0 after it. A sum of 0 would be a lost chance, and 2 a reward
        // for nothing.
        EXPECT_EQ(Balances::Now().diamonds - before + videos.GetSkipRewardAdsChanceCount(), 1);
    }
}

TEST_F(Ads, OnIOSTheButtonStaysWithoutAVideo) {
    YmGameConfigManager::Instance().SetChannel(StoreChannel::Ym_IOS);
    ATTGuidePopup::UpdateATTGuideTimeStamp();
    phone.Script("hasVideoAds", "false");
    // The place is offered although the phone has no video; the player learns it from a message
    // after pressing.
    EXPECT_TRUE(Adverts::Offers(VideoPlace::Life));
    EXPECT_EQ(Watch(VideoPlace::Life), "closed ");
    EXPECT_EQ(Reads("content/Text"), "No video right now. Please try again later.");
}

TEST_F(Ads, FreeDiamondsPayLessFromTheFourthAndLeadToTheSkipPackInChina) {
    phone.Script("video", "ok");
    for (int video = 1; video <= 4; ++video) {
        int before = Balances::Now().diamonds;
        FreeDiamondsPopup::Show().Forget(), Frame::For(0.5f);
        EXPECT_FALSE(Seen("Toggle"));
        Press("btn_video"), Frame::For(0.5f);
        int paid = Balances::Now().diamonds - before;
        EXPECT_TRUE(video < 4 ? paid == 2 || paid == 3 : paid == 1) << paid << " for video " << video;
        YmUIDialogManager::OnCloseAllDialog();
        // The ten minutes' pause of FreeDiamonds, without which the next video would be refused.
        Time::Pass(600);
    }

    std::string packs;
    Offer();
    for (int day = 0; day < 5; ++day) {
        FreeDiamondsPopup::Show().Forget(), Frame::For(0.5f);
        Press("Bg/btn_close"), Frame::For(0.5f);
        // Each digit is the running count at the end of a day. The first day is still on the other
        // channel and adds nothing; "01122" then means a pack on the second and the fourth day,
        // not on two days running.
        packs += std::to_string(Offer().packs);
        YmGameConfigManager::Instance().SetChannel(StoreChannel::Ym_Android_CN);
        PassMidnight();
    }
    EXPECT_EQ(packs, "01122");
}

TEST_F(Ads, EachInterstitialRequestCompletesOnce) {
    int done = 0;
    auto ask = [&](float seconds) {
        OnEnd(Adverts::Interstitial(), [&] { ++done; });
        Frame::For(seconds);
        // Hands over the completions since the last call and starts again from 0, so a second
        // completion of an old request would show up in the next number.
        return std::exchange(done, 0);
    };
    EXPECT_EQ(ask(0.3f), 1) << "none is ready";
    phone.Script("interstitial", "never");
    EXPECT_EQ(ask(0.5f), 0);
    // Both the request from before and this one are given up by now, which makes 2.
    EXPECT_EQ(ask(1.1f), 2);
    EXPECT_FALSE(between.NeedShowNoAdsPack);

    phone.Script("interstitial", "twice");
    EXPECT_EQ(ask(2), 1);
    // Reading the flag also clears it, so the next check sees whether another interstitial on the
    // same day raises it again.
    EXPECT_TRUE(std::exchange(between.NeedShowNoAdsPack, false));
    ask(2);
    EXPECT_FALSE(between.NeedShowNoAdsPack) << "once a day";

    Save().SetEnableDebugIntersititial(true);
    // The debug interstitial stays until its button is pressed, so no time completes it.
    EXPECT_EQ(ask(2), 0);
    Press("bg/btnClose"), Frame::Step();
    EXPECT_EQ(std::exchange(done, 0), 1);

    Save().RemoveInterstitial();
    int asked = Asked("showInterstitial");
    // Once interstitials are removed, the request completes without a single frame and without
    // asking the phone.
    EXPECT_EQ(ask(0), 1);
    EXPECT_EQ(Asked("showInterstitial"), asked);
}

TEST_F(Ads, TheStandInHasThreeInterstitialsADayAndNoneSoonAfterAnotherAd) {
    phone.Script("interstitial", "screen");
    std::string shown;
    auto ask = [&](int minutesLater) {
        Time::Pass(minutesLater * 60);
        Adverts::Interstitial().Forget(), Frame::For(0.3f);
        shown += Scene::Find<StandInAd>() ? "x" : "-";
        Frame::For(3.2f);
    };
    ask(4), ask(1), ask(4);
    Watch(VideoPlace::Life, 6);
    ask(4), ask(1), ask(5), ask(5);
    PassMidnight(), ask(0);
    // Five minutes must lie between ads: 4 is too early, 5 shows one, 4 more is too early again.
    // The Life video restarts the wait, so 4 fails and 5 shows the second. The third follows, the
    // next is over the day's limit, and midnight allows one again.
    EXPECT_EQ(shown, "-x--xx-x");
}

} // namespace

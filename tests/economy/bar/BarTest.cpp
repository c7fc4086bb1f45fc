/*
 * Checks that the currency bar shows what the player has been told of and not yet what is only
 * booked. A booking changes the balance at once, a hold keeps the bar's text back, and a flight
 * lets go of it when its icons land. The tests therefore compare the texts in the scene with the
 * save at chosen moments of an animation, with touch and the escape key blocked meanwhile.
 */
#include "economy/dev/Fakes.h"
#include "economy/flights/YmIconAni.h"
#include "economy/flights/YmIconAnimationHelper.h"
#include "economy/lives/Lives.h"
#include "economy/Money.h"
#include "economy/services/RewardAdsNode.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "ui/ScreenLessons.h"
#include "ui/touch/YmInputController.h"

namespace {

using enum CurrencyType;
using TheBar = Money;

TEST_F(TheBar, ShortNumbersAreCutOffNotRounded) {
    // Where shortening begins depends on the currency: 999999 is 999k in diamonds but written out
    // in coins, and stars stay whole even at 2000000. Rounding would make 13k of 12999. A negative
    // value reads 0.
    const std::tuple<CurrencyType, int, const char*> cases[] = {
        {DIAMOND, 9999, "9999"},  {DIAMOND, 12999, "12k"},   {DIAMOND, 999999, "999k"}, {DIAMOND, 1000000, "1m"},   {DIAMOND, -5, "0"},
        {COIN, 999999, "999999"}, {COIN, 999999999, "999m"}, {COIN, 1000000000, "1b"},  {STAR, 2000000, "2000000"},
    };
    for (auto [type, value, text] : cases) EXPECT_EQ(CurrencyBar::ParseCurrencyValueString(type, value), text);
}

TEST_F(TheBar, HoldsLetGoInTheirOrder) {
    Bar().Show(ALL);
    auto first = BarHolds::Freeze(*Booking::Give("test", {.coins = 100}));
    auto second = BarHolds::Freeze(*Booking::Give("test", {.coins = 20}));
    // The balance is already 120, but while held the text takes the value it is given, as a flight
    // does when it counts up.
    Bar().UpdateTextValue(COIN, 40);
    Frame::For(1.1f);
    EXPECT_EQ(Reads("currency_coin/Text"), "40");
    // Lets go of the oldest hold, the one of 100. The 20 stay back until their own hold ends.
    BarHolds::Release(COIN);
    EXPECT_EQ(Reads("currency_coin/Text"), "100");
    second.End();
    EXPECT_EQ(Reads("currency_coin/Text"), "120");
}

TEST_F(TheBar, AFlightCompletesOnceHoweverManyFly) {
    // At most 10 icons fly, however many are asked for. With two or more, completion comes while
    // one icon is still up; a lone icon is gone by then, and with 0 nothing flies but the task
    // completes all the same.
    for (auto [asked, flying, stillUp] : {std::tuple{25, 10, 1}, {2, 2, 1}, {1, 1, 0}, {0, 0, 0}}) {
        Bar().Show(ALL);
        std::vector<size_t> upAtCompletion;
        auto hold = BarHolds::Freeze(*Booking::Give("test", {.diamonds = 1}));
        OnEnd(YmIconAnimationHelper::ShowDiamondFlyAnimation({}, asked),
              [&] { upAtCompletion.push_back(Scene::FindAll<YmIconAni>().size()); });
        Frame::For(0.5f);
        EXPECT_EQ(int(Scene::FindAll<YmIconAni>().size()), flying);
        EXPECT_EQ(BarHolds::TouchEnable(), !flying);
        EXPECT_EQ(bool(Scene::Find<EscapeBlocker>()), bool(flying));
        Frame::For(1.5f);
        // Comparing the whole list also proves that the completion came exactly once.
        EXPECT_EQ(upAtCompletion, std::vector{size_t(stillUp)}) << asked;
        // The hold is still in scope here, so it's the flight that has let go of the diamond.
        EXPECT_EQ(Reads("currency_diamond/Text"), std::to_string(Balances::Now().diamonds));
    }
}

TEST_F(TheBar, AFlightWithoutTargetOrBarCompletesAllTheSame) {
    const Task<> flights[] = {YmIconAnimationHelper::ShowDailyTaskScoreFlyAnimation({}, 5),
                              YmIconAnimationHelper::ShowCoinFlyAnimation(nullptr, {}, 5),
                              YmIconAnimationHelper::ShowTimePropsFlyAnimation(nullptr, true, {})};
    Frame::For(0.3f);
    // Takes the target away in mid-flight. The tasks must still complete and give touch and the
    // escape key back, or the player would be stuck.
    Bar().GetNode()->Destroy();
    Frame::For(1);
    EXPECT_TRUE(std::ranges::all_of(flights, &Task<>::Done));
    EXPECT_TRUE(BarHolds::TouchEnable() && !Scene::Find<EscapeBlocker>());
}

TEST_F(TheBar, AGiftOpensWhereItLandsAndGoes) {
    Ref<Node> gift = Make(R"(<clip name="adgift_open_particle" seconds="0.5"/>
        <node> <YmGiftFly animator="."/> <Animator> <state name="shut"/> <state name="adgift_open_particle"/> </Animator> </node>)");
    const Task<> opened = gift->Get<YmGiftFly>()->OnFlyToPosition({3, 0}, {1, 0}, {2, 0}, 0, 1);
    Frame::For(0.5f);
    // With points at 0, 1, 2 and 3 the curve itself gives x = 3t, so 3 * 0.125 after half of the
    // second shows that the progress is cubed: 0.5 * 0.5 * 0.5.
    EXPECT_NEAR(gift->Position().x, 3 * 0.125f, 0.05f);
    Frame::For(0.8f);
    // At 1.3 seconds the gift has landed, but the opening clip of 0.5 seconds runs until 1.5. Only
    // then is the task done and the node gone, which empties the Ref.
    EXPECT_FALSE(opened.Done());
    Frame::For(0.5f);
    EXPECT_TRUE(opened.Done() && !gift);
}

TEST_F(TheBar, TheHeartBreaksForWhatWasLostAndItsLessonEndsTheStep) {
    struct Lessons final : ScreenLessons {
        // Keeps the lesson open until the test sets it, so that the step can be caught waiting for
        // it.
        Completion<bool> followed;
        bool IsDue(int step) override { return step == 870; }
        Task<bool> Show(int, std::vector<Ref<Node>>) override { co_return co_await followed; }
    } lessons;
    Service<ScreenLessons>::Set(&lessons);
    Bar().Show(ALL);
    Save().IncreaseTempThewCostValue(), Save().IncreaseTempThewCostValue();
    // Freezes the number before the two reserved lives are charged: the save goes from 5 to 3
    // while the bar still reads 5, until the broken heart has shown the -2.
    Bar().StopThewUpdateAndAdjustThew();
    Lives::ChargeReserved();
    EXPECT_EQ(Save().GetThew(), 3);
    EXPECT_EQ(Reads("thew_icon/num"), "5");

    const Task<> step = Bar().CheckBrokenAnimation();
    Frame::For(1);
    EXPECT_EQ(Reads("BrokenHeart/count"), "-2");
    EXPECT_EQ(Reads("thew_icon/num"), "3");
    Frame::For(1);
    EXPECT_FALSE(step.Done());
    lessons.followed.Set(true);
    EXPECT_TRUE(step.Done());
    EXPECT_TRUE(Bar().CheckBrokenAnimation().Done()) << "nothing more was lost";
}

// A level was quit with full lives, and a gift of unlimited lives waits on the map.
TEST_F(TheBar, UnlimitedLivesShowAsTheirHeartLands) {
    Bar().Show(ALL);
    Save().IncreaseTempThewCostValue();
    Booking::Give("test", {.lives = 1});
    Bar().StopThewUpdateAndAdjustThew();
    // Books the 30 minutes at once but holds them back, so the bar goes on showing 5 until the
    // heart lands.
    auto old = BarHolds::Freeze(*Booking::Give("test", {.items = {{Reward::UnlimitedLives, 30}}}));
    EXPECT_FALSE(Seen("root/thew_unlimited"));
    EXPECT_EQ(Reads("thew_icon/num"), "5");

    int landed = 0;
    // Adds one only if the unlimited sign is already up at the moment of completion, so 1 stands
    // for both one completion and the right order.
    OnEnd(YmIconAnimationHelper::ShowPropsFlyAnimation(nullptr, {}, true), [&] { landed += bool(Seen("root/thew_unlimited")); });
    Frame::For(2);
    EXPECT_EQ(landed, 1);
    EXPECT_EQ(Save().GetThew(), 5) << "once they are over";
}

TEST_F(TheBar, AVideosSignCountsSkipChancesInChina) {
    auto& adverts = FakeAdverts::Install();
    Make("<node> <video-sign/> </node>");
    EXPECT_TRUE(Seen("oversea"));
    YmGameConfigManager::Instance().SetChannel(StoreChannel::Ym_Android_CN);
    // The sign is already in the scene and has to follow the new channel and the chances by
    // itself.
    adverts.m_SkipChances = 3;
    Booking::Give("test", {.items = {{Item::免看广告, 3}}});
    EXPECT_FALSE(Seen("oversea"));
    EXPECT_EQ(Reads("txt_bg/num"), "3");
}

} // namespace

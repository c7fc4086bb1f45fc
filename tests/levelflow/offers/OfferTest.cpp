/*
 * Checks the offer to continue a level that went wrong: which buttons it shows, what each way of
 * paying costs, and what happens when a video, a purchase or a restart fails halfway. Each test
 * opens a level, calls Offer for a cause and taps buttons; the outcomes gather in one string in
 * the order they arrive, so a missing or doubled answer shows up as a wrong text. The fakes for
 * adverts, store and events are set up before the step that depends on them.
 */
#include "ExpectError.h"
#include "levelflow/LevelPopups.h"
#include "levelflow/offers/Ym_Popup_Offer.h"
#include "levelflow/pause/LevelStakes.h"
#include "levelflow/SpoiltTemplate.h"

namespace {

using Cause = Ym_Popup_Offer::Cause;

class OfferTest : public LevelPopups {
protected:
    std::string answers; // "item 50 video no "

    // Pauses the level, shows the popup and notes how it ends: "no " for nothing paid, "video ",
    // the price in diamonds such as "50 ", or "item ". The answer is tied to the running level, so
    // an offer that ends in a restart adds nothing.
    void Offer(Cause cause) {
        controller.OnTriggerPause();
        OnEnd(Ym_Popup_Offer::Show(cause), controller.WhileRunning([this](std::optional<LevelContinue> paid) {
            answers += !paid ? "no " : paid->watchedAd ? "video " : paid->diamonds ? std::to_string(paid->diamonds) + " " : "item ";
        }));
        ASSERT_TRUE(Comes("Bg/buttons"));
    }
    static void Tap(std::string_view path, float seconds = 1) {
        EXPECT_TRUE(Press(path)) << path;
        Frame::For(seconds);
    }
    // Drops the first four characters of each name, so an active btn_cost and btn_ad read as "cost
    // " and "ad " in child order.
    static std::string Buttons() {
        std::string names;
        for (auto& button : Seen("Bg/buttons")->Children())
            if (button->ActiveSelf()) names += button->Name().substr(4) + " ";
        return names;
    }
};

TEST_F(OfferTest, ItsButtons) {
    struct Case {
        bool restarts;
        int stock;
        bool video;
        const char *first, *warned;
    };
    Open(7);
    // The first text lists the buttons when the offer opens, the second those after one attempt to
    // close it. Only where a restart is allowed do they differ: with no stock and no video, "cost
    // " becomes "replay cost ".
    const Case cases[] = {
        {false, 0, false, "cost ", "cost "},       {false, 0, true, "ad cost ", "ad cost "},
        {false, 2, false, "use ", "use "},         {false, 2, true, "ad use ", "ad use "},
        {true, 0, false, "cost ", "replay cost "}, {true, 0, true, "ad cost ", "ad_restart cost "},
        {true, 1, false, "use ", "replay use "},   {true, 1, true, "ad use ", "ad_restart use "},
    };
    for (const Case& offer : cases) {
        SCOPED_TRACE(&offer - cases);
        FakeEvents::Install().restarts = offer.restarts;
        FakeAdverts::Install().m_HasVideo = offer.video;
        Save().SetConfigValueIntP2(GUserData::Key::S_道具数量, int(Item::重试机会), offer.stock);
        Offer(Cause::Burnt);
        EXPECT_EQ(Buttons(), offer.first);
        Press("Bg/btn_close"), Tap("Bg/btn_close"); // the second comes too soon
        EXPECT_EQ(Buttons(), offer.warned);
        // Closing the warning is the refusal, which gives one "no " for each of the eight cases.
        Tap("Bg/btn_close");
    }
    EXPECT_EQ(answers, "no no no no no no no no ");
}

TEST_F(OfferTest, BothKindsShareThePriceCounterAndTheVideo) {
    FakeAdverts::Install();
    FakeStore& store = FakeStore::Install();
    // Together with the 50 at the start this makes 420, exactly the four prices below: 50 + 100 +
    // 120 + 150. The last one therefore leaves nothing.
    Booking::Give("test", {.diamonds = 370, .items = {{Item::获得额外30秒, 1}}});
    Open(7);
    Offer(Cause::Time), Tap("btn_use");
    EXPECT_FALSE(controller.ConditionTriggered);
    Offer(Cause::Angry), Tap("btn_ad", 1.5f);
    EXPECT_TRUE(controller.ConditionTriggered);
    // Neither the item nor the video raised the price, which still begins at 50. It then climbs
    // with each paid offer whatever the cause, and the video used above isn't offered again in
    // this level.
    for (Cause cause : {Cause::Binned, Cause::Customers, Cause::Burnt, Cause::Time}) {
        Offer(cause);
        EXPECT_EQ(Buttons(), "cost ");
        // Two presses in the same moment must pay only once, or the diamonds would run out before
        // the fourth offer.
        Press("btn_cost"), Tap("btn_cost");
    }
    EXPECT_EQ(answers, "item video 50 100 120 150 ");
    EXPECT_EQ(Diamonds(), 0);
    // Without diamonds the button opens the shop and leaves the offer unanswered until the dialogs
    // are closed.
    Offer(Cause::Angry), Tap("btn_cost");
    EXPECT_EQ(store.m_ShopsOpened, 1);
    YmUIDialogManager::OnCloseAllDialog();
    Frame::Step();
    EXPECT_TRUE(answers.ends_with("150 no "));
}

TEST_F(OfferTest, AVideoThatIsLeftOrNeverAnswersHoldsNothingForLong) {
    FakeAdverts& adverts = FakeAdverts::Install();
    Open(7);
    Offer(Cause::Customers);
    adverts.m_Watches = false;
    Press("btn_ad");
    EXPECT_TRUE(controller.IsHeld(Ym_FightManager::Why::Advert));
    Frame::For(1);
    EXPECT_FALSE(controller.IsHeld(Ym_FightManager::Why::Advert));
    adverts.m_Answers = false;
    // These three presses and the one above start only three videos, so one press during an
    // unanswered request asks for nothing new.
    Tap("btn_ad"), Tap("btn_ad", 4.1f), Tap("btn_ad");
    EXPECT_EQ(adverts.m_Videos, std::vector(3, VideoPlace::Continue));
    // No answer ever arrives here, so the hold has to end by itself or the level would stay
    // frozen.
    Frame::For(35);
    EXPECT_FALSE(controller.IsHeld(Ym_FightManager::Why::Advert));

    adverts.m_Watches = adverts.m_Answers = true;
    // The offer goes away while its video runs. The hold ends at once, and the watched video that
    // reports back later must not continue the level, so the only answer is "no ".
    Press("btn_ad");
    YmUIDialogManager::OnCloseAllDialog();
    EXPECT_FALSE(controller.IsHeld(Ym_FightManager::Why::Advert));
    Frame::For(2);
    EXPECT_EQ(answers, "no ");
}

TEST_F(OfferTest, AVideoThatFailsIsOfferedAgainAndOneThatBeganIsNot) {
    FakeAdverts& adverts = FakeAdverts::Install();
    adverts.m_Watches = false;
    Open(7);
    // A video that didn't begin leaves the button for the next offer. One that began is used up,
    // even though it wasn't watched to the end.
    for (auto [begins, next] : {std::pair(false, "ad cost "), {true, "cost "}}) {
        adverts.m_Begins = begins;
        Offer(Cause::Angry), Tap("btn_ad"), Tap("Bg/btn_close"), Tap("Bg/btn_close");
        Offer(Cause::Angry);
        EXPECT_EQ(Buttons(), next);
        Tap("Bg/btn_close"), Tap("Bg/btn_close");
    }
}

// The rows sit on the borders: 79 and 80 diamonds for someone who has paid nothing, then 498 and
// 499 cents. One cent paid is enough for the middle pack even with no diamonds.
TEST(RevivePack, SuitsWhatThePlayerPaysAndHas) {
    for (auto [cents, diamonds, product] :
         {std::array{0, 79, 1200081}, {0, 80, 1200082}, {1, 0, 1200082}, {498, 900, 1200082}, {499, 0, 1200083}})
        EXPECT_EQ(Ym_FightLeftPanelRestore::Choose(cents, diamonds).product, product) << cents << " cents, " << diamonds << " diamonds";
}

TEST_F(OfferTest, APackThatIsCancelledAndThenBoughtContinuesOnceWithItsOwnItem) {
    FakeStore& store = FakeStore::Install();
    Booking::Give("test", {.diamonds = 50, .items = {{Item::重试机会, 2}}});
    Open(7);
    store.m_Pays = false;
    // The cancelled purchase leaves the offer open; it is then closed twice, once for the warning
    // and once for good.
    Offer(Cause::Angry), Tap("btn_act"), Tap("Bg/btn_close"), Tap("Bg/btn_close");
    store.m_Pays = true;
    Offer(Cause::Angry), Press("btn_act"), Tap("btn_act");
    ASSERT_TRUE(Comes("btn_get"));
    Tap("btn_get", 5);
    EXPECT_EQ(answers, "no item ");
    // 50 at the start, 50 given and 220 from the pack make 320. The two items owned before are
    // still there, because the pack's own one was spent.
    EXPECT_EQ(std::pair(Diamonds(), Save().GetItemCount(Item::重试机会)), std::pair(320, 2));
    EXPECT_EQ(controller.FightState(), State::Start);

    Offer(Cause::Angry);
    EXPECT_FALSE(Seen("btn_act")) << "one a level";
    // The limit belongs to the level, so opening it anew brings the pack back.
    Open(7), Offer(Cause::Angry);
    EXPECT_TRUE(Seen("btn_act"));
}

TEST_F(OfferTest, AnItemThatComesLateTakesThePlaceOfThePrice) {
    Open(7);
    Offer(Cause::Time);
    // The offer is already open and has to notice the new stock by itself.
    Booking::Give("test", {.items = {{Item::获得额外30秒, 1}}});
    Frame::For(0.1f);
    EXPECT_FALSE(Seen("btn_cost"));
    Tap("btn_use");
    EXPECT_EQ(answers, "item ");
}

TEST_F(OfferTest, ARestartWaitsForThePhonesVideoAndNoPauseFollows) {
    FakeEvents::Install().restarts = true;
    Open(7);
    Offer(Cause::Time), Tap("Bg/btn_close");
    Tap("btn_ad_restart", 4);
    EXPECT_TRUE(Seen("btn_close_ad"));
    // The restart must not happen while the video still covers the screen. Afterwards the level
    // runs unpaused, and the diamonds are untouched because the video was the payment.
    EXPECT_EQ(starts, 1);
    Frame::For(10);
    EXPECT_EQ(controller.FightState(), State::Start);
    EXPECT_EQ(std::pair(Diamonds(), starts), std::pair(50, 2));
}

TEST_F(OfferTest, ARestartGivesNothingUpAndIsPaidOnceItStands) {
    FakeEvents& events = FakeEvents::Install();
    events.restarts = true;
    FakeAdverts& adverts = FakeAdverts::Install();
    adverts.m_HasVideo = false;
    Open(7);
    Offer(Cause::Time), Tap("Bg/btn_close");
    // Two presses, yet one restart and one payment. The diamonds are still 50 right after them and
    // 15 once the new level runs, so the price of 35 is taken only then.
    Press("btn_replay"), Press("btn_replay");
    EXPECT_EQ(Diamonds(), 50);
    ASSERT_TRUE(Runs());
    EXPECT_EQ(std::pair(Diamonds(), starts), std::pair(15, 2));

    adverts.m_HasVideo = true;
    LevelStakes::OnCheckActConfirmPause().Forget();
    ASSERT_TRUE(Comes("btn_continue_ad"));
    // Leaving the video frees the hold and keeps the warning open, so the same button can be tried
    // again.
    adverts.m_Watches = false;
    Tap("btn_continue_ad");
    EXPECT_FALSE(controller.IsHeld(Ym_FightManager::Why::Advert));
    adverts.m_Watches = true;
    Tap("btn_continue_ad");
    ASSERT_TRUE(Runs());
    EXPECT_EQ(answers, "");
    // Neither restart is told to the events as a loss or a departure.
    EXPECT_EQ(events.heard, "start start start ");
}

TEST_F(OfferTest, ARestartThatCantLoadIsFree) {
    FakeEvents::Install().restarts = true;
    FakeAdverts::Install().m_HasVideo = false;
    Open(7);
    Offer(Cause::Time), Tap("Bg/btn_close");
    ExpectError("spoilt");
    // Spoilt only after the level has opened, so it is the restart's copy that throws. Nothing is
    // paid and no second start is counted, but the life spent on the first level stays spent.
    SpoiltTemplate level("Assets/Kitchen/KitchenFight/Fight.prefab");
    Press("btn_replay");
    EXPECT_TRUE(Comes("touchNode")) << "the map is back";
    EXPECT_EQ(std::tuple(Diamonds(), Lives::Left(), starts), std::tuple(50, 4, 1));
}

TEST_F(OfferTest, OneThatCantOpenIsGivenUp) {
    // Show must come back with nothing instead of waiting for a popup that can't appear.
    ExpectError("未加载到弹窗资源");
    Open(7);
    SpoiltTemplate offer(Ym_Popup_Offer::Templates()[0]);
    EXPECT_FALSE(Await(Ym_Popup_Offer::Show(Cause::Angry)));
}

TEST_F(OfferTest, WhatIsAtStake) {
    FakeEvents& events = FakeEvents::Install();
    Open(7);
    auto counts = [] {
        std::vector<int> counts;
        for (auto& item : LevelStakes::OnCheckActConfirmItem()) counts.push_back(item.Count);
        return counts;
    };
    // With no event running, the life is the only thing to lose.
    EXPECT_EQ(counts(), std::vector{1});
    events.stakes = FakeEvents::Things(3);
    std::ranges::reverse(events.stakes);
    EXPECT_EQ(counts(), (std::vector{0, 12, 24, 1})) << "by their order, the life last";
    // Four entries at most: with six things from events the later ones and the life fall away.
    events.stakes = FakeEvents::Things(6);
    EXPECT_EQ(counts(), (std::vector{0, 12, 24, 36}));

    events.stakes.push_back(FakeEvents::Progress());
    Offer(Cause::Burnt), Tap("Bg/btn_close");
    EXPECT_TRUE(Seen("cake") && !Seen("stake1")) << "progress comes first";
    Tap("Bg/btn_close");

    events.stakes.clear();
    // With unlimited lives and no event there is nothing to lose, so the first close already ends
    // the offer.
    Booking::Give("test", {.items = {{Reward::UnlimitedLives, 30}}});
    Offer(Cause::Burnt), Tap("Bg/btn_close");
    EXPECT_EQ(answers, "no no ") << "nothing to warn of";
}

} // namespace

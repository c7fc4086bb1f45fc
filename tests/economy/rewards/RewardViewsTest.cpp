/*
 * Runs the reward views in a scene without a player and checks that they end exactly once,
 * whatever happens to them, and leave the currency bar as it was. Give books a reward first and
 * hands the receipt to a view, so the balances are right before anything is drawn. Count hangs a
 * counter on the end of the view's task; the tests then let frames pass, tap buttons or take the
 * scene away, and ExpectTheBarRight compares the bar with the balances.
 */
#include "economy/comeback/RerunRewardDialog.h"
#include "economy/comeback/YmNewVersionRewardDialog.h"
#include "economy/flights/YmFloatAnimationHelper.h"
#include "economy/Money.h"
#include "economy/rewards/AvatarUnlockDialog.h"
#include "economy/rewards/CommonRewardDialog.h"
#include "economy/rewards/CommonRewardTips.h"
#include "economy/rewards/GiftBox.h"
#include "economy/rewards/RestoreRewardDialog.h"
#include "economy/rewards/YmGiftBoxRewardView.h"
#include "engine/files/PutAsset.h"
#include "engine/motion/Puppet.h"
#include "ExpectError.h"
#include "userdata/update/YmUpdateCheck.h"

#include <nlohmann/json.hpp>

namespace {

using enum CurrencyType;

class RewardViews : public Money {
protected:
    int m_Completed = 0;

    RewardViews() { Bar().Show(ALL); }

    // A task that is already done counts at once: views with nothing to show raise m_Completed
    // without a single frame.
    void Count(Task<> shown) {
        OnEnd(std::move(shown), [this] { ++m_Completed; });
    }
    static Receipt Give(const Reward& reward) { return *Booking::Give("test", reward); }
    static Task<> ShowFloating(const Receipt& receipt) {
        return YmFloatAnimationHelper::ShowFloatAnimation(Node::New("list"), {80, 80}, receipt);
    }

    // Taps whatever asks for it.
    void Impatient(int frames) {
        // Taps come on frames 19, 39, 59 and so on, so fewer than 20 frames give none and 60 give
        // three. The whole list of buttons is tried whichever view is up.
        for (int frame = 0; frame < frames; ++frame) {
            for (auto button : {"Bg/avatar", "btn_get", "btn_claim", ")/btn", "/trans"})
                if (frame % 20 == 19) Press(button);
            Frame::Step();
        }
    }
    void ExpectTheBarRight() {
        EXPECT_EQ(Reads("currency_diamond/Text"), std::to_string(Balances::Now().diamonds));
        EXPECT_EQ(Reads("currency_coin/Text"), std::to_string(Balances::Now().coins));
        EXPECT_EQ(Bar().GetSortingOrder(), -1);
        EXPECT_FALSE(Bar().pacIcon->ActiveSelf());
        EXPECT_TRUE(BarHolds::TouchEnable());
        EXPECT_TRUE(YmInputController::EscapeEventEnable());
    }
};

TEST_F(RewardViews, EveryViewMayBeDestroyedAtAnyStep) {
    const Reward reward{.diamonds = 5, .coins = 10, .items = {{Item::糖果, 1}}, .avatars = {8011, 8010}};
    const std::pair<const char*, std::function<Task<>(const Receipt&)>> views[] = {
        {"dialog", [](auto& receipt) { return CommonRewardDialog::ShowReward(receipt); }},
        {"box", [](auto& receipt) { return YmGiftBoxRewardView::ShowReward({}, receipt); }},
        {"restore", [](auto& receipt) { return RestoreRewardDialog::ShowReward(receipt); }},
        {"float", ShowFloating},
    };
    for (auto& [name, show] : views)
        for (int frames : {0, 1, 2, 3, 10, 25, 50, 90, 130, 170, 210, 250, 290, 330, 370, 410, 500}) {
            SCOPED_TRACE(fmt::format("{} after {} frames", name, frames));
            // Avatars unlocked in the round before could change what this one's booking gives, so
            // the table is emptied to get the same 55 diamonds each time, of which 5 are the
            // reward's own.
            Save().GetDataBase()->DeleteAll("AvatarUnlocked");
            Balances before = Balances::Now();
            m_Completed = 0;
            Count(show(Give(reward)));
            Impatient(frames);
            YmUIDialogManager::OnCloseAllDialog();
            Scene::Clear();
            for (int rounds = 0; !m_Completed && rounds < 40; ++rounds) Impatient(20); // one that hadn't opened yet still does
            // The loop above stops at the first end; two more seconds give a second one the chance
            // to show itself, which the count of 1 then rules out.
            Frame::For(2);
            ASSERT_EQ(m_Completed, 1);
            EXPECT_EQ(Balances::Now().diamonds, before.diamonds + 55);
            ExpectTheBarRight();
        }
}

TEST_F(RewardViews, TwoInOneFrameAreBookedAtOnceAndShownInTurn) {
    // The two share a frame, so the second has to wait for the first. After 0.8 seconds the cell
    // shows 100; by 8.8 the first has collected itself, while the second, with no delay set, still
    // waits for a tap.
    Count(CommonRewardDialog::ShowReward(Give({.coins = 100}), {.DelayAutoCollectReward = 1}));
    Count(CommonRewardDialog::ShowReward(Give({.coins = 20})));
    Frame::For(0.8f);
    EXPECT_EQ(Reads("cell0/num"), "100");
    Frame::For(8);
    EXPECT_EQ(m_Completed, 1) << "the first one's clock doesn't press Get in the second";
    EXPECT_EQ(Reads("cell0/num"), "20");
    Press("btn_get");
    Frame::For(0.5f);
    // The balance is already 120 here; the bar still reads 100, because the coins of the second
    // reward haven't been added to it yet.
    EXPECT_EQ(Reads("currency_coin/Text"), "100");
    Frame::For(2);
    EXPECT_EQ(m_Completed, 2);
    ExpectTheBarRight();
}

TEST_F(RewardViews, WhicheverTwoMeetTheBarIsAsItWas) {
    const RewardOptions byItself{.autoCollection = true};
    const std::function<void()> views[] = {
        [&] { Count(CommonRewardDialog::ShowReward(Give({.coins = 10}), byItself)); },
        [&] { Count(YmGiftBoxRewardView::ShowReward({}, Give({.coins = 10}), byItself)); },
        [&] { Count(RestoreRewardDialog::ShowReward(Give({.coins = 10}), byItself)); },
    };
    // The quotient picks the view that is open and the remainder the one that comes a second
    // later: pair 5 opens view 2 during view 1. A view also meets its own kind.
    for (int pair = 0; pair < 9; ++pair) {
        SCOPED_TRACE(fmt::format("view {} during view {}", pair % 3, pair / 3));
        m_Completed = 0;
        views[pair / 3]();
        Frame::For(1);
        views[pair % 3]();
        Frame::For(12);
        ASSERT_EQ(m_Completed, 2);
        ExpectTheBarRight();
    }
}

TEST_F(RewardViews, WithoutTheirTemplatesTheyComplete) {
    ExpectError("");
    auto lose = [](std::initializer_list<const char*> names) {
        for (auto name : names) PutAsset(AssetClassOf<Template>(), fmt::format("Assets/Kitchen/UI_Pub/Prefab/{}.prefab", name), nullptr);
    };
    // Coin_ani goes alone at first, while the dialog still has its template, so one view opens and
    // has to end without that part. Afterwards the views themselves can't be built, which adds 4
    // ends to the 1.
    lose({"Coin_ani"});
    Count(CommonRewardDialog::ShowReward(Give({.coins = 1}), {.autoCollection = true}));
    Frame::For(3);
    lose({"common_reward_dialog", "ym_reward_view", "YmFloatAnimationItem"});
    Count(CommonRewardDialog::ShowReward(Give({.coins = 1})));
    Count(YmGiftBoxRewardView::ShowReward({}, Give({.coins = 1})));
    Count(RestoreRewardDialog::ShowReward(Give({.coins = 1})));
    Count(ShowFloating(Give({.coins = 1})));
    Frame::For(1);
    EXPECT_EQ(m_Completed, 5);
    ExpectTheBarRight();
}

TEST_F(RewardViews, ScoreOrAvatarsAloneAreShownAndNothingIsNot) {
    Count(CommonRewardDialog::ShowReward(Give({.passScore = 5}))); // no pass runs
    Count(YmGiftBoxRewardView::ShowReward({}, {}));
    Count(ShowFloating({}));
    Count(AvatarUnlockDialog::Show({}));
    EXPECT_EQ(m_Completed, 4);

    FakePass::Install();
    Count(CommonRewardDialog::ShowReward(Give({.passScore = 5})));
    Frame::For(0.8f);
    EXPECT_EQ(Reads("cell0/num"), "5");
    Impatient(60);

    Count(YmGiftBoxRewardView::ShowReward({}, Give({.avatars = {8011}})));
    Frame::For(2.5f);
    EXPECT_TRUE(Seen("cell0/icon"));
    Impatient(60);
    EXPECT_EQ(m_Completed, 6);
}

TEST_F(RewardViews, AViewThatNobodyAwaitsAnyMoreStillLeavesTheScreen) {
    auto show = []() -> Task<> { co_await YmGiftBoxRewardView::ShowReward({}, Give({.coins = 10}), {.autoCollection = true}); };
    Routine waits(show());
    Frame::For(1);
    ASSERT_TRUE(Scene::Find<YmGiftBoxRewardView>());
    // Stopping the routine drops the one who waits, not the view: it has to collect, leave and put
    // the bar right by itself.
    waits.Stop();
    Frame::For(8);
    EXPECT_FALSE(Scene::Find<YmGiftBoxRewardView>());
    ExpectTheBarRight();
}

TEST_F(RewardViews, AHundredLeaveNothingBehind) {
    auto give = [&] {
        Await(CommonRewardDialog::ShowReward(Give({.coins = 1, .items = {{Item::糖果, 1}}}), {.autoCollection = true}));
        Frame::Steps(20);
    };
    // The first round loads what later ones reuse, so the counts are taken after it. The 20 steps
    // that close a round let destroyed nodes go before they are counted.
    give();
    int nodes = Scene::NodeCount();
    size_t held = Object::Held().size();
    for (int i = 0; i < 100; ++i) give();
    EXPECT_EQ(Scene::NodeCount(), nodes);
    EXPECT_LE(Object::Held().size(), held);
}

TEST_F(RewardViews, ABubbleStaysFiveSecondsFromItsLastShowing) {
    auto* tips = Make("<node> <reward-tips/> </node>")->FindIn<CommonRewardTips>(Search::All);
    for (int shown = 0; shown < 2; ++shown) {
        tips->ShowRewardTips({}, {.diamonds = 50, .items = {{Reward::UnlimitedLives, 30}}}, [this] { ++m_Completed; });
        // Four seconds after the second showing are eight after the first, so a clock that wasn't
        // started anew would have run out. Two cells, not four, show that the earlier content was
        // replaced.
        Frame::For(4);
        EXPECT_EQ(tips->GetNode()->Find("ani/group")->ChildCount(), 2);
        EXPECT_TRUE(tips->Running());
    }
    Frame::For(1.5f);
    EXPECT_FALSE(tips->Running());
    tips->RemoveTips();
    EXPECT_EQ(m_Completed, 1);
}

TEST_F(RewardViews, ABoxGoesWithItsEffectAndPuppetsPlayTheirLists) {
    Node* all = Make(R"(<clip name="a" seconds="1"/> <clip name="b" seconds="1"/> <node>
        <node name="box"> <GiftBox/> <node name="ef_box"> <node name="Particle System">
            <Particles loop="false" duration="0.5" lifetime="0.5" trigger="0.2"/> </node> </node> </node>
        <node name="list"> <Puppet clips="a b"/> <YmRigGraphicsAnimation animations="a b"/> </node>
        <node name="chance"> <Puppet clips="a b"/> <RerunRewardRigItem animations="a b"/> </node> </node>)");
    all->FindIn<GiftBox>()->ParticleTriggerAction = [this] { ++m_Completed; };
    std::string list, chance;
    // Clips last a second, so looking at 0.5, 1.5, 2.5 and 3.5 stays clear of the changes. One
    // list stays on its last clip, abbb, the other starts over, abab.
    Frame::For(0.5f);
    for (int second = 0; second < 4; ++second, Frame::For(1)) {
        list += all->Find("list")->Get<Puppet>()->Playing();
        chance += all->Find("chance")->Get<Puppet>()->Playing();
    }
    EXPECT_EQ(list + " " + chance, "abbb abab");
    EXPECT_EQ(m_Completed, 1);
    EXPECT_FALSE(all->Find("box")->ActiveSelf());
}

TEST_F(RewardViews, TheComebackGiftGrowsWithTheAbsence) {
    // The limits are not all alike: 72 exactly already brings lives, while 144 exactly still goes
    // without the cookware that 144.1 brings.
    for (auto [hours, minutes, cookware] :
         {std::tuple{71.9, 0, 0}, {72., 30, 0}, {144., 30, 0}, {144.1, 30, 600}, {336., 30, 600}, {400., 60, 2700}}) {
        EXPECT_EQ(RerunRewardDialog::GiftFor(hours).items.Count(Reward::UnlimitedLives), minutes) << hours;
        EXPECT_EQ(RerunRewardDialog::GiftFor(hours).items.Count(Item::超级炊具无限), cookware) << hours;
    }
    Save().GetDataBase()->WriteString("KEY_LATEST_EXIT_TIME_KEY", "long ago");
    EXPECT_TRUE(RerunRewardDialog::Show().Done());

    Save().GetDataBase()->WriteString("KEY_LATEST_EXIT_TIME_KEY", "20260430_100000");
    Task<> gift = RerunRewardDialog::Show();
    Frame::For(1);
    AvatarUnlockDialog::Show({8011}).Forget(); // comes and goes above it
    Frame::For(1);
    Press("get_head_portrait(Clone)/Bg");
    Frame::For(1);
    YmInputController::DispatchEscapePressedEvent();
    Frame::For(3);
    EXPECT_TRUE(gift.Done());
    // Half an hour of lives, 1800 seconds, runs from the booking, and the waits above used up 1 +
    // 1 + 1 + 3 of them.
    EXPECT_NEAR(Save().GetIthewTimeSeconds(), 1794, 2);
    ExpectTheBarRight();
}

TEST_F(RewardViews, TheGiftForANewVersionComesOnceItRuns) {
    auto& check = YmUpdateCheck::Instance();
    std::string entry = R"({"googleplay": {"latestVersion": "9.1.0", "diamond": 50, "props": "109140_30"}})";
    check.CheckVersion(nlohmann::json{{"upgrade", entry}}.dump());
    check.SetUpdatedVersion("9.1.0");
    // The old version gets nothing, the new one 50 diamonds, and a second start of it nothing
    // more. The balance is read right after Show, before a frame has passed, so the gift must be
    // booked when the dialog opens and not when it closes.
    for (auto [installed, diamonds] : {std::pair{"9.0.0", 50}, {"9.1.0", 100}, {"9.1.0", 100}}) {
        LocalPhone::Instance().Script("getVersionName", installed);
        Task<> gift = YmNewVersionRewardDialog::Show();
        EXPECT_EQ(Balances::Now().diamonds, diamonds);
        Impatient(240);
        EXPECT_TRUE(gift.Done());
    }
    EXPECT_TRUE(Save().IsIthewInInfinite());
}

} // namespace

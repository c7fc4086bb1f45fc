/*
 * Plays the daily events against their real rows, moving the clock and the player's stars instead
 * of playing levels. The fixture also stands in for the lessons, so a test chooses which are due
 * and sees what they pointed at. Some tests ask the data managers directly, others open the
 * dialogs and step frames until animations have run.
 */
#include "activities/Daily.h"
#include "activities/dailygift/DailyBonusPopup.h"
#include "activities/dailygift/DailyBonusSave.h"
#include "activities/dailytask/DailyTaskDataManager.h"
#include "activities/frame/rewards/FirstReward.h"
#include "activities/freshstart/DailyPassDataManager.h"
#include "activities/luckwheel/LuckWheelDialog.h"
#include "activities/risingchef/NoviceAwardManager.h"
#include "economy/rewards/CommonRewardDialog.h"
#include "engine/scene/Scene.h"
#include "ui/ScreenLessons.h"

namespace {

struct DailyEvents : Daily, ScreenLessons {
    std::set<int> m_Due;
    std::string m_Pointed;

    DailyEvents() { Service<ScreenLessons>::Set(this); }
    bool IsDue(int step) override { return m_Due.contains(step); }
    // Notes the targets' names in the order shown and takes the step off the due ones, so that it
    // isn't shown again. It ends without waiting, as if the player had followed at once.
    Task<bool> Show(int step, std::vector<Ref<Node>> targets) override {
        for (auto& target : targets) m_Pointed += target->Name() + " ";
        m_Due.erase(step);
        co_return true;
    }

    // Opens the event through its row, as the game does, and gives the dialog 0.6 seconds to
    // appear.
    static void Open(std::string_view name) {
        RowOf(name).Entry().Open(RowOf(name), false).Forget();
        Frame::For(0.6f);
    }
    static DailyPassDataManager& Pass() { return DailyPassDataManager::Instance(); }
    static LuckWheelDataManager& Wheel() { return LuckWheelDataManager::Instance(); }
};

TEST_F(DailyEvents, TheEighthGiftIsTheFirstAgain) {
    // Eight calendar days: 23:59 and 00:01 are two minutes apart and still bring a gift each, and
    // the gap from the 6th to the 12th doesn't break the row. The second Collect of each day must
    // fail.
    for (const char* day : {"04 23:59", "05 00:01", "06 10:00", "12 10:00", "13 10:00", "14 10:00", "15 10:00", "16 10:00"}) {
        ItIs(std::string("05-") + day);
        EXPECT_TRUE(DailyBonusSave::Collect(nullptr)) << day;
        EXPECT_FALSE(DailyBonusSave::Collect(nullptr)) << day;
    }
    EXPECT_EQ(Balances::Now().diamonds, 50 + 5 + 5 + 15 + 5);
    // Seven gifts make a round: the eighth was day 1 again, so day 2 is next.
    EXPECT_EQ(DailyBonusSave::CurrentDay(), 2);
}

TEST_F(DailyEvents, LessonsCollectTheFirstGiftAndExplainTheTasks) {
    Bar();
    m_Due = {440, 1010};
    Open("DailyBonus");
    // Nobody touched the dialog: the lesson itself moved the gifts from day 1 to day 2.
    EXPECT_EQ(DailyBonusSave::CurrentDay(), 2);
    Frame::For(4);
    Open("DailyTask");
    EXPECT_EQ(m_Pointed, "day_1 week cell1 cell1 cell1 cell1 ");
}

TEST_F(DailyEvents, WhatJoinsTheQueue) {
    for (auto* name : {"DailyTask", "DailyPass"}) RowOf(name).needAutoPopup = true;
    RowOf("DailyPass").displayCountPerDay = 1;
    // DailyTask wants to pop up too, but has nothing to show before any score is made.
    EXPECT_EQ(Names(Popups().BuildQueue()), "DailyBonus DailyPass");

    DailyBonusSave::Collect(nullptr);
    RowOf("DailyPass").UpdateDailyDisplayTimestamp();
    DailyTaskDataManager::Instance().IncreaseUserScore(20);
    m_Due = {1010};
    // The gift is taken, DailyPass has used its one display of the day, and DailyTask is held back
    // by its due lesson in spite of the score.
    EXPECT_EQ(Names(Popups().BuildQueue()), "");

    m_Due = {};
    Pass().IncreasePassCount(10);
    // With no lesson due and ten passes counted both are in, although DailyPass was already
    // displayed today.
    EXPECT_EQ(Names(Popups().BuildQueue()), "DailyTask DailyPass");
}

TEST_F(DailyEvents, FreshStartHasThreeDaysFromWhenItIsFirstAsked) {
    // Now not even kitchen 1 has stars, as 1 < 1 is false, and the event isn't open yet.
    m_Beyond = 1;
    EXPECT_FALSE(Pass().IsActivityValid());
    m_Beyond = 9;
    RowOf("DailyPass").BeginWhenShown();
    // The days run from the moment of the first showing, 10:00, not from midnight: 09:59 on the
    // next day is still day 1, and 10:01 is day 2. After the third the day stays at 4, even in
    // June.
    for (auto [now, day] : {std::pair{"05-05 09:59", 1}, {"05-05 10:01", 2}, {"05-06 10:01", 3}, {"05-07 10:01", 4}, {"06-01 10:00", 4}}) {
        ItIs(now);
        // 9 and 3 make 12, but the count stops at 10. Once the event is over it stays 0.
        Pass().IncreasePassCount(9), Pass().IncreasePassCount(3);
        EXPECT_EQ(Pass().CurrentAwardDay(), day) << now;
        EXPECT_EQ(Pass().CurrentPassCount(), day < 4 ? 10 : 0) << now;
    }
}

TEST_F(DailyEvents, MilestonesAreOwedOnceTheyAreReached) {
    auto& awards = NoviceAwardManager::Instance();
    // Just kitchen 1 has stars now, which is enough for two awards.
    m_Beyond = 2;
    EXPECT_EQ(awards.GetNotObtainedAwardCount(), 2);
    // Marks the awards reached so far as displayed; those that come with more stars count as new
    // again.
    awards.UpdateLastDisplayAward();
    EXPECT_FALSE(awards.ExsitNotDisplayAward());
    m_Beyond = 9;
    EXPECT_TRUE(awards.ExsitNotDisplayAward());
    for (auto* row : awards.GetAwardDatas()) {
        // Asked before each award is taken: the event stays available as long as a single one is
        // left.
        EXPECT_TRUE(RowOf("NoviceAward").IsAvailable());
        awards.SetAwardObtained(*row);
    }
    EXPECT_FALSE(RowOf("NoviceAward").IsAvailable());
}

TEST_F(DailyEvents, WhatWasEarnedIsPaidWhenItsTimeIsUp) {
    for (const char* name : {"DailyPass", "NoviceAward"}) RowOf(name).BeginWhenShown();
    Pass().IncreasePassCount(10);
    m_Beyond = 2;
    const int diamonds = Balances::Now().diamonds, lives = Balances::Now().unlimitedSeconds;
    ItIs("05-05 10:01");
    EXPECT_TRUE(Pass().IsAwardObtained(1));
    // The award for day 1 was paid without a touch when day 2 began: 1800 seconds, half an hour of
    // unlimited lives.
    EXPECT_EQ(Balances::Now().unlimitedSeconds - lives, 1800);
    ItIs("05-20 10:00");
    auto& awards = NoviceAwardManager::Instance();
    // No frame passes before the check, so the settlement must pay before it first waits for
    // anything. The task is kept in a variable and not awaited.
    const Task<> settled = RowOf("NoviceAward").Entry().OnMapReturn(MapMoment::Settlement, &RowOf("NoviceAward"));
    EXPECT_EQ(awards.GetNotObtainedAwardCount(), 0);
    EXPECT_GE(Balances::Now().diamonds, diamonds);
    m_Beyond = 9;
    // Settling a second time pays nothing: the milestones reached since then stay unobtained.
    const Task<> again = RowOf("NoviceAward").Entry().OnMapReturn(MapMoment::Settlement, &RowOf("NoviceAward"));
    EXPECT_GT(awards.GetNotObtainedAwardCount(), 0) << "levels won later bring none";
}

TEST_F(DailyEvents, TheWheelsPricesRiseUntilTheNextFreeSpin) {
    Booking::Give("test", {.diamonds = 500, .coins = 5000});
    // Writes down the price before each spin as coins/diamonds. By these prices the ten spins cost
    // 3500 coins and 200 diamonds, which the gift above covers.
    auto spins = [](int count) {
        std::string prices;
        for (; count; --count) {
            prices += fmt::format("{}/{} ", Wheel().GetWheelCost().coins, Wheel().GetWheelCost().diamonds);
            EXPECT_TRUE(Wheel().BuySpin() && Wheel().SpinForVideo());
        }
        return prices;
    };
    YmBaseSDKManager::Instance().SetEnableNetWorkTime(true); // and the server hasn't answered
    // While the network's time is wanted but unknown there is no free spin, and the prices begin
    // at 500 coins.
    EXPECT_EQ(spins(3), "500/0 1000/0 0/50 ");
    YmBaseSDKManager::Instance().SetEnableNetWorkTime(false);
    // The free spin takes the place of the first price, so 1000 coins follow it; from then on the
    // price stays at 50 diamonds.
    EXPECT_EQ(spins(4), "0/0 1000/0 0/50 0/50 ");
    ItIs("05-05 09:59");
    // One minute short of 24 hours after the free spin the old price still holds. Two minutes
    // later a spin is free, and the rise begins anew.
    EXPECT_EQ(spins(1), "0/50 ");
    ItIs("05-05 10:01");
    EXPECT_EQ(spins(2), "0/0 1000/0 ");
}

TEST_F(DailyEvents, InACycleEachFieldComesAsOftenAsItsWeight) {
    std::vector<int> weights, drawn(WheelRewardConfig::Count);
    for (auto* field : Wheel().WheelRewardConfigs()) weights.push_back(field->probability);
    // The test holds if the weights add up to 40: a cycle of that many spins gives each field its
    // exact share, whatever the order. `drawn` is indexed by field, so the configs must come in
    // the same order.
    for (int spin = 0; spin < 40; ++spin) ++drawn[size_t(Wheel().SpinForVideo()->field)];
    EXPECT_EQ(drawn, weights);
}

TEST_F(DailyEvents, ThePointerStandsOnThePrize) {
    Bar();
    Open("LuckyWheel");
    auto& dialog = *YmUIDialogManager::GetDialog<LuckWheelDialog>();
    dialog.Find("Bg/btn_cost")->Get<YmUIButton>()->SimTouched();
    // Long enough for the wheel to come to rest; the places below are read from the standing
    // wheel.
    Frame::For(6.2f);
    const float pointer = dialog.Find("Bg/wheel/pointer")->WorldPosition().x, hub = dialog.Find("Bg/wheel/hub")->WorldPosition().y;
    for (int field = 0; field < WheelRewardConfig::Count; ++field) {
        glm::vec3 icon = dialog.Find(fmt::format("Bg/wheel/fields/{}/icon", WheelRewardConfig::FirstId + field))->WorldPosition();
        const bool drawn = GUserData::Instance().GetDataBase()->ReadInt(fmt::format("LuckWheel{}", field));
        // The field opposite the prize has the same x, so the icon must also be above the hub.
        // Every field is checked: the drawn one stands there and no other does.
        EXPECT_EQ(std::abs(icon.x - pointer) < 0.01f && icon.y > hub, drawn) << field;
    }
    Frame::For(2);
    EXPECT_TRUE(YmUIDialogManager::GetDialog<CommonRewardDialog>());
}

TEST(FirstRewardTest, ShowsTheCountOfWhatItShows) {
    const Reward mixed{.diamonds = 5, .coins = 100, .items = {{Reward::Item::糖果, 2}}};
    // Of a mixed reward the diamonds come first unless another kind is asked for; the items count
    // once nothing else is in it, and an empty reward gives null.
    EXPECT_EQ(FirstReward::Of(mixed)->mCount, 5);
    EXPECT_EQ(FirstReward::Of(mixed, FirstReward::Coins)->mCount, 100);
    EXPECT_EQ(FirstReward::Of({.items = mixed.items})->mCount, 2);
    EXPECT_FALSE(FirstReward::Of({}));
}

TEST_F(DailyEvents, FiftyOpeningsLeaveNothingBehind) {
    Bar();
    auto openAll = [] {
        for (auto* name : {"DailyBonus", "DailyTask", "DailyPass", "NoviceAward", "LuckyWheel", "DrinkMixer", "CDF", "EndlessParty"}) {
            RowOf(name).Entry().Open(RowOf(name), false).Forget();
            Frame::Steps(16);
            YmUIDialogManager::OnCloseAllDialog();
            Frame::Steps(2);
        }
        // What could pile up: components in the scene, running countdowns, and listeners on the
        // tasks' delegate.
        return std::tuple(Scene::FindAll<Component>(Search::All).size(), YmTimeSystem::Instance().CountdownCount(),
                          DailyTaskDataManager::Instance().Delegate.Empty());
    };
    // The first round sets the measure, as it may make things that stay for good. With the 48
    // rounds of the loop and the last one it makes fifty.
    const auto first = openAll();
    for (int i = 2; i < 50; ++i) openAll();
    EXPECT_EQ(openAll(), first);
}

} // namespace

/*
 * Drives levels to their end and checks who decides the result: the target, the mode's limit,
 * forbidden slips, a paid continue, or a popup that fails. TestFlow and TestLessons put themselves
 * in place of the real popups and lessons through Service, so a test scripts each answer and
 * counts the questions. Most tests open a quiet level with a changed CF2_1 row, push it to the
 * edge by setting its values directly, and step frames until a result or a retry shows.
 */
#include "engine/files/PutAsset.h"
#include "engine/scene/Template.h"
#include "ExpectError.h"
#include "level/control/Ym_DynamicDifficulty.h"
#include "level/LevelGame.h"
#include "userdata/player/GUserData.h"

// How a level ends, and who may still turn it.

namespace {
using Cause = Enum_CF2_1_lc;
using Mode = Enum_CF2_1_m;
using Result = Ym_FightResultState;

// Popups that answer as a test says.
struct TestFlow final : LevelFlow {
    // The answers are coroutines made by lambdas, and their captures live in the lambda stored
    // here. It must not be replaced or destroyed while one of its answers is still waiting.
    std::function<LevelAnswer()> answer = []() -> LevelAnswer { co_return std::nullopt; };
    // True says that the result was shown. With false the level has to be left without it.
    std::function<Task<bool>()> show = []() -> Task<bool> { co_return true; };
    int chances = 0;
    std::vector<Cause> causes;

    // The service keeps a bare pointer to this object, so the destructor takes it out again. Two
    // flows must not overlap, as the end of either would clear the service for both.
    TestFlow() { Service<LevelFlow>::Set(this); }
    ~TestFlow() override { Service<LevelFlow>::Set(nullptr); }
    // This is no coroutine itself, so the count rises at the call, while the answer may still be
    // pending. Tests use that to wait for an offer to open.
    LevelAnswer OfferSecondChance(Mode) override { return ++chances, answer(); }
    LevelAnswer OfferContinue(Cause cause) override { return causes.push_back(cause), answer(); }
    void ShowPause() override {}
    Task<bool> ShowResult(bool) override { return show(); }
    Task<> ShowCover() override { co_return; }
    void HideCover() override {}
    void OnStartFailed() override {}
    void Leave(Ym_FightResultState, Node& scene) override { scene.Destroy(); }
    bool IsAnyDialogShow() override { return false; }
    std::vector<int> TakeAdvertisedBoosters() override { return {}; }
};

TEST_F(LevelGame, TheDayEnds) {
    struct Case {
        const char* what;
        Mode mode;
        int reached; // of 10
        std::optional<LevelContinue> paid;
        std::optional<Result> result;
        int chances, left; // customers or seconds after a continue
    };
    // An empty paid means the offer is declined, and the level fails. An empty result means the
    // level goes on. A target of 10 with 10 reached wins without an offer; with 9 one chance is
    // offered.
    const Case cases[] = {
        {"all customers served", Mode::顾客模式, 10, {}, Result::Win, 0, 0},
        {"too little earned", Mode::顾客模式, 9, {}, Result::Fail, 1, 0},
        {"three more customers", Mode::顾客模式, 9, LevelContinue{false, 60}, {}, 1, 3},
        {"one more for an advertisement", Mode::顾客模式, 9, LevelContinue{true}, {}, 1, 1},
        {"time is up", Mode::时间模式, 10, {}, Result::Win, 0, 0},
        {"time is up too early", Mode::时间模式, 9, {}, Result::Fail, 1, 0},
        {"half a minute more", Mode::时间模式, 9, LevelContinue{}, {}, 1, 30},
        {"ten seconds for an advertisement", Mode::时间模式, 9, LevelContinue{true}, {}, 1, 10},
    };
    Ym_DynamicDifficulty::Instance().Enable = false; // a loss makes the next day longer
    for (auto& c : cases) {
        SCOPED_TRACE(c.what);
        TestFlow flow;
        flow.answer = [&]() -> LevelAnswer { co_return c.paid; };
        OpenQuiet(1, 6, {}, [&](CF2_1& row) { row.m_enum = c.mode, row.m1_Real = 4, row.t1_Real = 10; });
        Level().m_CurrentModeValueInt = 0;
        // Both values are set together, so no money seems to be on its way when the day ends.
        Level().m_CurrentTargetValue = Level().m_CurrentTargetValueDelay = c.reached;
        // It stops on the very frame that counts the retry. The remaining time is cut to a whole
        // number below, so one tick later 30 seconds would read as 29.
        for (int i = 0; i < 600 && !result && !Level().m_RetryCount; ++i) Frame::Step();
        EXPECT_EQ(result, c.result);
        EXPECT_EQ(flow.chances, c.chances);
        EXPECT_EQ(Level().m_RetryCount, c.result ? 0 : 1);
        if (!c.result) EXPECT_EQ(c.mode == Mode::顾客模式 ? Level().m_CurrentModeValueInt : int(Level().m_CurrentModeValueFloat), c.left);
    }
}

TEST_F(LevelGame, CreditsInTheAirStillCount) {
    OpenQuiet(1, 6, {}, [](CF2_1& row) { row.m_enum = Mode::时间模式, row.m1_Real = 4, row.t1_Real = 8; });
    TestFlow flow;
    Guest(2, 40, {4010});
    // One coffee brings 8, which is the whole target of this level.
    Put(3010, {4010});
    while (Level().m_CurrentModeValueFloat > 0.35f) Frame::Step();
    // At most 0.35 seconds are left here. The coin is still flying when the clock runs out, and
    // the level must wait for it instead of offering a chance.
    EXPECT_TRUE(Tap(3010));
    Frame::For(3);
    EXPECT_EQ(result, Result::Win);
    EXPECT_EQ(flow.chances, 0);
}

TEST_F(LevelGame, AnAdvertisementDoesNotReleaseTheLevelBehindItsOffer) {
    TestFlow flow;
    Completion<> watched;
    flow.answer = [&]() -> LevelAnswer {
        // The offer stays open until the test says that the advertisement was watched.
        co_await watched;
        co_return LevelContinue{true};
    };
    OpenQuiet(1, 6);
    Level().m_CurrentModeValueInt = 0, Level().m_CurrentModeValueFloat = 0;
    // The level must reach its offer before the hold below is taken, as the two have to overlap.
    for (int i = 0; i < 600 && !flow.chances; ++i) Frame::Step();
    ASSERT_EQ(flow.chances, 1);
    float held = Level().m_CurrentFightTick;
    {
        // A second hold, taken while the offer already stops the level. It ends with this block.
        Subscription video = controller.Hold(Ym_FightManager::Why::Advert);
        Frame::For(1);
    }
    Frame::For(1);
    // The advertisement has let go, but the offer is unanswered, so the level's clock must not
    // have moved by a single tick.
    EXPECT_EQ(Level().m_CurrentFightTick, held);
    watched.Set();
    Frame::For(0.5f);
    EXPECT_GT(Level().m_CurrentFightTick, held);
}

// A lesson points at what went wrong before the offer comes.
struct TestLessons final : LevelLessons {
    Completion<> pointed;
    bool points = false;
    int runOuts = 0;
    TestLessons() { Service<LevelLessons>::Set(this); }
    ~TestLessons() override { Service<LevelLessons>::Set(nullptr); }
    // A lesson is active from the moment it points until pointed is set.
    bool IsActive() override { return points && !pointed.Done(); }
    bool CheckStart() override { return false; }
    Task<> ShowNewFood(const CF1&) override { co_return; }
    // Counts the question and declines, so the level goes on to its usual offer.
    bool CheckRunOut(Mode) override { return ++runOuts, false; }
    bool CheckBurnt(Ym_Food&) override { return false; }
    Task<> Point() {
        points = true;
        co_await pointed;
        // Thrown after the wait, so the lesson fails when the level already depends on it.
        if (fails) throw std::runtime_error("out of order");
    }
    Task<> PointAtCustomer(Ym_Customer&) override { return Point(); }
    Task<> PointAtFood(Cause, Ym_Food&) override { return Point(); }
    bool fails = false;
};

TEST_F(LevelGame, TheLastDishWinsThoughItsCustomerGivesUp) {
    TestFlow flow;
    TestLessons lessons;
    // One served dish is the whole target, so the tap below decides the level.
    OpenQuiet(1, 6, {}, [](CF2_1& row) { row.m_enum = Mode::顾客模式, row.t_enum = Enum_CF2_1_t::上一定的菜品, row.t1_Real = 1; });
    Level().m_CurrentModeValueInt = 0;
    // The customer wants two foods and gets one of them, so it still leaves angry.
    Ym_Customer& guest = Guest(2, 4, {4050, 4010});
    Put(3030, {4050});
    while (guest.m_Patience > 0.02f) Frame::Step();
    EXPECT_TRUE(Tap(3030));
    Frame::For(3);
    EXPECT_EQ(Level().Figures.CustomerAngryCount, 1);
    EXPECT_EQ(result, Result::Win);
    // Both counts must be zero, as neither can be negative: no offer and no lesson about running
    // out came before the win.
    EXPECT_EQ(flow.chances + lessons.runOuts, 0);
}

TEST_F(LevelGame, DoubleIncomeTakenInThePauseDoublesWhatFlies) {
    OpenQuiet(1, 6, {}, [](CF2_1& row) { row.t_enum = Enum_CF2_1_t::获得一定金币; });
    Level().GMSetCurrentTargetValue(10);
    // The price is on its way when the booster is bought, so it is not yet in the current value.
    Level().OnTriggerServeFood(4050, nullptr);
    controller.OnTriggerContinue({int(Enum_CD0_GConfig_data::双倍收入)});
    Frame::For(1);
    // What was there and what was flying are both doubled, each once: for a price of 12 that makes
    // 2 * (10 + 12) = 44.
    EXPECT_EQ(Level().m_CurrentTargetValue, 2 * (10 + Level().GetFoodPriceById(4050)));
    EXPECT_EQ(Level().m_CurrentTargetValueDelay, Level().m_CurrentTargetValue);
}

TEST_F(LevelGame, TheFirstStartOfARunIsEasedToo) {
    Ym_DynamicDifficulty::Instance().Init();
    // Written straight into the store after Init, so the start has to take the score from there to
    // arrive at grade 2.
    GUserData::Instance().GetDataBase()->WriteInt("FDD_Score", -1000);
    Open(1, 12);
    ASSERT_TRUE(controller.Current().params.DynamicDifficultyConfig);
    EXPECT_EQ(controller.Current().params.DynamicDifficultyConfig->DiffType, 2);
}

TEST_F(LevelGame, SlipsLoseWhereTheyAreForbidden) {
    using enum Cause;
    // Indexed by the condition's number: 0 forbids nothing, 7 forbids all three. The causes stand
    // in the order in which the test provokes them, so that the list can be compared with the
    // offers as they came.
    const std::vector<Cause> forbidden[] = {{}, {生气}, {烤糊}, {垃圾}, {生气, 烤糊}, {生气, 垃圾}, {烤糊, 垃圾}, {生气, 烤糊, 垃圾}};
    for (int condition = 0; condition < 8; ++condition) {
        SCOPED_TRACE(condition);
        TestFlow flow;
        flow.answer = []() -> LevelAnswer { co_return LevelContinue{}; };
        OpenQuiet(1, 6, {}, [&](CF2_1& row) { row.m_enum = Mode::顾客模式, row.lc_enum_Real = Cause(condition); });
        Guest(1, 4, {4050}), Guest(2, 4, {4050}); // both at once: one offer
        Frame::For(5);
        Put(3020, {4030});
        // Moves the food close to burning, so that it is still 4030 after 1.9 seconds and burnt a
        // second later.
        Slot(3020).m_Food->SetCooking2ProgressGuideCookout();
        Frame::For(1.9f);
        EXPECT_EQ(Slot(3020).GetFoodId(), 4030);
        Frame::For(1);
        // The burnt food goes into the bin, the third slip. In a level that forbids burning it was
        // also the reason for the second offer.
        EXPECT_TRUE(ThrowAway(3020));
        Frame::For(1);
        EXPECT_EQ(flow.causes, forbidden[condition]);
        // Each forbidden slip cost one continue, and the others cost nothing.
        EXPECT_EQ(Level().m_RetryCount, int(forbidden[condition].size()));
        EXPECT_EQ(controller.FightState(), Ym_FightState::Start);
        EXPECT_EQ(Foods(3020), (std::vector{0, 0}));

        // From here on offers are declined, so the next forbidden slip ends the level.
        flow.answer = []() -> LevelAnswer { co_return std::nullopt; };
        Guest(3, 1, {4050});
        Frame::For(2);
        // Anger stands first in each list that has it, so looking at the first entry is enough.
        bool lost = !forbidden[condition].empty() && forbidden[condition][0] == Cause::生气;
        EXPECT_EQ(result, lost ? std::optional(Result::Fail) : std::nullopt);
        EXPECT_EQ(controller.LoseConditionType, lost ? Cause::生气 : Cause::无);
    }
}

TEST_F(LevelGame, LessonsPointAtWhatWentWrong) {
    for (bool fails : {false, true}) {
        SCOPED_TRACE(fails);
        TestFlow flow;
        TestLessons lessons;
        lessons.fails = fails;
        if (fails) ExpectError("out of order");
        flow.answer = []() -> LevelAnswer { co_return LevelContinue{}; };
        OpenQuiet(1, 6, {}, [](CF2_1& row) { row.lc_enum_Real = Cause::垃圾; });
        Frame::For(4);
        Put(3030, {4050});
        Ym_Customer& customer = Guest(2, 40, {4050});
        ThrowAway(3030);
        // A minute is longer than the customer's 40 seconds of patience, so the check below holds
        // only if the level stands still during the lesson.
        Frame::For(60);
        EXPECT_EQ(Slot(3030).GetFoodId(), 4050) << "it stays where it was while it is pointed at";
        EXPECT_GT(customer.m_Patience, 39);
        EXPECT_TRUE(flow.causes.empty());
        // Ends the lesson, in the second round by an exception. The error is reported, and the
        // offer must come all the same.
        lessons.pointed.Set();
        Frame::For(0.2f);
        EXPECT_EQ(flow.causes, std::vector{Cause::垃圾});
        // The food leaves its slot once the continue is accepted.
        EXPECT_FALSE(Slot(3030).m_Food);
        EXPECT_EQ(controller.FightState(), Ym_FightState::Start);
    }
}

// Whatever becomes of the popups, the level ends, and is left when nothing shows its result.
TEST_F(LevelGame, NoPopupCanHoldALevelForever) {
    // Late answers after a delay, Throws fails, and Closed answers no at once. All nine pairs of
    // offer and panel are played.
    enum Trouble { Late, Throws, Closed };
    std::optional<Result> left;
    // One subscription serves all rounds, so left is cleared at the start of each; otherwise the
    // Fail of an earlier round would pass for this one.
    Subscription leaving = controller.OnLeft.Add([&](Result state) { left = state; });
    for (Trouble offer : {Late, Throws, Closed})
        for (Trouble panel : {Late, Throws, Closed}) {
            SCOPED_TRACE(fmt::format("offer {}, panel {}", int(offer), int(panel)));
            left.reset();
            TestFlow flow;
            Completion<> late;
            flow.answer = [&]() -> LevelAnswer {
                if (offer == Late) co_await late;
                if (offer == Throws) throw std::runtime_error("no offer today");
                co_return std::nullopt;
            };
            flow.show = [&]() -> Task<bool> {
                if (panel == Late) co_await Seconds(5);
                if (panel == Throws) throw std::runtime_error("no panel today");
                co_return false;
            };
            if (offer == Throws) ExpectError("no offer today");
            if (panel == Throws) ExpectError("no panel today");
            OpenQuiet(1, 6, {}, [](CF2_1& row) { row.m_enum = Mode::顾客模式; });
            Level().m_CurrentModeValueInt = 0;
            // Longer than the offers that fail or close at once need. A late one is still open and
            // is released just below.
            Frame::For(10);
            late.Set();
            // Leaves time for the panel that takes five seconds after a late offer.
            Frame::For(6);
            EXPECT_EQ(result, Result::Fail);
            EXPECT_EQ(left, Result::Fail);
        }
}

TEST_F(LevelGame, ALevelThatDoesNotOpenCostsNothing) {
    auto& data = GUserData::Instance();
    const auto item = GUserData::Item::超级炊具;
    data.AddItemCount(item, 3);
    ExpectError("CF2_1 0: h2 99 isn't in CF1");
    ExpectError("失败2");
    // The changed row asks for a food, 99, that CF1 doesn't have. The start fails while the
    // booster is already chosen.
    Open(1, 6, 1, {int(item)}, [](CF2_1& row) { row.id = 0, row.h2 = 99; });
    EXPECT_EQ(controller.FightState(), Ym_FightState::ErrorLoadData);
    EXPECT_EQ(data.GetItemCount(item), 3);
    Open(1, 6, 1, {int(item)});
    // The level that opens takes one of the three, which shows that the failed start had left them
    // alone.
    EXPECT_EQ(data.GetItemCount(item), 2);
}

TEST_F(LevelGame, ATemplateThatDoesNotLoadIsAFailedStart) {
    for (auto key : {"Assets/Kitchen/KitchenFight/Fight.prefab", "Assets/Kitchen/KitchenFight_1_1/GameLv.prefab"}) {
        ExpectError(key);
        // Puts an empty asset under the key, so the start finds nothing where it expects the
        // template.
        PutAsset(AssetClassOf<Template>(), key, nullptr);
        Open(1, 6);
        EXPECT_EQ(controller.FightState(), Ym_FightState::ErrorLoadData) << key;
        EXPECT_EQ(GUserData::Instance().GetTempThewCostValue(), 0);
        // Lets go of the empty asset. Without this the next round and the last Open would still
        // find it.
        Assets::Release(key);
    }
    Open(1, 6);
    EXPECT_EQ(controller.FightState(), Ym_FightState::Start);
}

} // namespace

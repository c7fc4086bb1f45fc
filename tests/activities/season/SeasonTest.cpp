/*
 * Takes two alternating seasons through fixes, levels, boxes, packs and rankings, and over the
 * change from one to the next. The fixture replaces the ranking service, opens both season rows in
 * alternate months and begins the first theme. Stars pay for fixes, which raise the score, and the
 * score fills the boxes; whatever is still due has to be settled before another season can begin.
 * Several cases restart from saves taken in the middle of a step, to show that it happens wholly
 * or not at all.
 */
#include "activities/frame/level/Ym_Popup_LeftIcon.h"
#include "activities/scenes/InAScene.h"
#include "activities/scenes/popups/SceneEntryPopup.h"
#include "activities/season/scene/SeasonActivityMapScene.h"
#include "activities/season/SeasonActivityDataManager.h"
#include "activities/season/SeasonRanking.h"
#include "activities/season/Ym_SeasonFightManager.h"
#include "config/game/AddressableAssetManager.h"
#include "config/kitchen/Ym_FightDataLoader.h"
#include "economy/rewards/CommonRewardDialog.h"
#include "economy/shop/ShopDataManager.h"
#include "engine/frame/Time.h"
#include "ExpectError.h"
#include "platform/clock/YmTimeSystem.h"
#include "userdata/saves/KilledSaves.h"

namespace {

constexpr std::string_view Beach = "Season_BlueOcean", Fair = "Season_SavoraFair";

// A ranking whose page pays, unless the player leaves it too soon.
struct Ranking final : SeasonRanking {
    std::string name;
    int coins = 0, pages = 0;
    // When false, ShowPage only counts the visit and keeps name and coins, so the place is still
    // owed.
    bool pays = true;

    std::string GetOpenedRankingName() const override { return name; }
    void Start(const std::string& season) override { name = season; }
    void IncreaseUserCoins(int coinCount) override { coins += coinCount; }
    int GetUserCoin() const override { return coins; }
    int GetCurrentUserRanking() const override { return 1; }
    bool NeedShowGRankingPopup() const override { return false; }
    void SetShowRankingPopup(bool) override {}
    void ResetData() override { name.clear(), coins = 0; }
    Task<> ShowPage(std::string) override {
        ++pages;
        if (pays) ResetData();
        co_return;
    }
    std::optional<Receipt> PayPlace() override {
        // The reset is handed over together with the payment, so a paid place isn't left open to
        // be paid again.
        return Booking::Give("the place", {.diamonds = 20}, [this] { ResetData(); });
    }
};

class SeasonTest : public InAScene, public KilledSaves {
protected:
    SeasonActivityDataManager& data = SeasonActivityDataManager::Instance();
    DecorationManager& records = DecorationManager::Instance();
    SceneEvent& event = *SceneEvent::Of(LevelType::Season);
    Ranking ranking;

    SeasonTest() {
        Service<SeasonRanking>::Set(&ranking);
        // This replaces the base fixture's filter, which admits a single row by name; here both
        // seasons have to be admitted.
        PopupManager::Instance().m_Admits = [](const PopupDataConfig& row) { return SeasonTheme::Named(row.resourceName); };
        PopupManager::Instance().TurnRounds();
        // One theme has the odd months and the other the even ones, so passing time leads from one
        // to the other and, two months on, to the same theme again.
        for (auto [theme, months] : {std::pair(Fair, "1,3,5,7,9,11"), {Beach, "2,4,6,8,10,12"}}) {
            PopupColumns open = Row(theme).Clone();
            open.availableLevel = "";
            PopupManager::Instance().AddRow(open, PopupWindow{open.id, months, 10, 24});
        }
        Begin(Beach);
    }
    // The ranking is a member of the fixture, so the service must let go of it before it is
    // destroyed.
    ~SeasonTest() override { Service<SeasonRanking>::Set(nullptr); }

    static PopupDataConfig& Row(std::string_view theme) { return *PopupManager::Instance().GetPopupDataConfigByResourceName(theme); }
    // Goes forward a day at a time and turns the rounds after each, so the rows notice the change.
    // It does nothing if the row is already in the wished state, so reaching the same theme's next
    // season takes a call with false first.
    static void PassUntil(std::string_view theme, bool runs) {
        while (Row(theme).IsAvailable() != runs) {
            Time::Pass(Stamps::Day);
            PopupManager::Instance().TurnRounds();
        }
    }
    // Fails if an earlier season still has something to settle, because Begin then refuses the new
    // row.
    void Begin(std::string_view theme) {
        PassUntil(theme, true);
        ASSERT_TRUE(data.Begin(Row(theme)));
        MainSave().WriteBool(event.Is.rulesKey, false);
    }
    bool Fix(int id) { return data.Fix(*DecorationManager::GetDecorationConfigById(id)); }
    // Asks for the first theme only, and State relies on it, so State fits that theme alone and
    // needs at least one fix on offer.
    std::vector<int> Offered() {
        std::vector<int> ids;
        for (const DecorationConfig* fix : records.GetCurrentAvailableDecorations(Beach)) ids.push_back(fix->id);
        return ids;
    }
    std::string State() {
        return fmt::format("{} stars, score {}, next {}", data.GetCurrentUserStar(), data.GetCurrentUserScore(), Offered()[0]);
    }

    SeasonActivityMapScene& EnterScene() {
        Enter(event);
        // Dialogs that open on entry are closed, so they don't cover what the test wants to touch.
        YmUIDialogManager::OnCloseAllDialog();
        return *Scene::Find<SeasonActivityMapScene>();
    }
    static void Collect() {
        Frame::For(3);
        ASSERT_TRUE(IsOpen<CommonRewardDialog>());
        YmUIDialogManager::OnCloseAllDialog();
        Frame::For(1);
    }
    // Calls the sign's callback directly, without a touch on the screen.
    static void TapSign(SeasonActivityMapScene& scene, const std::string& spot) {
        scene.GetNode()->Find("Scene/Map/decoration/" + spot + "/fix_node")->Get<KitchenTouchedProp>()->m_TouchedCallback();
    }
};

TEST_F(SeasonTest, WhatIsDoneDecidesTheFixesOnOfferAndTheGuests) {
    const struct {
        std::vector<int> done, offered;
        std::string guests;
    } cases[] = {
        {{}, {100, 200, 300}, ""},
        {{200}, {100, 300, 400}, ""}, // the tables wait for the bar to be cleaned
        {{100, 200}, {201, 300, 101}, ""},
        {{100, 200, 201, 101}, {300, 400, 500}, "barkeeper diner "},
        {{101, 201, 301, 401, 600}, {500}, "barkeeper diner "},
        {{101, 201, 301, 401, 501, 601}, {}, "barkeeper diner sailor "},
    };
    for (const auto& [done, offered, guests] : cases) {
        records.ClearDecorationData();
        // The hundreds of an id are its spot. A multiple of 100 stands for cleaning it, anything
        // else for a decoration put there: 200 cleans spot 2, and 201 decorates it.
        for (int id : done) id % 100 ? records.UpdateDecorationRecord(Beach, id / 100, id) : records.CleanDecoration(Beach, id / 100);
        std::string shown;
        for (std::string guest : {"barkeeper", "diner", "sailor"}) shown += records.CanShowMapRoleItem(Beach, guest) ? guest + " " : "";
        EXPECT_EQ(Offered(), offered);
        EXPECT_EQ(shown, guests);
    }
}

TEST_F(SeasonTest, AFixNeedsItsStarsAndIsPaidOnce) {
    EXPECT_FALSE(Fix(100));
    data.IncreaseCurrentUserStar(3);
    EXPECT_FALSE(Fix(101)) << "it is still dirty";
    // Cleaning costs one of the three stars and adds one point. The second try is refused and
    // takes nothing, which leaves 2 stars and a score of 1.
    EXPECT_TRUE(Fix(100));
    EXPECT_FALSE(Fix(100));
    EXPECT_EQ(State(), "2 stars, score 1, next 200");
}

TEST_F(SeasonTest, AKillAfterAnyWriteOfAFixLeavesAllOrNothing) {
    data.IncreaseCurrentUserStar(3);
    const auto kills = Kills([&] { Fix(100); });
    // With fewer writes than this, the loop below would hardly try a kill in the middle of the
    // fix.
    ASSERT_GE(kills.size(), 3u);
    for (const Folder& killed : kills) {
        StartWith(killed);
        const std::string state = State();
        // A mixed state such as 3 stars with score 1 would be a free fix, and 2 stars with score 0
        // a lost star.
        EXPECT_TRUE(state == "3 stars, score 0, next 100" || state == "2 stars, score 1, next 200") << state;
    }
}

TEST_F(SeasonTest, ARestoredOrDamagedFileCountsAtOnce) {
    data.IncreaseCurrentUserStar(9);
    // The fix comes first in the comma expression, so these bytes hold fix 100 but not 200, which
    // is made after them.
    const std::string cloud = (Fix(100), records.GetDataBase()->GetBytes());
    Fix(200);
    ASSERT_TRUE(records.ReplaceFile(cloud));
    // This works on the replaced records without a restart. Afterwards 200 is on offer again,
    // since the replaced file doesn't know it.
    EXPECT_TRUE(Fix(300));
    EXPECT_EQ(Offered(), (std::vector{200, 301, 101}));

    // The id 4711 isn't in the tables. The spot must count as cleaned but undecorated, so 301
    // stays on offer.
    records.UpdateDecorationRecord(Beach, 3, 4711);
    EXPECT_EQ(Offered(), (std::vector{200, 301, 101}));
}

TEST_F(SeasonTest, AFixThatPassesTwoBoxesOpensBothInTurn) {
    auto& gifts = AddressableAssetManager::Instance().GetAssets<SeasonActivityRewardConfig>("SeasonActivityRewardConfig")->data;
    // The first box now needs 2 points and the second 3, so a single fix can pass both.
    for (auto& gift : gifts) gift.score = gift.index <= 2 ? gift.index + 1 : gift.score;
    data.IncreaseCurrentUserStar(3);
    Fix(100);
    // Written straight into the records, these two take no stars and add no score. The score stays
    // at 1 from the cleaning, and the tap has to carry it over both boxes.
    records.UpdateDecorationRecord(Beach, 2, 201), records.UpdateDecorationRecord(Beach, 3, 301);
    SeasonActivityMapScene& scene = EnterScene();
    const Balances before = Balances::Now();
    scene.GetNode()->Find("Scene/Map/particle")->Destroy(); // nobody waits for an effect that isn't there
    TapSign(scene, "bar");
    Frame::For(7);
    EXPECT_EQ(Balances::Now().coins, before.coins + 300);
    // The first box has paid its 300 coins, but the second waits until the first is closed. Its 10
    // diamonds come only after the back key.
    EXPECT_EQ(Balances::Now().diamonds, before.diamonds);
    Back(7), Back(4);
    EXPECT_EQ(Balances::Now().diamonds, before.diamonds + 10);
    // Nothing may still be holding back the player's input once both boxes are closed.
    EXPECT_FALSE(Blocked());
}

TEST_F(SeasonTest, AfterTheLastNormalLevelComeEndlessOnesWithoutAStar) {
    Ym_FightConfig& tables = *Await(Ym_FightDataLoader::Instance().LoadKitchenData(902, 2, LevelType::Season));
    auto win = [&] { return event.OnWin({.params = {.type = LevelType::Season}}).size(); };
    // With 19 stars the next level is 20, the last normal one. Its win still brings something,
    // while a win after it brings nothing.
    data.IncreaseCurrentUserStar(19);
    EXPECT_EQ(Ym_SeasonFightManager::GetLevelConfig(tables)->lv, 20);
    EXPECT_EQ(win(), 1u);
    EXPECT_EQ(data.GetUserFightLevel(), 1);
    std::set<int> drawn;
    // If the five levels are drawn evenly, the chance that 80 draws miss one of them is below one
    // in a million.
    for (int i = 0; i < 80; ++i) drawn.insert(Ym_SeasonFightManager::GetLevelConfig(tables)->id);
    EXPECT_EQ(drawn, (std::set{21, 22, 23, 24, 25}));
    EXPECT_EQ(win(), 0u);
}

TEST_F(SeasonTest, AWinPaysSeasonCoinsInPlaceOfCoins) {
    Enter(event);
    ASSERT_TRUE(Play());
    const int coins = Balances::Now().coins;
    // The negative combo must not lower the amount: both the stakes and the payment have to be 80.
    controller.FightData()->m_CurrentBasicCoin = 80, controller.FightData()->m_CurrentCoinCombo = -5;
    const auto stakes = event.ConfirmChecks(controller.Current()).at(0).items;
    EXPECT_EQ(std::pair(stakes.at(0).Count, stakes.at(1).Count), std::pair(80, 1));
    // The win goes through the same helper as in a real fight, so the season coins reach the
    // ranking and the ordinary coins stay as they were.
    Ym_FightHelper::OnFightWin();
    EXPECT_EQ(ranking.coins, 80);
    EXPECT_EQ(Balances::Now().coins, coins);
    EXPECT_EQ(data.GetCurrentUserStar(), 1);
}

TEST_F(SeasonTest, ItIsResetOnceItsRankingIsPaidOrBeforeTheNextIsEntered) {
    data.IncreaseCurrentUserStar(3);
    // The ranking holds a place for this season, but its page will be left without paying.
    ranking.name = Beach, ranking.coins = 50, ranking.pays = false;
    EXPECT_FALSE(data.IsOver());
    PassUntil(Beach, false);
    ASSERT_TRUE(data.IsOver());
    Await(data.Settle());
    // The page didn't pay, so settling must not reset the season. The stars are still there for
    // the next attempt.
    EXPECT_EQ(data.GetCurrentUserStar(), 3);

    PassUntil(Fair, true);
    EXPECT_FALSE(data.Begin(Row(Fair)));
    const int diamonds = Balances::Now().diamonds;
    // Joining the next season settles the old one first. As the page again fails to pay, the place
    // is paid directly with 20 diamonds, and only then does the new season take over.
    Task<> joins = data.Join(Row(Fair));
    Collect();
    EXPECT_EQ(Balances::Now().diamonds, diamonds + 20) << "its page was left too soon, twice";
    EXPECT_TRUE(data.Holds(Row(Fair)));
    EXPECT_EQ(data.GetCurrentPassLevelCount(), 0);
}

TEST_F(SeasonTest, BoxesThatAreDueOutliveTheirSeason) {
    // Both ways pay the same 300 coins and 10 diamonds. Settling on the map leaves the new season
    // for later, while joining also begins it, which the last check tells apart.
    for (bool onTheMap : {true, false}) { // or with the first tap on the next season
        Begin(Fair);
        data.IncreaseCurrentUserStar(5);
        const Balances before = Balances::Now();
        PassUntil(Fair, false), PassUntil(Beach, true);
        // Begin alone refuses as long as boxes are due, so the reward can't be overwritten by the
        // new season.
        EXPECT_FALSE(data.Begin(Row(Beach)));
        Task<> settles = onTheMap ? event.OnMapReturn(MapMoment::Settlement, nullptr) : data.Join(Row(Beach));
        Collect();
        EXPECT_EQ(std::pair(Balances::Now().coins - before.coins, Balances::Now().diamonds - before.diamonds), std::pair(300, 10));
        EXPECT_EQ(data.GetCurrentUserScore(), 0);
        EXPECT_EQ(data.Holds(Row(Beach)), !onTheMap);
    }
}

TEST_F(SeasonTest, AKillAtAnyMomentOfAWinAndItsBoxLeavesOneStarAndTheBoxPaidOrDue) {
    Begin(Fair);
    data.IncreaseCurrentUserStar(1);
    Enter(event);
    ASSERT_TRUE(Play());
    const int coins = Balances::Now().coins;
    // Taken before the win, this is the state of a player who is killed while still cooking.
    const Folder cooking = Now();
    // Everything from the win to the closed box runs inside, so the kills also fall between the
    // star, the end of the level and the payment.
    auto kills = Kills([&] {
        Ym_FightHelper::OnFightWin();
        controller.OnQuitFight(Ym_FightResultState::Win);
        Frame::For(8), Back(4);
    });
    // The state before the win and the final one are added, so the list covers the whole way.
    kills.insert(kills.begin(), cooking), kills.push_back(Now());
    std::vector<std::string> states;
    for (const Folder& killed : kills) {
        StartWith(killed);
        // Due is asked first, because a box that is due isn't obtained yet and would otherwise
        // pass for shut.
        const char* box = data.ExsitNotObtainedAward() ? "due" : data.GetRewardConfigs()[0]->IsAwardObtained() ? "open" : "shut";
        const std::string state = fmt::format("{} wins, {}, +{}", data.GetCurrentPassLevelCount(), box, Balances::Now().coins - coins);
        if (states.empty() || states.back() != state) states.push_back(state);
    }
    // Equal neighbours are merged, so this is the full sequence. No save has the second win
    // without the box being due, and none has the coins without the box being open.
    EXPECT_EQ(states, (std::vector<std::string>{"1 wins, shut, +0", "2 wins, due, +0", "2 wins, open, +300"}));
}

TEST_F(SeasonTest, AGreenSignIsNotCoveredByTheNextLevel) {
    // One star is enough for fix 100, so its sign is green and the level popup must stay away.
    // Once the star is spent, the popup opens on entry again.
    data.IncreaseCurrentUserStar(1);
    Enter(event);
    EXPECT_FALSE(IsOpen<SceneLevelPopup>());
    Node& sign = *Scene::Find<SeasonActivityMapScene>()->GetNode()->Find("Scene/Map/decoration/bar/fix_node");
    EXPECT_TRUE(sign.Find("bg_green")->ActiveSelf());
    Fix(100);
    Open(), Enter(event);
    EXPECT_TRUE(IsOpen<SceneLevelPopup>());
}

TEST_F(SeasonTest, AnEndlessLevelTeachesNoDishAlsoOnARetry) {
    std::vector<bool> flags;
    // The flag is noted at the moment each fight starts, since it no longer has that value later
    // on.
    Subscription watch = controller.OnStarted.Add([&](const LevelStart&) { flags.push_back(controller.FoodGuideDisableFlag); });
    Begin(Fair);
    Enter(event);
    ASSERT_TRUE(Play());
    // Twenty stars end the normal levels, so both retries are endless ones although the first
    // fight was not.
    data.IncreaseCurrentUserStar(20);
    for (int retry = 0; retry < 2; ++retry) controller.OnRetry({}), Frame::For(6);
    EXPECT_EQ(flags, (std::vector{false, true, true}));
    // The flag must not outlast the start, or later levels would teach no dish either.
    EXPECT_FALSE(controller.FoodGuideDisableFlag);
}

TEST_F(SeasonTest, ItsCardClosesWhenItEnds) {
    Task<> card = event.Open(Row(Beach), true);
    Frame::For(2);
    ASSERT_TRUE(IsOpen<SceneEntryPopup>());
    // Nobody taps the card; the end of the season alone has to close it.
    PassUntil(Beach, false);
    Frame::For(3);
    EXPECT_FALSE(IsOpen<SceneEntryPopup>());
}

TEST_F(SeasonTest, ADevelopersKitchenMustBeListed) {
    auto& levels = Ym_SeasonFightManager::Instance();
    // Kitchen 7 isn't listed, so the choice falls back to 2. Kitchen 1 is listed and is taken as
    // given.
    levels.SetUserKitchen(7);
    EXPECT_EQ(levels.FightKitchen(), 2);
    levels.SetUserKitchen(1);
    EXPECT_EQ(levels.FightKitchen(), 1);
}

TEST_F(SeasonTest, TheSameThemeTwoMonthsLaterStartsFromNothing) {
    data.IncreaseCurrentUserStar(3);
    Fix(100), Fix(200);
    // Stars, fixes, an opened box and ranking coins are all left behind, so each kind of record
    // has something to clear.
    data.MarkObtained(*data.GetRewardConfigs()[0]);
    ranking.name = Beach, ranking.coins = 50;
    // The running season has to end first. Otherwise Begin would find the row available and go on
    // with the same season.
    PassUntil(Beach, false);
    Begin(Beach);
    EXPECT_EQ(State(), "0 stars, score 0, next 100");
    EXPECT_FALSE(data.GetRewardConfigs()[0]->IsAwardObtained());
    EXPECT_EQ(ranking.pages, 0) << "its place has waited more than 30 days";
}

TEST_F(SeasonTest, ThePacksTierIsDecidedOnceAndTheDearOnesBringTheAvatar) {
    // Sets the last purchase to the given number of days before the current time.
    auto paid = [](double daysAgo) { GUserData::Instance().UpdateLastPurchaseTime(YmTimeSystem::GetCurrentDateTime().AddDays(-daysAgo)); };
    paid(7);
    EXPECT_FALSE(data.NeedShowHighPricePack());
    // The purchase comes after the decision at 7 days, so this season keeps its cheaper pack.
    paid(0);
    EXPECT_EQ(data.GetDisplayedDoublePacks().at(0)->id, 1200059);

    PassUntil(Fair, true);
    // The new season decides afresh, and 6 days still count as recent, so the dearer pack with the
    // avatar is shown.
    paid(6);
    Begin(Fair);
    EXPECT_EQ(data.GetDisplayedDoublePacks().at(0)->Goods()->avatars, std::vector{8099});
    data.ResetData();
    EXPECT_EQ(ShopDataManager::Instance().GetProductByID(1200061)->Goods()->avatars, std::vector{8099}) << "for an order that comes late";
}

TEST_F(SeasonTest, ItsLeftIconShowsOnlyBeforeItsOwnLevels) {
    EXPECT_FALSE(event.HasLeftIcons({.id = {902, 2, 1, 1}}));
    EXPECT_TRUE(event.HasLeftIcons({.id = {902, 5, 1, 1}}));
    Enter(event);
    auto& popup = *YmUIDialogManager::GetDialog<SceneLevelPopup>();
    // The ordinary level comes first, so an icon found in the second pass can't be left over from
    // the first.
    for (LevelType type : {LevelType::MainLine, LevelType::Season}) {
        Service<LevelActivities>::Get()->ShowLeftIcons(*popup.GameObject()->Find("Bg/ActLeft"), popup, {.params = {.type = type}});
        Frame::For(1);
        EXPECT_EQ(bool(Scene::Find<Ym_Popup_LeftIcon>()), type == LevelType::Season);
    }
}

TEST_F(SeasonTest, ThePhotoIsTheSceneryAndNoMore) {
    data.IncreaseCurrentUserStar(20);
    // The fixes are made in the order of the table, which must therefore list a spot's cleaning
    // before its decoration, and the 20 stars must pay for all of them.
    for (const DecorationConfig& fix : DecorationManager::DecorationConfigs()) ASSERT_TRUE(data.Fix(fix)) << fix.id;
    // With the gifts marked as obtained, no box is left to open over the scenery.
    for (const auto* gift : data.GetRewardConfigs()) data.MarkObtained(*gift);
    SeasonActivityMapScene& scene = EnterScene();
    // Five moments, five seconds apart, so that things which move are measured in several places.
    for (int moment = 0; moment < 5; ++moment, Frame::For(5))
        for (auto* renderer : scene.GetNode()->Find("Scene/Map")->FindAllIn<Renderer>()) {
            const Box box = renderer->WorldBox();
            // The larger of the two sides is how far a picture reaches from the centre, so one
            // limit for each axis covers left and right, or top and bottom.
            EXPECT_TRUE(std::max(-box.min.x, box.max.x) < 14.41f && std::max(-box.min.y, box.max.y) < 5.51f) << renderer->GetNode()->Path();
        }
}

TEST_F(SeasonTest, APhotoThatCannotBeWrittenHasNoFile) {
    SeasonActivityMapScene& scene = EnterScene();
    // A folder stands where the photo should go, and as it isn't empty, it can't simply be
    // replaced by a file.
    std::filesystem::create_directories(YmGameUserData::gamePersistentDataPath() / "snapShot_Season_BlueOcean.png" / "in the way");
    ExpectError("snapShot_");
    EXPECT_FALSE(scene.GenerateSceneSnaoShot());
}

TEST_F(SeasonTest, TwentyLevelsLeaveNothingBehind) {
    int nodes = 0;
    std::size_t held = 0;
    Enter(event);
    // The player stays in the scene between levels. As the baseline is taken on the third trip,
    // one object left behind by each of the later 17 would exceed both allowances.
    for (int trip = 0; trip < 20; ++trip) {
        Booking::Give("test", {.lives = 5});
        ASSERT_TRUE(Play());
        controller.OnQuitFight(Ym_FightResultState::Pause);
        Frame::For(8);
        if (trip == 2) nodes = Scene::NodeCount(), held = Object::Held().size();
    }
    EXPECT_LE(Scene::NodeCount(), nodes + 5);
    EXPECT_LE(Object::Held().size(), held + 2);
}

} // namespace

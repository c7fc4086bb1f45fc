#include "activities/chefspass/GoldenTicketManager.h"
#include "activities/chefspass/pages/GoldenTicketRewardItem.h"
#include "activities/Daily.h"
#include "activities/frame/FullPage.h"
#include "economy/lives/Lives.h"
#include "economy/shop/ShopDataConfig.h"
#include "economy/shop/YmIAPManager.h"
#include "engine/scene/Template.h"
#include "ExpectError.h"
#include "level/control/LevelStart.h"
#include "level/control/Ym_FightManager.h"
#include "userdata/player/MainSave.h"
#include "userdata/saves/KilledSaves.h"

namespace {

struct ChefsPass : Daily, KilledSaves {
    ChefsPass() {
        Popups().m_Admits = [](const PopupDataConfig& row) { return row.resourceName.starts_with("GoldenTicket"); };
        Popups().TurnRounds();
        ItIs("05-08 10:00");
        EXPECT_TRUE(Pass().IsActAvailable());
        Pass().SetMainPopupDisplayed(true);
    }
    static GoldenTicketManager& Pass() { return GoldenTicketManager::Instance(); }
    static LevelActivities& Events() { return *Service<LevelActivities>::Get(); }
    static void Buy() { Pass().Product()->Purchase(); }
    static void Deliver() { YmIAPManager::Instance().ProcessProductObtain(std::string(Pass().ProductId), false, true, "order-1"); }
    static const GoldenTicketRewardConfig& Golden(int tier) { return *Pass().GetRewardCfgByLevel(PassTrack::付费, tier); }

    static LevelStart Start(bool hard, LevelType type = LevelType::MainLine) {
        static CF2_1 row;
        row.lt_enum = hard ? Enum_CF2_1_lt::主线困难关卡 : Enum_CF2_1_lt{};
        LevelStart start{.params = {.type = type}, .lvConfig = &row};
        Events().CheckAct(start);
        Events().OnRunning(start);
        return start;
    }
    static int Win(const LevelStart& start) {
        const int before = Pass().GetCurrentUserScore();
        Events().OnWin(start);
        return Pass().GetCurrentUserScore() - before;
    }
};

TEST_F(ChefsPass, APassThatNobodyKnowsIsThisMonths) {
    const int id = Pass().CurrentActivityId();
    MainSave().WriteInt("GoldenTicketLastestActivityIDKey", -5);
    EXPECT_EQ(Pass().CurrentActivityId(), id);
}

TEST_F(ChefsPass, TicketsClimbTiersAndThenFillBoxesUpToTheCap) {
    struct Case {
        int more, tier, next, inTier;
        bool box;
    };
    Buy();
    for (Case c : {Case{0, 0, 1, 0, false},
                   {29, 0, 1, 29, false},
                   {1, 1, 2, 0, false},
                   {169, 5, 6, 49, false},
                   {2200, 34, 35, 99, false},
                   {1, 35, 35, 0, false},
                   {100, 35, 35, 100, true},
                   {9000, 35, 35, 2000, true}}) {
        Pass().IncreaseScore(c.more, false);
        EXPECT_EQ(std::tuple(Pass().GetCurrentActLevel(), Pass().GetNextScoreLevel(), Pass().ScoreInTier(), Pass().HasFullBox()),
                  std::tuple(c.tier, c.next, c.inTier, c.box));
    }
    int opened = 0;
    while (Pass().OpenBox()) ++opened;
    EXPECT_EQ(std::tuple(opened, Balances::Now().diamonds, Balances::Now().coins), std::tuple(20, 50 + 2 * 70, 2 * 900))
        << "two full rounds";
}

TEST_F(ChefsPass, EachStartLowersBothValuesAndAWinRestoresItsOwn) {
    for (int tickets : {30, 15, 7}) EXPECT_EQ(Events().ConfirmChecks(Start(true)).at(0).items.at(0).Count, tickets);
    EXPECT_EQ(Win(Start(true)), 3);
    EXPECT_EQ(Win(Start(false)), 1);
    EXPECT_EQ(Win(Start(true, LevelType::EndlessChallenge)), 10) << "it never counts as hard";
    EXPECT_EQ(Win(Start(false, LevelType::Pink)), 0);
    EXPECT_EQ(Win(Start(true)), 7);

    Booking::Give("test", {.passScore = 1, .items = {{Item::积分翻倍_秒, 60}}});
    EXPECT_EQ(Win(Start(false)), 20);

    const LevelStart onAFullDisk = Start(false);
    ExpectError("No space left on device");
    s_BeforeWrite = [] { return false; };
    AllOrNothing::Write([&] { Events().OnWin(onAFullDisk); });
    s_BeforeWrite = {};
    EXPECT_EQ(Win(onAFullDisk), 20) << "once there is room";
    EXPECT_EQ(Win(onAFullDisk), 0);

    const LevelStart lastOfMay = Start(false);
    ItIs("06-01 00:01");
    EXPECT_EQ(Win(lastOfMay), 0);
}

TEST_F(ChefsPass, TheLastCardIsTheAvatarOnceAndAGiftBoxInLaterMonths) {
    Pass().IncreaseScore(2400, false);
    EXPECT_FALSE(Pass().Claim(Golden(35))) << "locked";
    Buy();
    EXPECT_EQ(Pass().Claim(Golden(35))->given.avatars, std::vector{8050});
    EXPECT_FALSE(Pass().Claim(Golden(35)));
    EXPECT_FALSE(Golden(35).IsGiftBox());
    ItIs("06-02 10:00");
    EXPECT_EQ(Golden(35).Gift().items.Count(Reward::UnlimitedLives), 30);
}

TEST_F(ChefsPass, EveryRewardsFlyOutEnds) {
    Node* page = Await(Assets::Load<Template>("Assets/Kitchen/Act_GoldenTicket/map/Prefab/1001/GoldenTicketPage.prefab"))->Instantiate();
    Node& pattern = *page->FindIn<GoldenTicketRewardItem>(Search::All)->GetNode();
    for (int tier = 1; tier < 10; ++tier) {
        auto& card = GoldenTicketRewardItem::Add(pattern, *pattern.Parent(), Golden(tier));
        Frame::For(0.1f);
        const Task<> flight = card.ShowCollectAnimation({}, 1, true);
        EXPECT_FALSE(flight.Done() || card.GetNode()->Find("content/props")->ActiveSelf()) << tier;
        Frame::For(4);
        EXPECT_TRUE(flight.Done()) << tier;
    }
}

TEST_F(ChefsPass, TheMonthsEndPaysOnceWhereverItIsKilled) {
    Buy();
    Lives::Change(3);
    Pass().IncreaseScore(150, false);
    ItIs("06-03 10:00");
    ASSERT_FALSE(Pass().IsActAvailable());
    auto kills = Kills([] { Pass().Settle(); });
    ASSERT_GT(kills.size(), 5u);
    for (const Folder& killed : kills) {
        StartWith(killed);
        Popups().TurnRounds();
        if (Pass().OwesCards()) Pass().Settle();
        EXPECT_EQ(std::tuple(Balances::Now().diamonds, Balances::Now().coins, Lives::Left(), Pass().GetCurrentUserScore()),
                  std::tuple(110, 500, 5, 0));
        EXPECT_TRUE(Pass().IsActAvailable() && !Pass().IsGoldenTicketPackPurchased() && !Pass().IsMainPopupDisplayed());
    }
}

TEST_F(ChefsPass, ABoxIsPaidOnceWhereverItIsKilled) {
    Buy();
    Pass().IncreaseScore(2500, false);
    for (const Folder& killed : Kills([] { Pass().OpenBox(); })) {
        StartWith(killed);
        Pass().OpenBox();
        const int prizes = (Balances::Now().diamonds > 50) + Balances::Now().coins / 300 + Save().GetItemCount(Item(109103));
        EXPECT_EQ(std::tuple(prizes, Pass().GetFinalRewardObtainedCount(), Balances::Now().diamonds <= 80), std::tuple(1, 1, true));
    }
}

TEST_F(ChefsPass, APurchaseAndACardArePaidOnceWhereverTheyAreKilled) {
    Pass().IncreaseScore(150, false);
    auto buyAndClaim = [] { Deliver(), Pass().Claim(Golden(5)); };
    for (const Folder& killed : Kills(buyAndClaim)) {
        StartWith(killed);
        buyAndClaim();
        EXPECT_EQ(std::tuple(Save().GetItemCount(Item(109133)), Lives::Left(), Balances::Now().diamonds), std::tuple(1, 8, 100));
    }
}

TEST_F(ChefsPass, AnOrderPaysAsLongAsItHasSomethingToPayAndElseOpensTheNextPass) {
    const struct {
        int tickets; // of May
        const char *order, *nextMap;
        int paid; // diamonds
        bool opensNext;
    } cases[] = {
        {150, "05-31 23:59", "06-01 00:01", 60, false}, {150, "05-31 23:59", "07-02 10:00", 60, false},
        {150, "06-01 00:01", "08-02 10:00", 60, false}, {150, "07-03 10:00", "07-03 10:01", 0, true},
        {0, "06-01 00:01", "06-01 00:02", 0, true},     {0, "06-01 00:01", "08-02 10:00", 0, true},
    };
    const Folder may = Now();
    for (auto& [tickets, order, nextMap, paid, opensNext] : cases) {
        SCOPED_TRACE(fmt::format("{} tickets, ordered {}, back {}", tickets, order, nextMap));
        StartWith(may);
        ItIs("05-08 10:00");
        Pass().IncreaseScore(tickets, false);
        ItIs(order);
        Deliver();
        ItIs(nextMap);
        if (Pass().OwesCards()) Pass().Settle();
        else Pass().Row()->Entry().OnMapReturn(MapMoment::Settlement, Pass().Row()).Forget();
        EXPECT_EQ(Balances::Now().diamonds - 50, paid);
        EXPECT_TRUE(Pass().IsActAvailable());
        EXPECT_EQ(Pass().IsGoldenTicketPackPurchased(), opensNext);
        EXPECT_FALSE(Pass().Claim(Golden(0))) << "it came with the order";
    }
    Pass().Claim(*Pass().GetRewardCfgByLevel(PassTrack::免费, 0));
    ItIs("09-01 00:01");
    EXPECT_TRUE(Pass().IsActAvailable() && !Pass().IsGoldenTicketPackPurchased());
}

TEST_F(ChefsPass, ACompletePassRestsUntilTheNextMonth) {
    Buy();
    Pass().IncreaseScore(9000, false);
    for (auto* card : Pass().GetAllUnObtainedAwards()) Pass().Claim(*card);
    while (Pass().OpenBox()) {}
    Pass().SetActivityFinished();
    ItIs("05-31 23:59");
    EXPECT_EQ(std::tuple(Pass().IsActAvailable(), Lives::Most()), std::tuple(false, 8));
    ItIs("06-01 00:01");
    EXPECT_TRUE(Pass().IsActAvailable());
    EXPECT_EQ(std::tuple(Pass().Row()->CountDown(), Pass().GetCurrentUserScore(), Lives::Most()), std::tuple(30 * 24, 0, 5));
}

TEST_F(ChefsPass, TheQueueOffersInvitationAndPackEarlyAndThePageLater) {
    auto popUp = [] {
        PopupManager::Rows rows;
        for (PopupDataConfig* row : Pass().Row()->Entry().Rows())
            if (row->Entry().PopsUp(*row)) rows.push_back(row);
        return Names(rows);
    };
    EXPECT_EQ(popUp(), "GoldenTicketMainPack");
    Pass().SetMainPopupDisplayed(false);
    EXPECT_EQ(popUp(), "GoldenTicket GoldenTicketMainPack");
    Pass().IncreaseScore(150, false);
    EXPECT_EQ(popUp(), "GoldenTicket");
    Pass().UpdateLastDisplayAward();
    EXPECT_EQ(popUp(), "");
    EXPECT_TRUE(Pass().TakePhasePackTurn());
    EXPECT_FALSE(Pass().TakePhasePackTurn());
}

TEST_F(ChefsPass, ThePageGivesAllBackHoweverItEnds) {
    Bar().Show(CurrencyType::ALL);
    auto visit = [](bool destroyed) {
        Task<> open = Pass().Row()->Entry().Open(*Pass().Row(), false);
        for (int frame = 0; frame < 600 && !FullPage::IsOpen(); ++frame) Frame::Step();
        Frame::Steps(3); // it is still catching up
        destroyed ? Scene::Find<FullPage>()->GetNode()->Destroy() : Scene::Find<FullPage>()->Close();
        Frame::Steps(2);
        EXPECT_TRUE(open.Done() && BarHolds::TouchEnable() && !GlobalEventInterrupter::Instance()->IsEventInterrupted());
        EXPECT_EQ(CurrencyBar::Instance()->CurrentDisplayType(), CurrencyType::ALL);
        return std::tuple(Scene::FindAll<Component>(Search::All).size(), YmTimeSystem::Instance().CountdownCount());
    };
    const auto first = visit(false);
    for (int i = 2; i < 50; ++i) visit(i % 2);
    EXPECT_EQ(visit(false), first);
}

} // namespace

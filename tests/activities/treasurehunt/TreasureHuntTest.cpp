/*
 * Checks the treasure hunt from the draw of jokers and prizes to the paying out, and how tickets
 * and runs pass from one period to the next. TreasureHuntManager holds the tickets and the jokers
 * for the next run, and a HuntRun plays one card of one theme: start, pick boxes, pay at a joker,
 * pay out. Progress lives in the save, so tests can kill a move at its writes, or put odd values
 * there, and look at what a restart finds.
 */
#include "activities/Daily.h"
#include "activities/frame/FullPage.h"
#include "activities/treasurehunt/HuntRun.h"
#include "activities/treasurehunt/TreasureHuntManager.h"
#include "economy/booking/Booking.h"
#include "economy/calendar/UserGameCountManager.h"
#include "economy/services/TreasureHunts.h"
#include "engine/core/Random.h"
#include "engine/frame/Frame.h"
#include "engine/scene/Scene.h"
#include "ExpectError.h"
#include "userdata/player/GUserLocalData.h"
#include "userdata/saves/KilledSaves.h"

#include <numeric>

namespace {

const HuntCard &Copper = HuntCards[0], &Silver = HuntCards[1];

// In 2026 the Magic Show begins on 1 May and 5 June.
struct TreasureHunt : Daily, KilledSaves {
    const HuntTheme &m_Magic = HuntTheme::All()[0], &m_Water = HuntTheme::All()[1];

    TreasureHunt() {
        Popups().m_Admits = [](const PopupDataConfig& row) { return HuntTheme::Of(row.resourceName); };
        Popups().TurnRounds();
        ItIs("06-05 10:00");
        EXPECT_TRUE(TreasureHunts::Runs());
    }
    static TreasureHuntManager& Hunts() { return TreasureHuntManager::Instance(); }
    static YmKVDataBase& Local() { return *GUserLocalData::Instance().GetDataBase(); }
    // Adds up the tickets of all the cards, so a ticket spent on either card lowers the sum by
    // one.
    static int Tickets() {
        return std::accumulate(HuntCards, std::end(HuntCards), 0, [](int sum, auto& card) { return sum + Hunts().GetTicketCount(card); });
    }
    // Begins a run whose jokers stand in the given rounds. They must be set before
    // StartTreasureHunt, and the free tickets provide the one that it uses up.
    static HuntRun Start(const HuntTheme& theme, const HuntCard& card, std::vector<int> jokers) {
        Hunts().GiveFreeTickets(theme);
        Hunts().m_NextJokers = std::move(jokers);
        HuntRun run(theme, card);
        EXPECT_TRUE(run.StartTreasureHunt());
        return run;
    }
    // Wherever `move` is killed, the save is as it was before, or as it is after.
    template <class Look>
    static void HappensWhole(const std::function<void()>& move, Look look) {
        const auto before = look();
        const std::vector<Folder> kills = Kills(move);
        const Folder done = Now();
        const auto after = look();
        // A move that was refused would change nothing, and the loop below would then pass without
        // proving anything.
        EXPECT_NE(before, after);
        for (const Folder& killed : kills) {
            StartWith(killed);
            EXPECT_TRUE(look() == before || look() == after) << testing::PrintToString(look());
        }
        StartWith(done);
    }
};

TEST(HuntDraw, JokersAndPrizesKeepTheirRulesWhateverTheSeed) {
    std::set<int> firstPrizes, jokerRounds;
    for (int seed = 0; seed < 400; ++seed) {
        Random::Shared().Seed(seed);
        // The counts run from 0 to 6; asking for none still places one joker.
        const int count = seed % 7;
        const std::vector<int> jokers = HuntDraw::PlaceJokers(15, count);
        ASSERT_EQ(int(std::set(jokers.begin(), jokers.end()).size()), std::max(count, 1));
        // The last joker falls in one of the rounds 13 to 15, and a second one never comes before
        // round 6.
        EXPECT_GE(jokers.back(), 13);
        EXPECT_TRUE(jokers.size() < 2 || jokers[1] > 5);
        // No three jokers stand in consecutive rounds: 7, 8, 9 differ by only 2 from first to last
        // and would fail, while 7, 8, 10 pass.
        for (size_t i = 2; i < jokers.size(); ++i) EXPECT_GT(jokers[i] - jokers[i - 2], 2);
        jokerRounds.insert(jokers.begin(), jokers.end());

        std::vector<int> order = HuntDraw::RewardOrder(12);
        firstPrizes.insert(order[0]);
        // Only the first four prizes and the sixth to ninth are sorted here. The fifth and the
        // last three must already be in their places, so the comparison shows that prizes are
        // shuffled within their own group.
        std::sort(order.begin(), order.begin() + 4), std::sort(order.begin() + 5, order.begin() + 9);
        EXPECT_EQ(order, std::vector({1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12}));
    }
    // Over the 400 seeds each of the prizes 1 to 4 comes first at some time, and jokers turn up in
    // 14 different rounds, the earliest being round 2.
    EXPECT_EQ(firstPrizes.size(), 4u);
    EXPECT_EQ(std::tuple(*jokerRounds.begin(), jokerRounds.size()), std::tuple(2, 14u));
    ExpectError("Joker count is too large");
    EXPECT_TRUE(HuntDraw::PlaceJokers(12, 11).empty());
}

TEST_F(TreasureHunt, EachJokerCostsMoreAndItsBoxStaysOut) {
    HuntRun run = Start(m_Magic, Silver, {2, 3});
    EXPECT_TRUE(run.PickBox(1)->prize);
    // Rounds 2 and 3 each hold a joker, and the second costs twice as much as the first.
    for (int price : {15, 30}) {
        EXPECT_FALSE(run.PickBox(3)->prize);
        EXPECT_FALSE(run.PickBox(1)) << "before it is paid";
        const int diamonds = Balances::Now().diamonds;
        // Empties the purse and then fills it to one diamond short, so the refusal and the
        // acceptance lie exactly one diamond apart.
        Booking::Pay("test", {.diamonds = diamonds});
        Booking::Give("test", {.diamonds = price - 1});
        EXPECT_FALSE(run.PayJoker());
        Booking::Give("test", {.diamonds = 1});
        EXPECT_TRUE(run.PayJoker());
        EXPECT_EQ(Balances::Now().diamonds, 0);
        // The joker's box stays shut for the rest of this round, though the same box can be picked
        // again in the next one.
        EXPECT_FALSE(run.PickBox(3));
        EXPECT_EQ(run.PickBox(2)->others.size(), 2u);
    }
    EXPECT_EQ(run.PayOut()->prizes.size(), 3u);
    EXPECT_FALSE(run.PayOut());
    EXPECT_FALSE(run.StartTreasureHunt()) << "without a ticket";
}

TEST_F(TreasureHunt, AKillSplitsNoMove) {
    HuntRun run(m_Magic, Copper);
    Booking::Give("test", {.diamonds = 10});
    auto look = [&] {
        const Balances now = Balances::Now();
        // Tickets, progress and purse are compared together, so a save that has taken the price
        // but not cleared the joker matches neither side.
        return std::tuple(Tickets(), Hunts().IsTreasureHuntOpened(m_Magic), run.IsTreasureHuntStarted(), run.GetUserCurrentRound(),
                          run.GetUserRewardList().size(), run.GetCurrentJokerIndex(), run.WaitsAtJoker(), now.diamonds, now.coins,
                          now.unlimitedSeconds);
    };
    Hunts().m_NextJokers = {2};
    HappensWhole([&] { Hunts().GiveFreeTickets(m_Magic); }, look);
    HappensWhole([&] { run.StartTreasureHunt(); }, look);
    for (int box : {1, 2}) HappensWhole([&] { run.PickBox(box); }, look);
    HappensWhole([&] { run.PayJoker(); }, look);
    // Box 2 held the joker of round 2, so that round is finished with box 3. With one prize before
    // it and three after it, the card's five rounds are won.
    for (int box : {3, 1, 1, 1}) HappensWhole([&] { run.PickBox(box); }, look);
    EXPECT_TRUE(run.IsWon() && run.FitsTables());
    HappensWhole([&] { run.PayOut(); }, look);
}

TEST_F(TreasureHunt, ARunThatTheTablesNoLongerFitPaysWhatIsKnown) {
    HuntRun run = Start(m_Magic, Copper, {5});
    // Overwrites the list of prizes won so far. Opening the page then has to pay 40 coins and end
    // the run instead of going on with it.
    Local().WriteString("TreasureHunt_MagicianKEY_USER_REWARD铜卡", "1011,77");
    ExpectError("no longer fit");
    PopupDataConfig& row = RowOf("TreasureHunt_Magician");
    row.Entry().Open(row, false).Forget();
    EXPECT_EQ(std::tuple(Balances::Now().coins, run.IsTreasureHuntStarted()), std::tuple(40, false));
}

TEST_F(TreasureHunt, FiftyVisitsLeaveNothingBehind) {
    Start(m_Magic, Silver, {5});
    PopupDataConfig& row = RowOf("TreasureHunt_Magician");
    auto visit = [&] {
        Task<> open = row.Entry().Open(row, false);
        Frame::For(0.7f);
        Scene::Find<FullPage>()->Close();
        Frame::For(0.4f);
        EXPECT_TRUE(open.Done());
        return Scene::NodeCount();
    };
    // The first visit is the measure, so what it loads for good doesn't count; each later visit
    // must end with the same number of nodes.
    const auto nodes = visit();
    for (int i = 0; i < 50; ++i) EXPECT_EQ(visit(), nodes);
}

TEST_F(TreasureHunt, EachPeriodBeginsAfresh) {
    auto on = [&](const char* time) {
        ItIs(time);
        // Asked in a statement of its own because the arguments of a call have no fixed order, and
        // the tickets are to be counted after it.
        const bool runs = TreasureHunts::Runs();
        return std::pair(runs, Tickets());
    };
    Start(m_Magic, Copper, {5});
    // Three free tickets less the one spent leave 2. The festival adds three more and its run
    // takes one, which makes 4; they are gone once the festival ends.
    EXPECT_EQ(on("06-07 23:59"), std::pair(true, 2));
    EXPECT_EQ(on("06-08 00:01"), std::pair(false, 2));
    EXPECT_EQ(on("06-26 00:01"), std::pair(true, 2)) << "the show's tickets are good for the festival";
    Start(m_Water, Copper, {5});
    EXPECT_EQ(on("06-28 23:59"), std::pair(true, 4));
    EXPECT_EQ(on("06-29 00:01"), std::pair(false, 0));
    EXPECT_FALSE(HuntRun::Started(m_Water));

    EXPECT_EQ(on("07-07 10:00"), std::pair(false, 0)) << "a show that was missed";
    EXPECT_FALSE(HuntRun::Started(m_Magic));
    on("07-27 10:00");
    Start(m_Water, Copper, {5});
    // A month later the next festival already runs, yet the tickets, the run and the opened state
    // of the last one must not carry over.
    EXPECT_EQ(on("08-27 10:00"), std::pair(true, 0)) << "an end that was missed";
    EXPECT_FALSE(HuntRun::Started(m_Water) || Hunts().IsTreasureHuntOpened(m_Water));
}

TEST_F(TreasureHunt, ItPopsUpAtFirstAndAfterFiveLevelsWithTickets) {
    PopupColumns columns = RowOf("TreasureHunt_Magician").Clone();
    columns.needAutoPopup = true, columns.displayCountPerDay = 1, columns.availableLevel = "1-1-1-1";
    PopupDataConfig& row = Popups().AddRow(columns);
    // Counts that many more level starts, then tells whether anything is queued. The counts add up
    // from call to call: the popup returns at exactly five levels, once there are tickets, and a
    // sixth takes it away again.
    auto popsUpAfter = [&](int levels) {
        while (levels--) UserGameCountManager::Instance().UpdateUserEnterFightCount();
        return !Popups().BuildQueue().empty();
    };
    EXPECT_TRUE(popsUpAfter(0));
    row.UpdateDailyDisplayTimestamp();
    EXPECT_FALSE(popsUpAfter(0));
    EXPECT_FALSE(popsUpAfter(5));
    Hunts().GiveFreeTickets(m_Magic);
    EXPECT_TRUE(popsUpAfter(0));
    EXPECT_FALSE(popsUpAfter(1));
}

} // namespace

/*
 * Checks a competition from the first score to the settlement, through the popup table's row, its
 * manager, the local board and the page. Scoring begins a board; when the period is over, the
 * board waits until its gifts are paid, and only then can the next round begin. The tests put the
 * end, a damaged file, a kill or a closed popup at awkward moments and then compare balances, the
 * manager's state and what the page shows.
 */
#include "activities/Daily.h"
#include "activities/leaderboard/board/YmLocRank.h"
#include "activities/leaderboard/CompetitionEntry.h"
#include "activities/leaderboard/pages/RankingPage.h"
#include "economy/calendar/ActivityStatusManager.h"
#include "ExpectError.h"
#include "ui/dialogs/TouchBlock.h"
#include "userdata/saves/KilledSaves.h"

namespace {

// What competitions share, by the Cooking Competition: from Monday to Tuesday.
struct Competitions : Daily, KilledSaves {
    Competitions() {
        Popups().m_Admits = [](const PopupDataConfig& row) { return row.resourceName == "CookingCompetition"; };
        Popups().TurnRounds();
        Save().GetDataBase()->WriteBool(Cooking().GuideKey(), false);
    }
    static PopupDataConfig& Row() { return RowOf("CookingCompetition"); }
    static CompetitionManager& Cooking() { return Row().Entry().As<CompetitionEntry>()->Manager(); }
    static void Score(int dishes) { Row().Entry().AddScore(Row(), dishes); }
    // Counts from the 50 diamonds that a save starts with, so 0 means nothing earned.
    static int Diamonds() { return Balances::Now().diamonds - 50; }
    // Gives the page five seconds to appear and returns its task unfinished, so that the caller
    // can later ask whether the page has closed.
    static Task<> OpenPage() {
        Task<> page = Row().Entry().Open(Row(), false);
        Frame::For(5);
        return page;
    }
    static void TakeBox() {
        // Tries once a second because the box may still be on its way; a press that finds no
        // button is simply passed over.
        for (int second = 0; second < 15; ++second) Frame::For(1), Press("ym_reward_view(Clone)/btn");
    }
};

TEST_F(Competitions, WhatIsOwedKeepsTheIconAndHoldsTheNextRoundBack) {
    auto state = [] { return std::tuple(Row().IsAvailable(), Row().Entry().KeepsIcon(Row()), Cooking().GetUserScore()); };
    EXPECT_FALSE(Cooking().ExsitNotObtainedAward()) << "place 0 earns nothing";
    // One point short of the first gift at 60. Nothing is owed, so the following Monday opens a
    // fresh round with score 0.
    Score(59);
    ItIs("05-11 10:00");
    EXPECT_EQ(state(), std::tuple(true, false, 0));
    Score(60);
    ItIs("05-13 10:00");
    // The period ended on Tuesday, so these 500 are not counted.
    Score(500);
    EXPECT_EQ(state(), std::tuple(false, true, 60));
    ItIs("06-15 10:00");
    // Even a Monday weeks later, when a round could begin, shows the old score and no new round
    // while the gift is unpaid.
    EXPECT_EQ(state(), std::tuple(false, true, 60));
    EXPECT_TRUE(Cooking().Settle());
    EXPECT_EQ(state(), std::tuple(true, false, 0));
    EXPECT_EQ(Balances::Now().coins, 100);
    // With the debt paid, a second settlement has nothing to do and the coins stay at 100.
    EXPECT_FALSE(Cooking().Settle());
}

TEST_F(Competitions, ItPopsUpWhileItRunsAlsoAfterAFlight) {
    Row().needAutoPopup = true;
    Score(5);
    EXPECT_EQ(Names(Popups().BuildQueue()), "CookingCompetition");
    ItIs("05-04 09:00");
    EXPECT_EQ(Names(Popups().BuildQueue()), "CookingCompetition") << "a flight west";
    EXPECT_EQ(Cooking().GetUserScore(), 5);
}

TEST_F(Competitions, WhileTheServerIsSilentThePhonesClockChangesNothing) {
    Score(5);
    Away(1);
    YmBaseSDKManager::Instance().SetEnableNetWorkTime(true);
    for (const char* turned : {"05-11 10:00", "04-27 10:00"}) {
        ItIs(turned);
        // Guards the premise: with a valid network time the lines below would prove nothing about
        // a silent server.
        if (YmTimeSystem::IsNetworkTimeValid()) GTEST_FAIL() << "the server has answered";
        // A week forward must not end the round, and a week back must not reset it. The event is
        // merely unavailable until there is a time to go by.
        EXPECT_EQ(std::tuple(Row().IsAvailable(), Cooking().IsOver(), Cooking().GetUserScore()), std::tuple(false, false, 5));
    }
    YmBaseSDKManager::Instance().SetEnableNetWorkTime(false);
    ItIs("05-04 11:00");
    EXPECT_EQ(std::tuple(Row().IsAvailable(), Cooking().GetCurrentRankState()), std::tuple(true, YmLocRankState::正常));
}

TEST_F(Competitions, WhatMakesNoSenseInTheSaveShowsAsTheFirstNameAndTheDefaultFace) {
    Score(5);
    // Spoils the name and the face of all 49 rivals, since any of them may hold the first place
    // that the page shows.
    for (int i = 0; i < 49; ++i)
        for (auto key : {"n", "i"}) YmLocRank::Instance().GetDataBase()->WriteInt(fmt::format("3001.ai.{}.{}", i, key), -7);
    Save().GetDataBase()->WriteString("KEY_COOKING_COMPETITION_REAL_OPEN_TIME", "soon");
    // Scoring goes on although the opening time can't be read: 5 + 5 is the 10 shown below.
    Score(5);
    const Task<> page = OpenPage();
    EXPECT_EQ(std::tuple(Reads("rival_1/name/Text"), Reads("player/score/count"), Blocked()), std::tuple("MintyWhisk", "10", false));
    EXPECT_FALSE(Cooking().GetOpenTime());
}

TEST_F(Competitions, ThePeriodEndsUnderTheRules) {
    Score(2000);
    const Task<> page = OpenPage();
    ASSERT_TRUE(Press("Bg/btn_descri"));
    Frame::For(1);
    ItIs("05-06 00:00");
    Frame::For(5);
    // Nothing is paid while the rules lie on top; the settlement waits for them to close and then
    // shows its box.
    EXPECT_EQ(Diamonds(), 0);
    ASSERT_TRUE(Press("tips(Clone)/Bg/btn_close"));
    TakeBox();
    EXPECT_EQ(std::tuple(Diamonds(), Reads("timeLimited/time_text"), Blocked()), std::tuple(45, "Finished", false));
}

TEST_F(Competitions, ALostBoardBeginsAnewAndPaysNoBoxTwice) {
    Score(60);
    EXPECT_TRUE(Cooking().ClaimPhase(*Cooking().PhaseRewardConfigs()[0]));
    Folder damaged = Now();
    for (auto& [file, bytes] : damaged)
        if (file.filename() == "YmLocRank.ndb") bytes = "no board";
    ExpectError("YmLocRank.ndb was damaged");
    StartWith(damaged);
    Popups().TurnRounds();
    Score(70);
    // The lost 60 points aren't added, which would give 130. The claim of the first box has
    // outlived the board, or 70 points would earn it again.
    EXPECT_EQ(Cooking().GetUserScore(), 70);
    EXPECT_FALSE(Cooking().ExsitNotObtainedAward(false));
}

TEST_F(Competitions, ABoardGoesOnWithoutTheMarkThatItWasOpened) {
    Score(60);
    // Takes away the mark alone. The next round finds the board and sets the mark again, with the
    // 60 points kept.
    Cooking().SetOpened(false);
    Popups().TurnRounds();
    EXPECT_EQ(std::pair(Cooking().Opened(), Cooking().GetUserScore()), std::pair(true, 60));
}

TEST_F(Competitions, ASettlementIsPaidOnceWhereverItIsKilled) {
    Score(2000);
    ItIs("05-06 10:00");
    ASSERT_TRUE(Cooking().IsOver());
    const auto kills = Kills([] { Cooking().Settle(); });
    // Makes sure that there are kills to try; with an empty list the loop would pass without
    // checking anything.
    ASSERT_GT(kills.size(), 10u);
    for (size_t i = 0; i < kills.size(); ++i) {
        // Each round restarts from what one kill left behind and settles again. The sum must be
        // the same whether the kill came before, between or after the payments.
        StartWith(kills[i]);
        Cooking().Settle();
        EXPECT_EQ(std::tuple(Diamonds(), Balances::Now().coins, Cooking().Opened()), std::tuple(45, 100, false)) << i;
    }
}

TEST_F(Competitions, ThePeriodEndsUnderABoxAndIsSettledOnceThatHasClosed) {
    Score(2000);
    Task<> page = OpenPage();
    ASSERT_TRUE(Press("gift_5/get"));
    ItIs("05-06 00:00");
    Frame::For(5);
    // Only the opened gift's 15 diamonds are there. The other 30 come with the settlement, which
    // waits until this box is closed.
    EXPECT_EQ(Diamonds(), 15);
    TakeBox();
    EXPECT_EQ(std::tuple(Diamonds(), Reads("timeLimited/time_text"), Reads("player/score/count")), std::tuple(45, "Finished", "2000"));
    EXPECT_FALSE(Blocked());
    Press("Bg/btn_close");
    Frame::For(1);
    EXPECT_TRUE(page.Done());
    EXPECT_TRUE(Row().Entry().Open(Row(), false).Done()) << "no board, no page";
}

TEST_F(Competitions, APlaceWithoutAGiftIsToldAndALostBoardClosesThePage) {
    Score(1);
    Task<> page = OpenPage();
    // Removes the board under the open page, which then has nothing to show and must end by
    // itself.
    YmLocRank::Instance().Clear();
    Frame::For(1);
    EXPECT_TRUE(page.Done());
    Score(1);
    page = OpenPage();
    ItIs("05-06 00:00");
    Frame::For(5);
    // One point earns neither a phase gift nor one for the place, so the page says so instead of
    // opening a box, and the round still closes.
    EXPECT_TRUE(Seen("failed_text"));
    EXPECT_EQ(std::tuple(Cooking().Opened(), Diamonds(), Blocked()), std::tuple(false, 0, false));
}

TEST_F(Competitions, FiftyOpeningsLeaveNothing) {
    Score(100);
    size_t components = 0;
    for (int i = 0; i < 50; ++i) {
        Row().Entry().Open(Row(), false).Forget();
        // Closes the page after 2, 6 and so on up to 38 frames, to catch it at different stages of
        // its opening.
        Frame::Steps(i % 10 * 4 + 2);
        YmUIDialogManager::OnCloseAllDialog();
        Frame::Steps(3);
        // Counted once all ten moments have occurred, so whatever is created once and kept is
        // already included. Forty further openings must not add to it.
        if (i == 9) components = Scene::FindAll<Component>(Search::All).size();
        EXPECT_FALSE(Blocked());
    }
    EXPECT_EQ(Scene::FindAll<Component>(Search::All).size(), components);
}

TEST_F(Competitions, ThePlayersRowMovesToItsPlace) {
    // Rows are 86 apart, and the middle of row n lies 86 * n - 38 below the list's top: 48 for the
    // first. The view is centred on the player's row at 266 where the list allows it; at the end
    // the last row stops at 532 - 48 = 484. Five rows fit without scrolling, so place 2 stays at
    // 134.
    const struct {
        int count, from, to;
        float seconds, fromTop; // of its middle, in a view of 532
    } moves[] = {
        {50, 0, 30, 0, 494},  // the first showing: the list at its top, the row at its lower edge
        {50, 30, 30, 0, 484}, // the last in sight
        {50, 30, 10, 1.65f, 266}, {50, 10, 11, 1.15f, 266}, {50, 3, 1, 1.15f, 48},
        {50, 47, 50, 1.15f, 484}, {50, 50, 1, 3.1f, 48},    {5, 5, 2, 1.15f, 134},
    };
    for (auto& move : moves) {
        SCOPED_TRACE(&move - moves);
        std::vector<YmLocRankDataAI> entries;
        for (int rank = 1; rank <= move.count; ++rank) entries.push_back({.Rank = rank, .IsPlayer = rank == move.to});
        Ref<Node> root = Make(R"(<page> <ranking-list score="Assets/Kitchen/UI_Pub/kit/coin.png"/> </page>)");
        auto& list = *root->FindIn<RankingList>();
        list.Show(entries, Cooking().RankingRewardConfigs(), move.from);
        // Without an earlier place there is nowhere to move from, so the row has its final rank at
        // once.
        EXPECT_EQ(list.Player().Rank(), move.from ? move.from : move.to);
        int frames = 0;
        for (Task<> moving = list.MoveToPlace(); !moving.Done(); ++frames) Frame::Step();
        // Counts frames at 60 a second, with some room for the frames around the movement.
        EXPECT_NEAR(frames / 60.f, move.seconds, 0.15f);
        EXPECT_NEAR(-list.Player().GetNode()->GetRect().position.y, move.fromTop, 0.5f);
        EXPECT_EQ(std::tuple(list.Player().Rank(), list.Player().Band()), std::tuple(move.to, Cooking().RewardOfPlace(move.to)));
        // The rows that made way must have closed the gap and stand exactly at their ranks.
        for (RankingRow* row : list.GetNode()->Find("Viewport")->FindAllIn<RankingRow>())
            EXPECT_NEAR(-row->GetNode()->GetRect().position.y, 86 * row->Rank() - 38, 0.5f);
        root->Destroy();
    }
}

TEST_F(Competitions, AnOpenListStaysWhereItsReaderHasScrolled) {
    auto entriesAt = [](int place) {
        std::vector<YmLocRankDataAI> entries;
        for (int rank = 1; rank <= 50; ++rank) entries.push_back({.Rank = rank, .IsPlayer = rank == place});
        return entries;
    };
    for (bool away : {true, false}) {
        SCOPED_TRACE(away);
        Ref<Node> root = Make(R"(<page> <ranking-list score="Assets/Kitchen/UI_Pub/kit/coin.png"/> </page>)");
        auto& list = *root->FindIn<RankingList>();
        auto& view = *list.GetNode()->Get<ScrollView>();
        list.Show(entriesAt(30), {}, 30);
        if (away) view.SetOffset({0, 100});
        // Taken after the reader's scrolling, so the comparison sees only what the second showing
        // does.
        const float before = view.Offset().y;
        list.Show(entriesAt(25), {}, 30);
        for (Task<> moving = list.MoveToPlace(); !moving.Done();) Frame::Step();
        // A scrolled list keeps its offset; an untouched one follows the player from 30 to 25. The
        // rank changes in both.
        EXPECT_EQ(view.Offset().y == before, away);
        EXPECT_EQ(list.Player().Rank(), 25);
        root->Destroy();
    }
}

} // namespace

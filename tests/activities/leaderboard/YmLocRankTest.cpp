/*
 * Checks the local board on which a player races rivals whose scores grow with time up to fixed
 * targets. Starting a board writes its rivals to the database, scores are added to it, and each
 * query brings a time of its own, so hours pass without touching the clock. State and GetRank are
 * asked separately because fetching the list can itself change how a board ends. The last two
 * tests check the parsing of target bands and the check of the tables.
 */
#include "activities/leaderboard/board/YmLocRank.h"

#include "check/Check.h"
#include "economy/Money.h"
#include "engine/core/Random.h"
#include "userdata/saves/KilledSaves.h"

namespace {

using enum YmLocRankState;

struct Boards : Money, KilledSaves {
    static constexpr int Race = 1001, Big = 3001, Hour = 3600; // 5 to reach in 24 hours; 50 for 48 hours

    static YmLocRank& Ranks() { return YmLocRank::Instance(); }
    static DateTime At(int second) { return DateTime(2026, 5, 4) + TimeSpan::Seconds(second); }
    // The names hold a duplicate with spaces and the player's own name, neither of which a rival
    // may use.
    static void Start(int id) { Ranks().StartRank(id, {{"a", "b", " a ", "me", "c"}, {1}, {2}, {3}, "me"}, true, At(0), At(0)); }
    // Sorted by Id, not by rank, so that an entry keeps its position from one call to the next:
    // the player comes first, then rival i at i + 1. The board must have been started, as the list
    // is used without a check.
    static std::vector<int> Scores(int id, int second) {
        std::vector<int> scores;
        auto list = Ranks().GetRank(id, At(second))->RankList;
        std::ranges::sort(list, {}, &YmLocRankDataAI::Id);
        for (auto& entry : list) scores.push_back(entry.Score);
        return scores;
    }
};

TEST_F(Boards, StatesAndQueries) {
    // The last two rows differ only in whether the list is fetched first. Fetching brings the
    // rivals up to date, and one at its target ends the race; without that, the 24 hours are
    // simply over. For the player 4 is one short of the target and 5 wins.
    const struct {
        int board, score, second;
        bool listFirst;
        YmLocRankState state;
    } cases[] = {
        {Big, 0, 48 * Hour - 1, false, 正常},
        {Big, 0, 48 * Hour, false, 超时结束},
        {Big, 0, 48 * Hour, true, 超时结束},
        {Big, 0, -20 * Hour, true, 正常},   // a flight west
        {Big, 0, -900 * Hour, false, 正常}, // begun by a wrong clock
        {Race, 4, 1, true, 正常},
        {Race, 5, 1, false, 玩家达成目标结束},
        {Race, 0, 23 * Hour, true, AI达成目标结束},
        {Race, 0, 24 * Hour, false, 超时结束},
        {Race, 0, 24 * Hour, true, AI达成目标结束},
    };
    for (auto& one : cases) {
        SCOPED_TRACE(&one - cases);
        Start(one.board);
        Ranks().AddScore(one.board, one.score);
        if (one.listFirst) EXPECT_EQ(bool(Ranks().GetRank(one.board, At(one.second))), one.state != 无效);
        EXPECT_EQ(Ranks().State(one.board, At(one.second)), one.state);
        // A running board may still change, so only ended ones are held to the frozen scores
        // below.
        if (one.state == 正常 || one.state == 无效) continue;

        const auto final = Scores(one.board, one.second);
        Ranks().AddScore(one.board, 1);
        Ranks().SaveAndClose();
        // Neither a further point, nor closing the save, nor another 51 hours or more may move a
        // score.
        EXPECT_EQ(Scores(one.board, 99 * Hour), final) << "an ended board keeps its scores";
    }
}

TEST_F(Boards, WithoutAStartThereIsNoRankingAndNothingIsWritten) {
    Ranks().AddScore(Big, 5);
    EXPECT_FALSE(Ranks().GetRank(Big, At(0)));
    EXPECT_EQ(Ranks().State(Big, At(0)), 无效);
    EXPECT_EQ(Ranks().GetDataBase()->DataCount(), 0);

    for (const Folder& killed : Kills([] { Start(Race); })) {
        StartWith(killed);
        // A kill during the start leaves either no board or a whole one; the target of the race's
        // fourth and last rival shows that it is whole.
        if (auto board = Ranks().GetRank(Race, At(0))) EXPECT_TRUE(Ranks().GetDataBase()->HasKey("1001.ai.3.st"));
    }
}

TEST_F(Boards, RivalsNeverFallAndEndAtTheirTargetsAheadOfAnIdlePlayer) {
    for (int seed = 0; seed < 20; ++seed) {
        Random::Shared().Seed(seed);
        Start(Big);
        std::vector<int> before(50);
        for (int hour = 0; hour <= 48; hour += 6) {
            const auto now = Scores(Big, hour * Hour);
            // Compares entry by entry, so a single falling rival is noticed even when the others
            // rise.
            EXPECT_TRUE(std::ranges::equal(before, now, std::less_equal())) << seed;
            before = now;
        }
        // The stored target is met exactly at the end of the 48 hours, for every rival.
        for (int i = 0; i < 49; ++i) EXPECT_EQ(before[i + 1], Ranks().GetDataBase()->ReadInt(fmt::format("3001.ai.{}.st", i)));
        EXPECT_TRUE(Ranks().GetRank(Big, At(48 * Hour))->RankList.back().IsPlayer) << seed;
    }
}

TEST_F(Boards, ASnapshotHoldsForHalfAMinuteOrUntilThePlayerScores) {
    Start(Big);
    auto updated = [](int second) { return Ranks().GetRank(Big, At(second))->Updated; };
    EXPECT_TRUE(updated(1000));
    // Exactly 30 seconds after the snapshot it still holds; one second more renews it. The
    // player's score renews it at once, as 1032 shows.
    EXPECT_FALSE(updated(1030));
    EXPECT_TRUE(updated(1031));
    Ranks().AddScore(Big, 9999);
    EXPECT_TRUE(updated(1032));

    YmLocRankData tie{{{.Id = 1, .Score = 5, .Sort = 2}, {.Score = 5, .IsPlayer = true}, {.Id = 2, .Score = 6, .Sort = 1}}};
    tie.Sort(YmLocRankSort::按照初始随机排序);
    // The list stands by Sort, the player first with none given, while Rank goes by score. The
    // rival with 6 is first, and of the two with 5 the rival goes ahead, which leaves the player
    // third.
    EXPECT_EQ(std::tuple(tie.RankList[0].Rank, tie.RankList[1].Rank, tie.RankList[2].Rank), std::tuple(3, 1, 2));
}

TEST_F(Boards, NamesAreTakenOnceAndARestoreReplacesAnEndedBoard) {
    Start(Race);
    const std::string earlier = Ranks().GetDataBase()->GetBytes();
    std::multiset<int> names;
    for (auto& entry : Ranks().GetRank(Race, At(0))->RankList)
        if (!entry.IsPlayer) names.insert(entry.Name);
    // Numbers are positions in the name list: a is 0, b is 1 and c is 4. That makes three usable
    // names for four rivals, so 0 is given a second time.
    EXPECT_EQ(names, (std::multiset{0, 0, 1, 4}));

    Ranks().AddScore(Race, 5);
    EXPECT_EQ(Scores(Race, 0)[0], 5);
    ASSERT_TRUE(YmLocRank::WriteFileFromMemory(earlier));
    // The race had ended with the player's 5 points. The restored bytes must replace it in memory
    // too, or the ended board would go on answering.
    EXPECT_EQ(Scores(Race, 0)[0], 0);
}

TEST(CDRank, AFaultyBandThrowsOnceAndThoseBeforeItStay) {
    CDRank row;
    row.t1 = "1-3-500-600,4-10-3x-400";
    // Asking for place 1 throws although its own band is sound, because the whole column is read
    // at the first call. Later calls use what was read before the fault: place 3 has its band,
    // place 4 has none.
    EXPECT_THROW(row.GetTargetScore(1), YmLocRankException);
    EXPECT_EQ(row.GetTargetScore(3)->SEnd, 600);
    EXPECT_FALSE(row.GetTargetScore(4));
}

TEST(CompetitionCheck, FindsWhatWouldSpoilARace) {
    Check check;
    // The tables are wrong on purpose. For example, 3001 has 20 places but bands for three, hence
    // rank 4 without one, and its gifts start at place 2.
    check.Put("Assets/Kitchen/CD/Assets/CDRank.asset", R"({"data": [
        {"id": 1001, "c": 5, "p1": 1, "t1": "1-4-1-3", "ct": 1}, {"id": 1002, "c": 5, "p1": 1, "ct": 7},
        {"id": 3001, "c": 20, "p1": 1, "h": 24, "t": 9, "t1": "1-3-50-60", "ct": 1}]})");
    check.Put("Assets/Kitchen/CD/Assets/RankingRewardConfig.asset", R"({"data": [
        {"id": 1, "rankID": 3001, "rankName": "CookingCompetition", "RewardType": 1001, "rankScope": "2_20"}]})");
    check.Put("Assets/Kitchen/CD/CDRN.json", R"({"data": [{"id": 1, "n": "MarmaladeMarshmallow", "t": 1, "l": 2}]})");
    check.Run();
    std::string all;
    // Joined into one text, so the phrases may come in any order and a failure can print
    // everything that was found.
    for (auto& fault : check.Faults()) all += fault.Line() + "\n";
    for (auto* fault : {"needs both targets", "can end with 0", "needs two points", "no board 1003", "made for 50", "never be settled",
                        "rank 4 has no band", "runs for 48 hours", "begin at place 1", "the last place", "no phases", "fewer names",
                        "BlueOcean has no gifts", "Marshmallow\" doesn't fit"})
        EXPECT_NE(all.find(fault), all.npos) << fault << " isn't among:\n" << all;
}

} // namespace

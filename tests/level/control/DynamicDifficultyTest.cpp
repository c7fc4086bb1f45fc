/*
 * Checks how the difficulty score moves with wins, losses and long absences, and which grade a
 * level start gets from it. The fixture loads one row into each of two config tables, and the
 * expected numbers depend on those rows. The state lives in the FDD_ keys of the player's
 * database: a test writes them, calls Init so that the object takes them over, acts, and compares
 * the keys or the getters.
 */
#include "config/levels/CF0_8.h"
#include "config/levels/CF0_9.h"
#include "Game.h"
#include "level/control/Ym_DynamicDifficulty.h"
#include "userdata/player/GUserData.h"

namespace {
class Difficulty : public Game {
protected:
    Difficulty() {
        CF0_8::Helper::DataInstance().LoadJsonFromString(
            R"({"data": [{"id": 1, "b1": 100, "b2": -100, "b3": -30, "b4": -60, "b5": 50, "b6": 20, "b7": 40,
            "p1": 5, "p2": 3, "s1": 10, "s2": 6, "x1": 2, "x2": 1, "d1": 8}]})");
        CF0_8::Helper::DataInstance().CacheData();
        CF0_9::Helper::DataInstance().LoadJsonFromString(R"({"data": [{"id": 1, "p1": 1, "p2": 1, "p3": 9, "p4": 1, "p5": -5}]})");
        CF0_9::Helper::DataInstance().CacheData();
    }
};

TEST_F(Difficulty, DevelopersMoveItWithoutALevel) {
    auto& difficulty = Ym_DynamicDifficulty::Instance();
    // Init runs first and reads the stored values again, so this compares what was saved and not
    // what the object still remembers.
    auto saved = [&] { return difficulty.Init(), std::pair(difficulty.Score(), difficulty.WinCount()); };
    difficulty.Init();
    for (int i = 0; i < 3; ++i) difficulty.AddLoseCountGM();
    // Three losses come to -60 and not -30, so a run of losses costs more than 10 for each one.
    EXPECT_EQ(saved(), std::pair(-60, -3));
    difficulty.AddWinCountGM();
    EXPECT_EQ(saved(), std::pair(-50, 1)) << "a level won here would have given back 40";
    difficulty.Reset();
    EXPECT_EQ(saved(), std::pair(0, 0));
}

TEST_F(Difficulty, FollowsWinsAndLosses) {
    enum End { Won, Lost };
    struct Case {
        const char* what;
        // The flag remembers which grade has given back already: 11 stands after grade 1 and 21
        // after grade 2.
        int score, streak, flag; // before
        int level;
        End end;
        // The grade follows from the score before the level: -20 to 40 give 0, -35 and -55 give 1,
        // -80 and -95 give 2, and 95 gives 3.
        int grade, patience; // of the start
        int scoreAfter, streakAfter, flagAfter;
    };
    // A plain win adds 10 and a third one in a row 30. Giving back replaces the 10 by 20 at grade
    // 1 (-55 to -35) or by 40 at grade 2 (-80 to -40). The score stops at 100 and -100. Level 9 is
    // named in the CF0_9 row, so a win there ends on that row's p5, -5.
    const Case cases[] = {
        {"a first win", 0, 0, 0, 1, Won, 0, 0, 10, 1, 0},
        {"a third win in a row", 30, 2, 0, 1, Won, 0, 0, 60, 3, 0},
        {"a win after losses", -20, -3, 0, 1, Won, 0, 0, -10, 1, 0},
        {"a loss after wins", 40, 4, 0, 1, Lost, 0, 0, 30, -1, 0},
        {"a win at the top", 95, 1, 0, 1, Won, 3, 2, 100, 2, 0},
        {"a loss at the bottom", -95, -3, 0, 1, Lost, 2, 10, -100, -4, 0},
        {"a win at grade 1 gives back", -55, -2, 0, 1, Won, 1, 5, -35, 1, 11},
        {"but once", -55, -2, 11, 1, Won, 1, 5, -45, 1, 11},
        {"and forgets it when the score is fine", -35, -2, 0, 1, Won, 1, 5, -15, 1, 0},
        {"grade 2 gives back after grade 1", -80, -2, 11, 1, Won, 2, 10, -40, 1, 21},
        {"but once too", -80, -2, 21, 1, Won, 2, 10, -70, 1, 21},
        {"a level with a target of its own", -80, 2, 21, 9, Won, 2, 10, -5, 3, 0},
    };
    auto& difficulty = Ym_DynamicDifficulty::Instance();
    YmKVDataBase& db = *GUserData::Instance().GetDataBase();
    difficulty.Init(); // the first kitchen
    for (auto& c : cases) {
        SCOPED_TRACE(c.what);
        db.WriteInt("FDD_Score", c.score);
        db.WriteInt("FDD_WinCount", c.streak);
        db.WriteInt("FDD_Flag", c.flag);
        difficulty.Init();
        auto record = difficulty.GetDDDData(1, 1, c.level, 1);
        ASSERT_TRUE(record);
        EXPECT_EQ(record->DiffType, c.grade);
        EXPECT_EQ(record->Patience, c.patience);
        EXPECT_EQ(record->PatienceLimit, 8);
        c.end == Won ? difficulty.AddWinCount(record) : difficulty.AddLoseCount(record);
        EXPECT_EQ(db.ReadInt("FDD_Score"), c.scoreAfter);
        EXPECT_EQ(db.ReadInt("FDD_WinCount"), c.streakAfter);
        EXPECT_EQ(db.ReadInt("FDD_Flag"), c.flagAfter);
    }
    EXPECT_FALSE(difficulty.GetDDDData(1, 2, 1, 1)) << "only the kitchen that was reached last";
    // Without a record nothing is counted, so the score stays at the -5 of the last case.
    difficulty.AddWinCount(std::nullopt);
    EXPECT_EQ(difficulty.Score(), -5);
}

TEST_F(Difficulty, ALongAbsencePullsItBack) {
    struct Case {
        int minutes, before, after;
    };
    auto& difficulty = Ym_DynamicDifficulty::Instance();
    YmKVDataBase& db = *GUserData::Instance().GetDataBase();
    Frame::For(31); // the clock is settled
    difficulty.Init();
    // An absence lowers a ceiling and never raises a score. From 4320 minutes on the ceiling is 0,
    // so 80 drops to 0 and -20 stays. Beyond 8640 it is -30, so -20 drops too and -50 stays. The
    // first bound counts as long enough, the second does not.
    for (const Case& c :
         {Case{4319, 80, 80}, {4320, 80, 0}, {4320, -20, -20}, {8640, 80, 0}, {8641, 80, -30}, {8641, -20, -30}, {8641, -50, -50}}) {
        db.WriteInt("FDD_Score", c.before);
        // The stamp is moved back from its present value. Init has to renew it each time, or the
        // absences would add up from case to case.
        db.WriteLong("FDD_ActTime", db.ReadLong("FDD_ActTime") - c.minutes);
        difficulty.Init();
        EXPECT_EQ(difficulty.Score(), c.after) << c.minutes << " minutes away at " << c.before;
    }
}
} // namespace

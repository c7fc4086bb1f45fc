/*
 * Checks when a popup row is open and when its next round begins, against a clock that the tests
 * set by hand. A test builds rows from column values, moves the clock and asks the row. Two steps
 * are kept apart: TurnRound ends an old round and begins the next, while IsAvailable answers for
 * the round that stands. The registered entry writes down what it is told, so a test can also see
 * whether a restart or an expiry was announced, and how often.
 */
#include "economy/calendar/Entries.h"
#include "economy/calendar/UserGameCountManager.h"
#include "engine/core/Log.h"
#include "ExpectError.h"
#include "foundation/tables/YmGameConfigManager.h"

namespace {

using Stamps::Hour;

struct RowTest : Entries {
    struct Progress : MapProgress {
        std::string GetLatestLevel() override { return "1_2_5_2"; }
        // Two stars on level 1_2_5 and none elsewhere put a limit of 1-2-5-2 just within reach and
        // 1-2-5-3 just beyond it.
        int GetLevelStarNum(int world, int kitchen, int level) override { return world == 1 && kitchen == 2 && level == 5 ? 2 : 0; }
    } m_Progress;
    TestEntry& m_Entry = PopupEntry::Add<TestEntry>();

    RowTest() { Service<MapProgress>::Set(&m_Progress); }

    static void ItIs(const std::string& time) { SetClock(time); }
    // The turn has to come first: once a round is over, IsAvailable stays false until TurnRound
    // has begun the next one.
    static bool Runs(PopupDataConfig& row) {
        row.TurnRound();
        return row.IsAvailable();
    }
};

TEST_F(RowTest, EachRefreshTypeHoldsAndThenBeginsAgain) {
    // The round that began at start must still hold at before and give way at now. newStart is
    // where the next one starts with autoTime; without it, it starts at now. Type 1003, begun on
    // 05-04, holds through 05-31 23:59, and a turn on 06-03 09:00 dates the new round back to
    // 06-01 00:00.
    const struct {
        int type;
        const char *start, *before;
        bool openBefore;
        const char *now, *newStart;
    } cases[] = {
        {1001, "05-04 10:00", "05-04 23:59", false, "05-05 00:00", "05-05 00:00"},
        {1002, "05-09 10:00", "05-16 00:00", false, "05-22 12:00", "05-16 00:00"},
        {1003, "05-04 10:00", "05-31 23:59", true, "06-03 09:00", "06-01 00:00"},
        {1004, "05-04 10:00", "05-06 07:59", false, "05-06 08:30", "05-06 08:00"},
        {1005, "05-04 10:00", "05-10 23:59", false, "05-11 00:01", "05-11 00:00"},
        {1006, "05-04 10:00", "05-09 23:59", false, "05-10 00:01", "05-10 00:00"},
        {1007, "05-04 10:00", "05-06 23:59", false, "05-08 10:00", "05-07 00:00"},
        {1008, "05-04 10:00", "05-05 23:59", false, "05-06 00:01", "05-06 00:00"},
        {1009, "05-04 10:00", "05-07 23:59", false, "05-08 00:01", "05-08 00:00"},
        {1010, "05-04 10:00", "05-05 09:59", true, "05-05 10:30", "05-05 10:30"},
        {1011, "05-04 10:00", "05-07 23:59", false, "05-08 00:01", "05-08 00:00"},
        {1012, "05-04 22:00", "05-05 10:00", false, "05-05 22:00", "05-05 00:00"},
        {1013, "05-05 00:00", "05-09 23:59", false, "05-11 10:00", "05-10 00:00"},
        {1014, "05-04 00:00", "05-07 23:59", false, "05-08 00:00", "05-08 00:00"},
        {1015, "05-06 00:00", "05-10 23:59", false, "05-12 10:00", "05-11 00:00"},
        {1016, "05-04 10:00", "05-10 23:59", false, "05-11 00:01", "05-11 00:00"},
        {1017, "05-06 00:00", "05-08 23:59", false, "06-09 10:00", "06-06 00:00"},
        {1018, "05-01 00:00", "06-04 23:59", false, "06-05 00:05", "06-05 00:00"},
    };
    for (auto& one : cases)
        for (bool aligned : {true, false}) {
            SCOPED_TRACE(one.type);
            m_Entry.heard.clear();
            auto& row = Row({.count_down = 2, .DisplayRefreshType_enum = Refresh(one.type), .autoTime = aligned});
            row.UpdateCountDownStartTime(At(one.start));
            ItIs(one.before);
            EXPECT_EQ(Runs(row), one.openBefore);
            EXPECT_EQ(row.GetCountDownStartTime(), At(one.start));
            ItIs(one.now);
            EXPECT_FALSE(row.IsAvailable()) << "the next round waits for its turn";
            row.TurnRound();
            EXPECT_EQ(row.GetCountDownStartTime(), At(aligned ? one.newStart : one.now));
            // A round that is dated back may be over already: type 1002 is turned on 05-22 12:00
            // but starts on 05-16 00:00, so its two hours are long gone. Without autoTime it
            // starts at now and has to be open.
            EXPECT_TRUE(row.IsAvailable() || At(one.now) >= row.GetCountDownStartTime() + 2 * Hour);
            EXPECT_EQ(m_Entry.heard, "reset");
        }
}

TEST_F(RowTest, AFinishedMarkExpiresByItsType) {
    // The last day on which a mark set on 05-06 still counts. For types that aren't in the map it
    // must outlast even 12-30.
    const std::map<int, const char*> lastDay = {{1001, "05-06"}, {1002, "05-08"}, {1003, "05-31"}, {1005, "05-10"}, {1007, "05-06"},
                                                {1011, "05-07"}, {1012, "05-08"}, {1013, "05-09"}, {1014, "05-07"}};
    for (int type = 1000; type <= 1018; ++type) {
        SCOPED_TRACE(type);
        m_Entry.heard.clear();
        auto& row = Row({.DisplayRefreshType_enum = Refresh(type)});
        ItIs("05-06 00:01");
        row.SetActivityFinished();
        bool expires = lastDay.contains(type);
        ItIs(std::string(expires ? lastDay.at(type) : "12-30") + " 23:59");
        EXPECT_FALSE(Runs(row));
        // Three minutes lead from 23:59 to 00:02, over the midnight at which the mark of a listed
        // type lapses.
        Time::Pass(180);
        EXPECT_EQ(Runs(row), expires);
        EXPECT_EQ(row.IsActivityFinished(), !expires);
        EXPECT_EQ(m_Entry.heard, expires ? "expired" : "");
    }
}

TEST_F(RowTest, Gates) {
    using enum Enum_PopupDataConfig_AvailableChannel;
    // The clock stands on Monday, 2026-05-04, so adt 6,7,1 lets the row in and 7 doesn't, and
    // expireDate 20260504 still includes the day itself. The seven digits of 2026053 close
    // nothing. A level without a fourth part, as 9-2-5, holds nobody back.
    const std::pair<PopupColumns, bool> cases[] = {
        {{}, true},
        {{.availableLevel = "1-2-5-2"}, true},
        {{.availableLevel = "1-2-5-3"}, false},
        {{.availableLevel = "9-2-5"}, true},
        {{.AvailableChannel_enum = OVERSEA}, true},
        {{.AvailableChannel_enum = CN}, false},
        {{.AvailableChannel_enum = WX}, false},
        {{.availableDate = "20260505"}, false},
        {{.availableDate = "20260501", .expireDate = "20260504"}, true},
        {{.expireDate = "20260503"}, false},
        {{.expireDate = "2026053"}, true},
        {{.adt = "6,7,1"}, true},
        {{.adt = "7"}, false},
        {{.resourceName = "Nobody"}, false},
    };
    for (auto& [columns, open] : cases)
        EXPECT_EQ(Row(columns).IsAvailable(), open) << columns.availableLevel << columns.expireDate << columns.adt;

    auto& fortnightly = Row({.weeksControl = 2});
    // Which of the two weeks is the open one isn't fixed here; the answer must last through
    // Sunday, 05-10, and flip as Monday begins.
    bool thisWeek = fortnightly.IsAvailable();
    ItIs("05-10 23:59");
    EXPECT_EQ(fortnightly.IsAvailable(), thisWeek);
    ItIs("05-11 00:00");
    EXPECT_NE(fortnightly.IsAvailable(), thisWeek);

    auto &played = Row({.availableLevel = "1-2-5-2", .enterFightCount = 2}), &later = Row({.availableLevel = "1-2-5-3"});
    UserGameCountManager::Instance().UpdateUserEnterFightCount();
    EXPECT_TRUE(played.IsAvailable(false) && !played.IsAvailable(true));
    UserGameCountManager::Instance().UpdateUserEnterFightCount();
    EXPECT_TRUE(played.IsAvailable(true));
    EXPECT_EQ(UserGameCountManager::Instance().GetUserEnterFightCount(later.availableLevel), 0);
}

TEST_F(RowTest, APurchaseEndsARowUnlessItsEntrySaysNo) {
    struct Shop : PlayerShop {
        ShopDataConfig* GetProductByProductID(std::string_view) override { return reinterpret_cast<ShopDataConfig*>(this); }
        bool IsPurchased(const ShopDataConfig&) override { return true; }
    } shop;
    struct Pass : TestEntry {
        bool Serves(std::string_view name) const override { return name == "TestPass"; }
        bool EndsWhenBought(const PopupDataConfig&) const override { return false; }
    };
    PopupEntry::Add<Pass>();
    Service<PlayerShop>::Set(&shop);
    EXPECT_FALSE(Row({.ref_product_id = "pack"}).IsAvailable());
    EXPECT_TRUE(Row({.resourceName = "TestPass", .ref_product_id = "pass"}).IsAvailable());
    // The shop lives on this test's stack, so the service has to let go of it before the test
    // returns.
    Service<PlayerShop>::Set(nullptr);
}

TEST_F(RowTest, ARowWithoutRefreshWaitsForItsFirstLookAndRunsOnce) {
    auto& row = Row({.count_down = 72});
    ItIs("06-01 12:00");
    // The count-down waits for BeginWhenShown, so the weeks before the first look cost the row
    // none of its 72 hours.
    EXPECT_TRUE(row.IsAvailable());
    row.BeginWhenShown();
    EXPECT_EQ(row.GetLeftCountDownTime(), 72 * Hour);
    ItIs("06-04 12:00");
    EXPECT_FALSE(row.IsAvailable());

    ItIs("05-20 12:00"); // the clock had been ahead
    // The start of 06-01 now lies ahead of the clock. The turn must give the row its 72 hours
    // afresh, and its entry hears nothing of that.
    EXPECT_TRUE(Runs(row));
    EXPECT_EQ(row.GetLeftCountDownTime(), 72 * Hour);
    EXPECT_EQ(m_Entry.heard, "");
}

TEST_F(RowTest, TimeLeftEndsWithTheDatesOrTheRunOfWeekdays) {
    auto &dated = Row({.availableDate = "20260501", .expireDate = "20260507"}), &weekend = Row({.count_down = 500, .adt = "6,7"});
    ItIs("05-04 00:00");
    EXPECT_TRUE(Runs(dated));
    // 05-01 through 05-07, both included, are seven days or 168 hours; from 05-04 00:00 to the end
    // of 05-07 there are 96.
    EXPECT_EQ(dated.CountDown(), 168);
    EXPECT_EQ(dated.GetLeftCountDownTime(), 96 * Hour);
    // The run of weekdays ends with Sunday, at 05-11 00:00. That cuts the 500 hours to 168 on
    // Monday, and to 14 + 24 = 38 on Saturday at 10:00.
    EXPECT_EQ(weekend.GetLeftCountDownTime(), 168 * Hour);
    ItIs("05-09 10:00");
    EXPECT_EQ(weekend.GetLeftCountDownTime(), 38 * Hour);
    EXPECT_FALSE(Runs(dated));
    EXPECT_TRUE(dated.IsActivityFinished());
}

TEST_F(RowTest, DaysOfTheMonthComeBackWithAFreshRound) {
    // The row's expireDate follows its window: before 05-10 it is still that of March, and in
    // June, which isn't among the months, still that of May.
    auto& row = Row({}, PopupWindow{.months = "1,3,5,7", .first = 10, .last = 24});
    const std::tuple<const char*, bool, const char*> days[] = {{"05-09 23:59", false, "20260324"},
                                                               {"05-10 00:00", true, "20260524"},
                                                               {"05-24 23:59", true, "20260524"},
                                                               {"06-12 10:00", false, "20260524"},
                                                               {"07-23 00:00", true, "20260724"}};
    for (auto [time, runs, last] : days) {
        ItIs(time);
        EXPECT_EQ(Runs(row), runs) << time;
        EXPECT_EQ(row.expireDate, last) << time;
    }
    // From 07-23 00:00 to the end of 07-24. The two resets belong to the windows of May and July.
    EXPECT_EQ(row.GetLeftCountDownTime(), 48 * Hour);
    EXPECT_EQ(m_Entry.heard, "reset reset");
}

TEST_F(RowTest, AnEntryHoldsItsRestartBack) {
    struct Owing : TestEntry {
        Round answer = Round::StaysClosed;
        // Asks the row in the middle of its own turn, which mustn't upset that turn, and then
        // gives the answer under test.
        Round BeforeRestart(PopupDataConfig& row) override { return row.IsAvailable(), answer; }
        void AfterRestart(PopupDataConfig& row) override { Hear(row.IsAvailable() ? "reset" : "closed"); }
        void Forget() override { Hear("forget"); }
    };
    auto& entry = PopupEntry::Add<Owing>();
    auto& row = Row({.count_down = 24, .DisplayRefreshType_enum = Refresh(1001)});
    EXPECT_FALSE(Runs(row));
    entry.answer = PopupEntry::Round::StaysOpen;
    EXPECT_TRUE(Runs(row));
    // StaysOpen shows the row without a new round: no start is written, and AfterRestart isn't
    // called.
    EXPECT_EQ(row.GetCountDownStartTime(), 0);
    entry.answer = PopupEntry::Round::Restarts;
    EXPECT_TRUE(Runs(row));
    Save().Clear();
    EXPECT_EQ(entry.heard, "reset forget");
}

TEST_F(RowTest, ABadRowOrAFailingEntryStopsNoOther) {
    struct Failing : TestEntry {
        bool Serves(std::string_view name) const override { return name == "TestFails"; }
        bool IsListed(const PopupDataConfig&) const override { throw std::runtime_error("out of flour"); }
    };
    PopupEntry::Add<Failing>();
    for (PopupColumns columns : {PopupColumns{.adt = "1,x"}, {.availableLevel = "1-two-3-1"}, {.resourceName = "TestFails"}, {}})
        Row(columns);
    int errors = 0, listener = Log::Listen([&](Log::Level level, std::string_view) { errors += level == Log::Level::Error; });
    for (auto* part : {"are no weekdays", "is no level", "out of flour"}) ExpectError(part);
    for (int i = 0; i < 2; ++i) EXPECT_EQ(Names(Popups().GetFightAvailablePopConfig()), "Test4");
    Log::Unlisten(listener);
    // Two passes make 4: one error for each of the two unreadable rows, and two from the entry,
    // whose exception comes again in the second pass.
    EXPECT_EQ(errors, 4); // a row's fault is told once
}

TEST_F(RowTest, AStartBefore1970IsNone) {
    auto& row = Row({.count_down = 24, .DisplayRefreshType_enum = Enum_PopupDataConfig_DisplayRefreshType::每周一0点刷新});
    // The lowest stamp there is, from which nothing can be subtracted without overflow. It has to
    // read back as 0, which means that no round has begun.
    row.UpdateCountDownStartTime(std::numeric_limits<Stamps::Stamp>::min());
    EXPECT_EQ(row.GetCountDownStartTime(), 0);
    row.TurnRound();
    EXPECT_TRUE(row.IsAvailable());
}

TEST_F(RowTest, ADisplayOfYesterdayDoesntCountToday) {
    auto& row = Row({.displayCountPerDay = 2});
    row.UpdateDailyDisplayTimestamp();
    ItIs("05-05 10:00");
    // One display yesterday and one today would fill the limit of 2 if they were added up;
    // yesterday's must not count, so one is left.
    row.UpdateDailyDisplayTimestamp();
    EXPECT_TRUE(row.IsDailyDisplayCountAvailable());
    row.UpdateDailyDisplayTimestamp();
    EXPECT_FALSE(row.IsDailyDisplayCountAvailable());
}

} // namespace

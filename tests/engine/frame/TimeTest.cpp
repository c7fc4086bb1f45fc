#include "engine/core/Random.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Task.h"
#include "engine/frame/Time.h"

#include <gtest/gtest.h>

namespace {

TEST(TimeTest, DatesReadBackAsWritten) {
    const struct {
        const char *pattern, *text;
    } cases[] = {{"yyyyMMdd", "20240229"},
                 {"yyyyMMddHHmmss", "20261231235959"},
                 {"yyyyMMdd_HHmmss", "20260101_000000"},
                 {"yyyy-MM-dd HH:mm:ss", "2026-07-04 09:05:03"}};
    for (auto& one : cases) {
        auto time = DateTime::Parse(one.text, one.pattern);
        ASSERT_TRUE(time) << one.text;
        EXPECT_EQ(time->Text(one.pattern), one.text);
    }
    for (const char* broken :
         {"2023-02-29 00:00:00", "2023-13-01 00:00:00", "2023-01-01 24:00:00", "2023-01-01", "2023-01-0x 00:00:00", ""})
        EXPECT_FALSE(DateTime::Parse(broken, "yyyy-MM-dd HH:mm:ss")) << broken;
    EXPECT_EQ(DateTime(1, 1, 1).ticks, 0);
    EXPECT_EQ(DateTime(2026, 12, 26).ticks, 639'338'400'000'000'000);
    EXPECT_EQ(DateTime(2026, 1, 31).AddMonths(1), DateTime(2026, 2, 28));
    EXPECT_EQ(DateTime(2026, 12, 26).DayOfWeek(), 6);
}

TEST(TimeTest, WeeksStartOnMondayAndTheFirstHoldsNewYear) {
    const struct {
        DateTime day;
        int week;
    } cases[] = {{{2026, 1, 1}, 1}, {{2026, 1, 4}, 1}, {{2026, 1, 5}, 2}, {{2024, 12, 30}, 53}, {{2023, 1, 1}, 1}, {{2023, 1, 2}, 2}};
    for (auto& one : cases) EXPECT_EQ(one.day.WeekOfYear(), one.week) << one.day.Text();
}

TEST(TimeTest, LocalTimeFollowsItsZone) {
    Time::SetZone("Europe/Berlin");
    DateTime summer(2026, 10, 24, 22, 0, 0, DateTime::Zone::Utc), winter(2026, 10, 25, 22, 0, 0, DateTime::Zone::Utc);
    EXPECT_EQ(summer.ToLocal().Text(), "2026-10-25 00:00:00");
    EXPECT_EQ(winter.ToLocal().Text(), "2026-10-25 23:00:00");
    EXPECT_EQ(summer.ToLocal().ToUtc(), summer);
    EXPECT_EQ(winter.ToLocal().ToUtc(), winter);
}

TEST(TimeTest, AllWaitsFollowTheSteppedClock) {
    Time::SetClock(DateTime(2026, 5, 4, 10, 0, 0));
    std::string heard;
    auto tell = [&](Wait wait, const char* what) -> Task<> {
        co_await wait;
        heard += what;
    };
    tell(Milliseconds(0), "now ").Forget();
    tell(Seconds(0.5f), "half ").Forget();
    tell(Milliseconds(400), "400 ").Forget();
    tell(NextFrame(), "next ").Forget();
    tell(EndOfFrame(), "end ").Forget();
    tell(Until([] { return Time::Now() > 0.7; }), "until ").Forget();
    EXPECT_EQ(heard, "now ");
    Frame::For(1);
    EXPECT_EQ(heard, "now next end 400 half until ");
    EXPECT_EQ(Time::Clock().Text(), "2026-05-04 10:00:01");
    Time::Pass(3600);
    EXPECT_EQ(Time::Clock().Text(), "2026-05-04 11:00:01");
    EXPECT_NEAR(Time::Now(), 1, 0.02); // the game itself stood still
}

TEST(TimeTest, TheShortestWaitsEndInALaterFrame) {
    for (int phase = 0; phase < int(Frame::Phase::Count); ++phase) {
        std::vector<std::int64_t> waited;
        auto wait = [&](Wait what) -> Task<> {
            std::int64_t asked = Frame::Number();
            co_await what;
            waited.push_back(Frame::Number() - asked);
        };
        Subscription step = Frame::On(Frame::Phase(phase), [&] {
            wait(NextFrame()).Forget(), wait(Seconds(0)).Forget(), wait(Milliseconds(1)).Forget();
            Time::Pass(0.002); // a live clock goes on within a frame
        });
        Frame::Step();
        step.End();
        Frame::Step();
        EXPECT_EQ(waited, (std::vector<std::int64_t>{1, 1, 1})) << "phase " << phase;
    }
}

TEST(TimeTest, WorkersAnswerInTheNextFrame) {
    int got = 0;
    auto ask = [&]() -> Task<> { got = co_await InBackground([] { return 42; }); };
    ask().Forget();
    EXPECT_EQ(got, 0);
    Frame::Step();
    EXPECT_EQ(got, 42);
}

TEST(TimeTest, OneSeedOneStory) {
    Random a(7), b(7), c(8);
    std::vector<int> first, second, third;
    for (int i = 0; i < 20; ++i) first.push_back(a.Range(0, 1000)), second.push_back(b.Range(0, 1000)), third.push_back(c.Range(0, 1000));
    EXPECT_EQ(first, second);
    EXPECT_NE(first, third);
    EXPECT_EQ(a.Range(5, 5), 5);
    EXPECT_EQ(a.Range(-3, -2), -3);
}

} // namespace

/*
 * Checks when the game's clock follows the server and when the phone, and what is built on it:
 * being settled, day changes, countdowns and dates. LocalPhone plays both sides: TurnClock shifts
 * the phone's own clock, and the "time" script decides what the server answers from then on. Time
 * passes through frames or through Away, a stay outside the game after which the server may be
 * asked again. Scripts are therefore set before the step that leads to a request.
 */
#include "engine/scene/Node.h"
#include "ExpectError.h"
#include "Game.h"
#include "platform/clock/YmTimeSystem.h"
#include "platform/phone/SDKMessageHandler.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "ui/words/YmLanguageManager.h"

namespace {
using Clock = Game;

std::string Now() { return YmTimeSystem::GetCurrentDateTime().Text("HH:mm:ss"); }

TEST_F(Clock, CountsByTheServerWhileItAnswers) {
    struct Case {
        const char* what;
        TimeSpan turned;    // the phone's clock, before the answer
        const char* answer; // of the server, from then on
        double away;
        const char* now; // a frame after it all
        bool valid;
    };
    // With "ok" the server gives the time of SetClock, whatever the phone was turned to, so an
    // hour ahead still reads 10:00. Silence leaves the phone's 11:00 standing, marked as not
    // valid. February 30 and an answer with missing digits are turned down the same way, while a
    // readable date wins over the phone.
    const Case cases[] = {
        {"a phone that is right", {}, "ok", 0, "10:00:00", true},
        {"a phone that is an hour ahead", TimeSpan::Hours(1), "ok", 0, "10:00:00", true},
        {"a server that says so plainly", {}, "20260504120000", 0, "12:00:00", true},
        {"a server that says so nicely", {}, "2026-05-04 12:00:00", 0, "12:00:00", true},
        {"a silent server", TimeSpan::Hours(1), "never", 0, "11:00:00", false},
        {"a day that doesn't exist", {}, "20260230120000", 0, "10:00:00", false},
        {"too few digits", {}, "2026-5-4 12:00:00", 0, "10:00:00", false},
        {"a short break", {}, "ok", 60, "10:01:00", true},
        {"a long break", {}, "ok", 7200, "12:00:00", true},
    };
    ExpectError("HandleTimeResult");
    for (auto& c : cases) {
        SCOPED_TRACE(c.what);
        Time::SetClock(DateTime(2026, 5, 4, 10));
        auto& phone = LocalPhone::Instance();
        phone.TurnClock(c.turned);
        phone.Script("time", c.answer);
        YmBaseSDKManager::Instance().SetEnableNetWorkTime(true);
        // Gives the answer time to arrive under this case's script before the break begins.
        Frame::Steps(3);
        Away(c.away);
        // Compares hours and minutes only, since the frames run so far may have moved the seconds.
        EXPECT_EQ(Now().substr(0, 5), std::string(c.now).substr(0, 5));
        EXPECT_EQ(YmTimeSystem::IsNetworkTimeValid(), c.valid);
        // The phone is one instance for all cases, so its clock is turned back for the next.
        phone.TurnClock(-c.turned);
    }
}

TEST_F(Clock, ATurnedPhoneDoesNotMoveIt) {
    Frame::Steps(3);
    LocalPhone::Instance().TurnClock(TimeSpan::Hours(-1));
    // The server had answered before the phone was turned, and the time counts on from that
    // answer.
    EXPECT_EQ(Now().substr(0, 5), "10:00");

    // The server falls silent while the player is away: the phone's clock counts. Half a minute after it is back, the time is right.
    LocalPhone::Instance().Script("time", "never");
    Away(120);
    // The phone stood at 09:00 after the turn, and two minutes away make it 09:02.
    EXPECT_EQ(Now().substr(0, 5), "09:02");
    LocalPhone::Instance().Script("time", "ok");
    int told = 0;
    YmBaseSDKManager::Instance().OnNetworkTimeValid = [&] { ++told; };
    // Just over the half minute after which the server is asked again. The two minutes away are
    // kept: 10:00 becomes 10:02.
    Frame::For(32);
    EXPECT_EQ(Now().substr(0, 5), "10:02");
    EXPECT_EQ(told, 1);
}

TEST_F(Clock, IsSettledByTheServerOrItsSilence) {
    auto& phone = LocalPhone::Instance();
    int settled = 0;
    auto told = YmTimeSystem::Instance().OnSettled().Add([&] { ++settled; });
    // The answer takes three seconds, so the clock is still open after two and settled after four.
    phone.Script("time", "ok after 3");
    EXPECT_FALSE(YmTimeSystem::IsSettled());
    Frame::For(2);
    EXPECT_FALSE(YmTimeSystem::IsSettled());
    Frame::For(2);
    EXPECT_TRUE(YmTimeSystem::IsSettled());
    EXPECT_EQ(settled, 1);

    phone.Script("time", "never");
    // Less than a minute away doesn't unsettle the clock; two minutes do.
    Away(50);
    EXPECT_TRUE(YmTimeSystem::IsSettled()) << "a short break";
    Away(120);
    // At 28 seconds the server is still waited for, at 31 its silence has settled the matter.
    Frame::For(28);
    EXPECT_FALSE(YmTimeSystem::IsSettled());
    Frame::For(3);
    EXPECT_TRUE(YmTimeSystem::IsSettled()) << "who has no network plays on";
    EXPECT_EQ(settled, 2);
    phone.Script("time", "ok");
    Frame::For(32);
    // Counts the server's first answer, then its silence, then the late answer. Listeners must
    // therefore expect to be told more than once.
    EXPECT_EQ(settled, 3) << "the server's time has come after all";
}

TEST_F(Clock, OnceADay) {
    // Distances in whole days from now: a stamp from yesterday doesn't count, one a day ahead
    // still does, and one two days ahead no longer.
    const std::pair<int, bool> days[] = {{-30, false}, {-1, false}, {0, true}, {1, true}, {2, false}, {30, false}};
    for (auto [day, today] : days) EXPECT_EQ(YmTimeSystem::WasToday(YmTimeSystem::GetTimeStamp() + day * 86400), today) << day;
    EXPECT_EQ(YmTimeSystem::DaysSince(YmTimeSystem::GetTimeStamp() - 3 * 86400), 3);
}

TEST_F(Clock, CountDowns) {
    auto& clock = YmTimeSystem::Instance();
    std::string log;
    // Writes the name with the seconds left for each step, and with an exclamation mark on
    // completion, so the log shows the order as well.
    auto open = [&](char name, int seconds, Object* owner = nullptr) {
        return clock.OpenCountdown(
            seconds, [&log, name] { log += fmt::format("{}! ", name); },
            [&log, name](auto left) { log += fmt::format("{}{} ", name, left); }, owner);
    };
    // Empties the log as it reads it, so each check sees only what came since the last one.
    auto heard = [&] { return std::exchange(log, ""); };

    open('a', 0);
    // The first step comes inside the opening call, even with nothing left; completion waits for
    // the next frame.
    EXPECT_EQ(heard(), "a0 ");
    Frame::Step();
    EXPECT_EQ(heard(), "a! ") << "nothing left to count";

    int b = open('b', 2), c = open('c', 30);
    Ref<Node> node = Node::New("page");
    open('d', 9, node.Raw());
    Frame::For(1);
    EXPECT_EQ(heard(), "b2 c30 d9 b1 c29 d8 ");
    clock.PauseCountdown(b);
    node->Destroy();
    Frame::For(1);
    EXPECT_EQ(heard(), "c28 ") << "one is paused, one went with its page";
    clock.ResumeCountdown(b);
    Frame::For(1);
    // It was paused with one second left, so a single second after resuming brings its last step
    // and its completion, while c has gone on from 28 to 27.
    EXPECT_EQ(heard(), "b0 b! c27 ");
    Away(100);
    EXPECT_EQ(heard(), "c0 c! ") << "all the seconds of a pause come at once";
    clock.CloseCountdown(c);

    // One that is closed in its own last step doesn't complete. An error in a step stops nobody.
    ExpectError("too late");
    int e = 0;
    // The first step runs before this call has returned the number, so e must have a value
    // beforehand. By the step with 0 left it holds the right one.
    e = clock.OpenCountdown(
        1, [&] { log += "e! "; },
        [&](auto left) {
            if (left == 0) clock.CloseCountdown(e);
        });
    clock.OpenCountdown(
        1, [&] { log += "f! "; },
        [](auto left) {
            if (left == 0) throw std::runtime_error("too late");
        });
    Frame::For(1.1f);
    // Only f completes: e closed itself in its last step, and f's error there didn't keep it from
    // finishing.
    EXPECT_EQ(heard(), "f! ");
    EXPECT_EQ(clock.CountdownCount(), 0);
}

TEST_F(Clock, Dates) {
    EXPECT_EQ(YmTimeSystem::Instance().TimeSpanFormat(-70), "00:00");
    Time::SetClock(DateTime(2026, 5, 10, 15, 30)); // a Sunday
    // With a silent server the dates come from the clock set above.
    LocalPhone::Instance().Script("time", "never");
    auto date = [](const std::string& stamp) { return DateTime::FromUnix(std::stod(stamp)).Text("MM-dd HH:mm"); };
    EXPECT_EQ(date(YmTimeSystem::GetTodayTimeStampString()), "05-10 00:00");
    EXPECT_EQ(date(std::to_string(YmTimeSystem::GetTomorrowTimeStamp())), "05-11 00:00");
    // Without a week it is the next Saturday, May 16. With the current week it is the one just
    // past, May 9, because this Sunday still belongs to the week that began on May 4.
    EXPECT_EQ(date(YmTimeSystem::GetWeekendTimeStamp()), "05-16 00:00");
    int week = YmTimeSystem::GetWeekOfYear();
    EXPECT_EQ(date(YmTimeSystem::GetWeekendTimeStamp(week)), "05-09 00:00");
    EXPECT_EQ(date(YmTimeSystem::GetWeekdaysTimeStamp(week + 1)), "05-11 00:00");
    EXPECT_TRUE(YmTimeSystem::DayIsWeekend() && YmTimeSystem::DayOfWeekRange(7, 7) && !YmTimeSystem::DayOfWeekRange(1, 6));
    // The words must be loaded first, as spans of a day and more contain letters.
    Await(YmLanguageManager::Instance().Init());
    // Both sides of each change of form: hours appear at 3600 seconds, days at 86400. From there
    // minutes are dropped, so 90000, a day and an hour, is "1d 1h".
    const std::pair<int, const char*> spans[] = {{59, "00:59"},       {3599, "59:59"},  {3600, "01:00:00"},
                                                 {86399, "23:59:59"}, {86400, "1d 0h"}, {90000, "1d 1h"}};
    for (auto& [seconds, text] : spans) EXPECT_EQ(YmTimeSystem::TimeSpanFormat(seconds), text);
}
} // namespace

#include "Game.h"
#include "platform/clock/YmTimeSystem.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "userdata/player/MainSave.h"
#include "userdata/saves/SavedStamp.h"

namespace {

constexpr std::int64_t Minute = 60, Hour = 3600, Day = 24 * Hour;
const SavedStamp Seconds("A_MOMENT"), Text("A_TEXT", "yyyyMMdd_HHmmss");

class Stamp : public Game {
protected:
    static LocalPhone& Phone() { return LocalPhone::Instance(); }
    static void Starts(const char* server) { // the game, with a server that answers so
        Phone().Script("time", server);
        YmBaseSDKManager::Instance().SetEnableNetWorkTime(true);
        Frame::Steps(3);
    }
};

TEST_F(Stamp, KeepsItsAge) {
    struct Case {
        const char* what;
        DateTime utc; // when it is set
        const char *here, *there;
        const char *server = "ok", *later = "ok";
        std::int64_t wrong = 0, turned = 0; // the phone's clock, in seconds: all the time, and from the second start on
    };
    const DateTime spring(2026, 5, 4, 10);
    const Case cases[] = {
        {"at home", spring, "UTC", "UTC"},
        {"a flight west", spring, "Asia/Tokyo", "America/Los_Angeles"},
        {"a flight east", spring, "America/Los_Angeles", "Asia/Tokyo"},
        {"summer time begins", {2026, 3, 29, 0, 30}, "Europe/Berlin", "Europe/Berlin"},
        {"summer time ends", {2026, 10, 25, 0, 40}, "Europe/Berlin", "Europe/Berlin"},
        {"summer time ends in the week between a phone and the server",
         {2026, 10, 20, 10},
         "Europe/Berlin",
         "Europe/Berlin",
         "ok",
         "ok",
         7 * Day},
        {"a fast phone", spring, "UTC", "UTC", "ok", "ok", 7 * Day},
        {"a slow phone", spring, "UTC", "UTC", "ok", "ok", -7 * Day},
        {"a fast phone, and the server comes later", spring, "UTC", "UTC", "never", "ok", 7 * Day},
        {"a slow phone, and the server falls silent", spring, "UTC", "UTC", "ok", "never", -7 * Day},
        {"a phone that somebody has put right", spring, "UTC", "UTC", "ok", "ok", 7 * Day, -7 * Day},
        {"without a network, a flight west", spring, "Asia/Tokyo", "Europe/Berlin", "never", "never"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Time::SetZone(c.here);
        Time::SetClock(c.utc);
        Phone().TurnClock(TimeSpan::Seconds(double(c.wrong)));
        Starts(c.server);
        Seconds.Set();
        Text.Set(30 * Minute);
        const std::int64_t local = YmTimeSystem::GetTimeStamp();
        EXPECT_EQ(MainSave().ReadLong("A_MOMENT"), local) << "as every version reads it";
        EXPECT_EQ(Text.Local().Text("yyyyMMdd_HHmmss"), MainSave().ReadString("A_TEXT"));

        Away(2 * Hour);
        Time::SetZone(c.there);
        Phone().TurnClock(TimeSpan::Seconds(double(c.turned)));
        Starts(c.later);
        EXPECT_NEAR(double(Seconds.Age()), 2 * Hour, 2);
        EXPECT_NEAR(double(Text.Age()), 2 * Hour + 30 * Minute, 2);
        EXPECT_TRUE(Seconds.IsWithin(3 * Hour));
        EXPECT_FALSE(Seconds.IsWithin(Hour));
        Phone().TurnClock(TimeSpan::Seconds(-double(c.wrong + c.turned)));
    }
}

TEST_F(Stamp, OfAnOlderVersionCountsAlone) {
    Starts("ok");
    EXPECT_FALSE(Seconds.IsSet() || Seconds.IsWithin(Day) || Seconds.Age());
    Seconds.Set();
    MainSave().WriteLong("A_MOMENT", YmTimeSystem::GetTimeStamp() - 5 * Hour); // with the companion of another moment
    MainSave().WriteString("A_TEXT", "20260504_080000");
    EXPECT_NEAR(double(Seconds.Age()), 5 * Hour, 1);
    EXPECT_NEAR(double(Text.Age()), 2 * Hour, 1);
    MainSave().WriteString("A_TEXT", "yesterday");
    EXPECT_EQ(Text.Age(), 0);
    Seconds.Clear();
    EXPECT_FALSE(Seconds.IsSet() || MainSave().HasKey("utc.A_MOMENT"));
}

TEST_F(Stamp, ThatLiesAheadBecomesNowOnceTheClockIsSettled) {
    Starts("ok");
    Seconds.Set(-30 * Day);
    EXPECT_EQ(Seconds.Age(), 0);
    EXPECT_FALSE(Seconds.IsWithin(Hour)) << "nobody waits a month";
    Starts("ok after 3");
    Seconds.Mend();
    EXPECT_EQ(Seconds.Local().Text("yyyy-MM"), "2026-06") << "the clock may still be wrong";
    Frame::For(4);
    Seconds.Mend();
    Away(Hour);
    EXPECT_NEAR(double(Seconds.Age()), Hour, 2);
}

} // namespace

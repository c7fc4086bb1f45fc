/*
 * Runs scheduling passes at chosen local times and reads from LocalPhone which reminders are
 * pending and when they ring. The constructor first lets the start of the game go by, so that its
 * work doesn't mix with a test's own pass. The clock and the phone's scripts must be set before
 * Schedule, which gives the pass three frames to finish.
 */
#include "platform/notifications/YmLocalNotificationManager.h"

#include "ExpectError.h"
#include "Game.h"
#include "userdata/start/BootMoment.h"

class Reminders : public Game {
protected:
    Reminders() {
        BootMoment::PassAll().Forget();
        Frame::Steps(30);
    }
    static void Schedule(bool debug = false) {
        YmLocalNotificationManager::Instance().ScheduleNotifications(debug).Forget();
        Frame::Steps(3);
    }
    // Moves the UTC clock by the distance between the wanted and the present local time, so the
    // time zone needn't be known.
    static void ItIs(DateTime local) { Time::SetClock(Time::ClockUtc() + (local - Time::Clock())); }
    static std::string RingsAt(std::string_view id) {
        for (auto& reminder : LocalPhone::Instance().Notifications())
            if (reminder.id == id) return DateTime::Parse(reminder.time, "yyyy-MM-dd HH:mm:ss")->AddSeconds(1).Text("MM-dd HH:mm");
        return "never";
    }
};

TEST_F(Reminders, ComeByWeekdayAndHour) {
    const struct {
        int day, hour; // of May 2026; the 4th is a Monday
        const char *id, *rings;
    } cases[] = {
        {4, 10, "Pomelune_1_0", "never"},       {4, 10, "Pomelune_1_1", "05-05 18:00"}, {4, 23, "Pomelune_1_6", "05-10 18:00"},
        {4, 10, "Pomelune_1_7", "never"},       {8, 16, "Pomelune_2", "05-08 17:00"},   {8, 18, "Pomelune_2", "never"},
        {9, 10, "Pomelune_2", "05-15 17:00"},   {4, 10, "Pomelune_3", "05-10 11:00"},   {10, 9, "Pomelune_3", "05-10 11:00"},
        {4, 10, "Pomelune_4_0", "05-07 12:00"}, {4, 10, "Pomelune_4_9", "07-09 12:00"},
    };
    // The last number of the fourth kind counts weeks: nine after May 7 is July 9.
    for (auto& c : cases) {
        ItIs(DateTime(2026, 5, c.day, c.hour));
        Schedule();
        EXPECT_EQ(RingsAt(c.id), c.rings) << c.id << " on the " << c.day << "th at " << c.hour;
    }
    ItIs(DateTime(2026, 5, 4, 10));
    Schedule(true);
    // A debug pass brings it two minutes from now instead of tomorrow at 18:00.
    EXPECT_EQ(RingsAt("Pomelune_1_1"), "05-04 10:02");
}

TEST_F(Reminders, RestAfterALaunchAndStayWhenAPassFails) {
    auto& phone = LocalPhone::Instance();
    auto launch = std::int64_t((DateTime(2026, 5, 5, 8) - DateTime(1970, 1, 1)).TotalSeconds());
    phone.Script("getTimeToLaunchViaNotification", std::to_string(launch));
    Schedule();
    EXPECT_EQ(RingsAt("Pomelune_1_1"), "never"); // ten hours after it
    EXPECT_EQ(RingsAt("Pomelune_1_2"), "05-06 18:00");

    size_t pending = phone.Notifications().size();
    ExpectError("is no number");
    phone.Script("getTimeToLaunchViaNotification", "soon");
    Schedule();
    // A readable launch time again, so the second pass can fail only at the notifications.
    phone.Script("getTimeToLaunchViaNotification", "0");
    phone.Script("notifications", "fail");
    Schedule();
    EXPECT_EQ(phone.Notifications().size(), pending);
}

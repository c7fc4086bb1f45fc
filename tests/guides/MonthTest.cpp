// The game as a whole, played for days by the bot. A dead end, an error in the log and books that don't balance throw.
#include "guides/dev/player/Month.h"

#include "economy/booking/Booking.h"
#include "guides/overlay/Ym_Guide.h"
#include "userdata/player/GUserData.h"
#include "userdata/saves/YmSaveManager.h"

#include <gtest/gtest.h>

namespace {

class MonthTest : public testing::Test {
protected:
    MonthTest() { YmSaveManager::StartGameServices(); }
    ~MonthTest() override { Ym_Guide::Enable = m_Lessons; }

private:
    bool m_Lessons = Ym_Guide::Enable;
};

TEST_F(MonthTest, ANewPlayerGetsOnAndComesBackToTheSameSave) {
    const Month::Plan plan{.manner = {.levels = 3}, .seed = 7};
    EXPECT_EQ(Month(plan).PlayDay().level, "1-1-7");

    Month again(plan);
    const Diary::Day& day = again.PlayDay();
    EXPECT_EQ(day.date.Text("yyyy-MM-dd"), "2026-05-05");
    EXPECT_EQ(day.levels, 6);
    EXPECT_EQ(again.GetBooks().Bookings("daily gift"), 1);
}

TEST_F(MonthTest, TheBooksFindADiamondThatNobodyBooked) {
    Month month({.manner = {.levels = 1}});
    month.m_AfterFrame = [given = false]() mutable {
        if (!std::exchange(given, true)) GUserData::Instance().AddConfigValueIntP1(GUserData::Key::S_钻石, 1);
    };
    try {
        month.PlayDay();
        ADD_FAILURE() << "they balanced";
    } catch (const std::exception& error) {
        EXPECT_NE(std::string(error.what()).find("50 of diamonds, the save holds 51"), std::string::npos) << error.what();
    }
}

} // namespace

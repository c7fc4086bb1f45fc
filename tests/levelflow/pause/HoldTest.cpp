/*
 * Lets two claims on one level collide: two mishaps at once, a pause against an offer, or an app
 * that goes to the background against loading. The fixture opens a quiet level without waiting
 * customers, and each test then adds exactly the guest, food or loss of focus it needs. This way
 * the moment of the collision is chosen by the test and not by the level's own course.
 */
#include "config/kitchen/Ym_FightDataLoader.h"
#include "level/rules/Ym_Customer.h"
#include "levelflow/LevelPopups.h"

// Two things that hold a level, or want to, in the same moment.

namespace {

constexpr std::string_view pauseButton = "ani/btn_pause", pausePage = "Bg/btn_quit", goOn = "Bg/btn_play", offer = "Bg/buttons";

class HoldTest : public LevelPopups {
protected:
    // Nobody comes, and the day doesn't end. Neither may anybody get angry, nor anything burn.
    void OpenQuiet() {
        // A copy kept in the fixture, because the start only gets a pointer to it and the level
        // may read it as long as it runs.
        m_Row = *Await(Ym_FightDataLoader::Instance().LoadKitchenData(1, 1))->GetLevelConfigByLevelStar(7, 1);
        m_Row.id = 0;
        m_Row.m_enum = Enum_CF2_1_m::顾客模式;
        m_Row.lc_enum_Real = Enum_CF2_1_lc::生气_烤糊;
        LevelStart start = LevelOnMap(OnMap(1, 7));
        start.lvConfig = &m_Row;
        Open(start);
        // Only possible after opening, when the level has filled its queue.
        Level().Queue.m_CustomerListWaitingFight.clear();
    }
    Ym_FightDataManager& Level() { return *controller.FightData(); }
    Ym_Customer& Guest() {
        // The day's count rises along with the guest; at zero the level would count as over.
        ++Level().m_CurrentModeValueInt;
        Level().OnInitCustomerBeforeStartFight(1, 60, {4050});
        return *Level().CustomerListInFight.back();
    }

private:
    CF2_1 m_Row;
};

TEST_F(HoldTest, WhatGoesWrongAtOnceIsOneOffer) {
    OpenQuiet();
    Level().OnInitFoodBeforeStartFight(3020, 4030);
    Frame::For(1);
    controller.OnTriggerCondition_生气(Guest());
    // Both mishaps come within one frame. Paying 50 once must settle them together, so no second
    // offer follows and no diamonds are left.
    controller.OnTriggerCondition_烤糊(*Level().FindFood(4030));
    ASSERT_TRUE(Comes("btn_cost"));
    Press("btn_cost");
    Frame::For(3);
    EXPECT_FALSE(Seen(offer));
    EXPECT_EQ(Diamonds(), 0);
    EXPECT_EQ(controller.FightState(), State::Start);
}

TEST_F(HoldTest, ThePauseRestsOnceAnOfferIsDue) {
    for (bool dayOver : {false, true}) {
        SCOPED_TRACE(dayOver ? "nobody is left" : "a guest gives up");
        OpenQuiet();
        Frame::For(4);
        if (dayOver) Level().m_CurrentModeValueInt = 0;
        else Guest().m_Patience = 0;
        // A few frames let the level notice that an offer is due before the pause is asked for, by
        // button and by back key.
        Frame::Steps(3);
        Press(pauseButton);
        controller.OnPause(); // the back key
        EXPECT_TRUE(Comes(offer));
        EXPECT_FALSE(Seen(pausePage));
        Frame::For(2);
        EXPECT_FALSE(Seen(pausePage));
        // Closing the offer this way counts as refusing it, so the level is lost.
        YmUIDialogManager::OnCloseAllDialog();
        EXPECT_TRUE(Comes("btn_retry"));
    }
}

TEST_F(HoldTest, NothingGoesWrongBehindAPauseThatCloses) {
    OpenQuiet();
    Ym_Customer& guest = Guest();
    Frame::For(1);
    Press(pauseButton);
    ASSERT_TRUE(Comes(goOn));
    // So little patience runs out just after play resumes, while the pause page is still closing.
    guest.m_Patience = 0.04f;
    Press(goOn);
    EXPECT_TRUE(Comes(offer));
    YmUIDialogManager::OnCloseAllDialog();
    EXPECT_TRUE(Comes("btn_retry"));
}

TEST_F(HoldTest, WhoIsStillAwayAfterThreeSecondsFindsAPause) {
    // Focus is lost either before the level loads or after it opened, and comes back after one
    // second or not at all. After two seconds there is no pause yet; after four there is one only
    // for a player who is still away.
    for (auto [loading, back] : {std::pair(false, true), {false, false}, {true, true}, {true, false}}) {
        SCOPED_TRACE(loading ? "since it loaded" : "since it began");
        Lifecycle::Focus(!loading);
        OpenQuiet();
        if (!loading) Lifecycle::Focus(false);
        Frame::For(1);
        if (back) Lifecycle::Focus(true);
        Frame::For(1);
        EXPECT_FALSE(Seen(pausePage));
        Frame::For(2);
        EXPECT_EQ(bool(Seen(pausePage)), !back);
    }
}

} // namespace

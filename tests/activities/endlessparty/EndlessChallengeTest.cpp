/*
 * Checks the endless challenge, an event that is open while the player holds all keys of world 2
 * and takes its levels from a changing kitchen. Progress and the drawn kitchen are reached through
 * two singletons and kept over the tests' steps by the save. A test changes the keys, the clock or
 * the kitchen, turns a popup round or refreshes the popup, and then reads what the managers say.
 */
#include "activities/endlessparty/EndlessChallengeDataManager.h"
#include "activities/endlessparty/Ym_FightManager_EndlessChallenge.h"
#include "activities/frame/EventCompletePopup.h"
#include "activities/scenes/InAScene.h"
#include "economy/services/PlayNext.h"
#include "engine/frame/Time.h"
#include "platform/clock/YmTimeSystem.h"

namespace {

class EndlessChallengeTest : public InAScene {
protected:
    EndlessChallengeDataManager& data = EndlessChallengeDataManager::Instance();
    Ym_FightManager_EndlessChallenge& levels = Ym_FightManager_EndlessChallenge::Instance();
    SceneEvent& event = Runs(LevelType::EndlessChallenge);

    // Both halves belong together: the key count is the condition, and the turned round lets the
    // event react to it before the test reads on.
    static void HasAllKeys(bool all) {
        Store().SetWorldCurrentKeyCount(2, all ? World(2).GetTotalKeyCount() : 0);
        PopupManager::Instance().TurnRounds();
    }
};

TEST_F(EndlessChallengeTest, AnIncompleteWorldWipesItOnceAndThenWritesNothing) {
    const auto untouched = MainSave().ReadAllData().size();
    EXPECT_FALSE(data.IsActAvailable());
    // Merely asking whether the event is on must not leave an entry in a fresh save.
    EXPECT_EQ(MainSave().ReadAllData().size(), untouched);

    HasAllKeys(true);
    ASSERT_TRUE(data.IsActAvailable());
    data.IncreaseCurrentPassLevelCount(7);
    HasAllKeys(false);
    EXPECT_FALSE(data.IsActAvailable());
    EXPECT_EQ(data.GetCurrentPassLevelCount(), 0);
    const BorrowedKitchen drawn = levels.Kitchen();
    // The second round without keys finds nothing left to wipe. A repeated wipe that drew again
    // would show here as another kitchen.
    HasAllKeys(false);
    EXPECT_EQ(levels.Kitchen(), drawn);
}

TEST_F(EndlessChallengeTest, EachDrawBringsAnotherKitchenAndOneThatIsNotListedIsTheFirst) {
    // World 7, kitchen 3 isn't among the event's kitchens, so the saved pair is passed over for
    // the first one.
    MainSave().WriteInt("KEY_ENDLESS_FW", 7), MainSave().WriteInt("KEY_ENDLESS_FK", 3);
    EXPECT_EQ(levels.Kitchen(), (BorrowedKitchen{1, 2}));
    std::set<std::pair<int, int>> seen;
    for (int draw = 0; draw < 40; ++draw) {
        const BorrowedKitchen before = levels.Kitchen();
        levels.ChangeRandomKitchen();
        EXPECT_NE(levels.Kitchen(), before);
        // Records the kitchen before each draw. As no draw may repeat its predecessor, forty of
        // them should visit all three.
        seen.emplace(before.world, before.kitchen);
    }
    EXPECT_EQ(seen.size(), 3u);
}

TEST_F(EndlessChallengeTest, ItsPopupShowsTheGoalOfTheKitchenThatIsOn) {
    HasAllKeys(true);
    Enter(event);
    auto* popup = YmUIDialogManager::GetDialog<SceneLevelPopup>();
    ASSERT_TRUE(popup);
    const CF2_1* before = popup->m_Start.lvConfig;
    levels.ChangeNextKitchen();
    Await(popup->OnUpdateUIGM());
    EXPECT_EQ(popup->m_Start.id.kitchen, 4);
    // The popup keeps a pointer to its level's config, so a new kitchen number with the old
    // pointer would show the wrong goal.
    EXPECT_NE(popup->m_Start.lvConfig, before);
    ASSERT_TRUE(Play());
    EXPECT_TRUE(controller.Current().params.isBlueLevel && controller.Current().params.isFlagLevel);
}

TEST_F(EndlessChallengeTest, AWinAfterMidnightIsTheNewDaysFirst) {
    HasAllKeys(true);
    data.IncreaseCurrentPassLevelCount(19);
    EXPECT_TRUE(data.GetRewardDatas()[0].isAwardAvailable());
    EXPECT_FALSE(data.m_Run.newSegment);
    Time::Pass(24 * 3600);
    PopupManager::Instance().TurnRounds(); // the level has ended
    // Nineteen wins belong to yesterday. Were the day not changed before this one is counted, the
    // result would be 20 and the first reward would stay available.
    data.IncreaseCurrentPassLevelCount(1);
    EXPECT_EQ(data.GetCurrentDailyPassLevelCount(), 1);
    EXPECT_FALSE(data.GetRewardDatas()[0].isAwardAvailable());
    EXPECT_TRUE(data.m_Run.newSegment);
    EXPECT_EQ(event.GetUserLevel(), 1);
}

TEST_F(EndlessChallengeTest, AFlightWestPastMidnightLengthensItsDay) {
    Time::SetZone("Asia/Tokyo");
    Time::Pass(double(YmTimeSystem::GetTomorrowTimeStamp() - YmTimeSystem::GetTimeStamp()) + 60);
    HasAllKeys(true);
    const auto left = data.GetDailyLeftCountDownTime();
    Time::SetZone("Asia/Kolkata");
    PopupManager::Instance().TurnRounds();
    // Tokyo is 3.5 hours ahead of Kolkata. At 00:01 in Tokyo 23:59 hours are left; the clock then
    // falls back to 20:31 of the day before, and the same day's end is 27:29 hours away.
    EXPECT_EQ(data.GetDailyLeftCountDownTime() - left, 3.5 * 3600);
}

TEST_F(EndlessChallengeTest, PlayNextLeadsIntoItUntilANewWorldOpens) {
    HasAllKeys(true);
    EXPECT_EQ(PopupManager::Instance().LeadingToPlay(), event.Row());
    Enter(event);
    Back(1);
    Service<PlayNext>::Get()->GoToNextLevel("a test");
    Frame::For(1);
    ASSERT_TRUE(Play());
    // The keys go while a level is being played, so the event's end is announced after the level
    // is left, and only once.
    HasAllKeys(false);
    controller.OnQuitFight(Ym_FightResultState::Pause);
    Frame::For(8);
    EXPECT_TRUE(IsOpen<EventCompletePopup>());
    Back(5);
    EXPECT_TRUE(GameMapScene::Instance());
    EXPECT_FALSE(IsOpen<EventCompletePopup>());
}

} // namespace

/*
 * Checks what an activity in the popup calendar is asked to do when the player returns to the map,
 * in which order, and how levels that are left get counted. The test's own entry notes its calls
 * as words in one text. The fixture is also the lesson service, so a lesson can take the place of
 * the automatic popup once.
 */
#include "app/scenes/SceneLoader.h"
#include "economy/calendar/Entries.h"
#include "economy/calendar/UserGameCountManager.h"
#include "economy/icons/Competition.h"
#include "economy/icons/FloatItem.h"
#include "level/control/LevelFlow.h"
#include "level/control/Ym_FightManager.h"
#include "ui/ScreenLessons.h"
#include "userdata/map/MapWorld.h"

namespace {

struct Event : TestEntry, Competition {
    std::string IconKey(const PopupDataConfig&) const override { return "Assets/Kitchen/UI_Float/Prefab/items/Sample.prefab"; }
    Task<> Open(PopupDataConfig&, bool automatic) override { co_return Hear(automatic ? "popup" : "tap"); }
    Task<> OnMapReturn(MapMoment moment, PopupDataConfig* row) override {
        Hear(moment == MapMoment::Tips ? "tips" : "settlement");
        // Ties a lesson to the entry's icon. It is the one step for which the fixture's IsDue can
        // say yes.
        FloatItem::Of(*row)->m_GuideStep = 1000;
        co_return;
    }
    YmLocRankState GetCurrentRankState() const override { return {}; }
    Standing GetStanding(const PopupDataConfig&) const override { return {}; }
    int TakeCollectCount(const PopupDataConfig&) override { return Hear("collect"), 0; }
};

struct MapEntriesTest : Entries, ScreenLessons {
    // True until the lesson has been shown once.
    bool m_Due = true;

    bool IsDue(int step) override { return step == 1000 && m_Due; }
    Task<bool> Show(int, std::vector<Ref<Node>>) override {
        m_Due = false;
        co_return true;
    }
};

TEST_F(MapEntriesTest, AnIconsLessonTakesThePlaceOfThePopups) {
    Service<ScreenLessons>::Set(this);
    auto& event = PopupEntry::Add<Event>();
    EXPECT_FALSE(MapEvents::IsRunning(MapEvents::Kind::BlueLevel));
    Row({.PopupType_enum = Enum_PopupDataConfig_PopupType::BlueLevelActivity,
         .priority = 1,
         .needAutoPopup = true,
         .FloatPosition_enum = FloatPosition::Top});
    EXPECT_TRUE(MapEvents::IsRunning(MapEvents::Kind::BlueLevel) && !MapEvents::IsRunning(MapEvents::Kind::FlagLevel));
    Bar();
    // Two returns to the map. In the first the lesson is due and ends in a tap on the icon; Show
    // has then cleared m_Due, so the second ends in the popup.
    for (std::string last : {"tap", "popup"}) {
        event.heard.clear();
        SceneLoader::Instance().ReloadMainScene().Forget();
        Frame::For(5);
        EXPECT_EQ(event.heard, "collect tips settlement " + last);
    }
}

TEST_F(MapEntriesTest, EachLevelThatIsLeftCounts) {
    PopupEntry::Add<TestEntry>();
    Row({.availableLevel = "1-1-1-0"});
    using enum Ym_FightResultState;
    // A pause counts as an entry but as neither success nor failure, so four results give 4, 1 and
    // 2.
    for (auto result : {Win, Fail, Fail, Pause}) Ym_FightManager::Instance().OnLeft.Call(result);
    auto& counts = UserGameCountManager::Instance();
    EXPECT_EQ(counts.GetUserEnterFightCount("1-1-1-0"), 4);
    EXPECT_EQ(counts.GetUserFightSucceedCount("1-1-1-0"), 1);
    EXPECT_EQ(counts.GetUserFightFailedCount("1-1-1-0"), 2);
}

} // namespace

/*
 * Builds a column of event icons from popup rows and checks which icons stand there, what they
 * show and what they leave behind. The panel builds asynchronously, so a test either waits for
 * AllBuilt or steps in halfway on purpose. One entry serves as the competition behind the icons: a
 * test changes its standing or state and calls RefreshIcon to have them redrawn. A rebuild
 * replaces the icons, and so work that outlives one, such as an animation or a lesson, must cope
 * with its icon being gone.
 */
#include "economy/calendar/Entries.h"
#include "economy/icons/CompetitionFloatItem.h"
#include "economy/icons/FloatPanel.h"
#include "ExpectError.h"
#include "ui/ScreenLessons.h"

namespace {

// Its rows wear the sample's icon, a competition's.
struct Race : TestEntry, Competition {
    YmLocRankState state = YmLocRankState::正常;
    Standing standing{.rank = 3};
    int collected = 0;

    std::string IconKey(const PopupDataConfig& row) const override {
        // A prefab that has no icon script on it, to provoke the error about TestPlain.
        if (row.resourceName == "TestPlain") return "Assets/Kitchen/UI_Pub/Prefab/message_tips.prefab";
        return row.resourceName == "TestLost" ? TestEntry::IconKey(row) : "Assets/Kitchen/UI_Float/Prefab/items/Sample.prefab";
    }
    IconDot RedDot(const PopupDataConfig& row) const override {
        if (row.resourceName == "TestThrows") throw std::runtime_error("out of flour");
        // Updating the latch changes it: a new state lights the dot, and the same state again
        // leaves it as it was.
        return {m_Latch.Update(state)};
    }
    YmLocRankState GetCurrentRankState() const override { return state; }
    Standing GetStanding(const PopupDataConfig&) const override { return standing; }
    // Hands the count out once; a second call gets 0, so the same gain isn't animated twice.
    int TakeCollectCount(const PopupDataConfig&) override { return std::exchange(collected, 0); }
};

struct PanelTest : Entries {
    Race& m_Entry = PopupEntry::Add<Race>();
    FloatPanel* m_Panel = Make("<page> <float-column/> </page>")->FindIn<FloatPanel>();

    PopupDataConfig& Icon(std::string name, int place = 0) {
        return Row({.resourceName = std::move(name),
                    .count_down = 2,
                    .priority = 1,
                    .FloatPosition_enum = FloatPosition::Left,
                    .FloatPriority = place});
    }
    void Show() {
        m_Panel->Show();
        Await(FloatPanel::AllBuilt());
    }
    static std::string Icons() {
        PopupManager::Rows rows;
        for (auto* icon : Scene::FindAll<FloatItem>()) rows.push_back(icon->Config());
        return Names(rows);
    }
};

TEST_F(PanelTest, AnIconThatFailsIsSkippedAlone) {
    // Made first but placed at 9, so it must end up behind the icons at place 0.
    Icon("TestLast", 9);
    for (auto* name : {"TestA", "TestLost", "TestPlain", "TestThrows", "TestB"}) Icon(name);
    ExpectError("没有找到悬窗对应脚本------>TestPlain");
    ExpectError("out of flour");
    Show();
    EXPECT_EQ(Icons(), "TestA TestB TestLast");
}

// The map may go off while its icons are built. The sanitizer tells of a count-down that ticks on.
TEST_F(PanelTest, AnIconThatWasNeverSeenTakesItsCountDownWithIt) {
    Icon("TestA");
    m_Panel->Show();
    m_Panel->GetNode()->Parent()->SetActive(false);
    Frame::For(1);
    // The default search passes over inactive nodes, and this icon sleeps under its switched-off
    // parent.
    auto asleep = Scene::FindAll<FloatItem>(Search::All);
    ASSERT_EQ(asleep.size(), 1u);
    asleep[0]->GetNode()->Destroy();
    Frame::For(2);
}

TEST_F(PanelTest, ARebuildDuringABuildRunsAfterIt) {
    auto& first = Icon("TestA");
    m_Panel->Show(); // its template is loading
    // The build under way began with TestA open and without TestB. If the rebuild were dropped, or
    // mixed with that build, TestA would remain.
    first.SetActivityFinished();
    Icon("TestB");
    PopupEntry::RebuildIcons();
    Await(FloatPanel::AllBuilt());
    EXPECT_EQ(Icons(), "TestB");
}

TEST_F(PanelTest, AThousandRebuildsLeaveNothingBehindAndWriteNothing) {
    Icon("TestA");
    Show();
    Frame::Step();
    // Nodes, running count-downs and the bytes of the save must come out the same, which covers
    // leaks as well as needless writes.
    auto count = [] { return std::tuple(Scene::NodeCount(), YmTimeSystem::Instance().CountdownCount(), Save().GetDataBase()->GetBytes()); };
    auto before = count();
    for (int i = 0; i < 1000; ++i) PopupEntry::RebuildIcons();
    // Gives nodes that were destroyed by the last rebuild time to go before they are counted.
    Frame::Steps(2);
    EXPECT_EQ(count(), before);
    m_Panel->GetNode()->Destroy();
    Frame::Step();
    EXPECT_TRUE(m_Entry.OnRefreshIcon().Empty());
}

TEST_F(PanelTest, AnIconLeavesWithItsTimeAndComesWithItsDay) {
    Icon("TestA");
    Row({.resourceName = "TestB", .availableDate = "20260505", .priority = 1, .FloatPosition_enum = FloatPosition::Left});
    Show();
    EXPECT_EQ(Icons(), "TestA");
    Away(2 * 3600);
    EXPECT_EQ(Icons(), "");
    // With the two hours before, this makes 14 hours and 5 seconds, enough to pass midnight into
    // 05-05, when TestB begins.
    Away(12 * 3600 + 5);
    EXPECT_EQ(Icons(), "TestB");
}

TEST_F(PanelTest, ACollectAnimationEndsAlsoWhenItsIconIsRebuilt) {
    auto& row = Icon("TestA");
    Show();
    for (bool rebuilt : {false, true}) {
        m_Entry.collected = 12;
        const Task<> shown = static_cast<CompetitionFloatItem*>(FloatItem::Of(row))->CheckCollectionAnimation();
        Frame::For(0.5f);
        EXPECT_EQ(Reads("little_icon/number"), "+12");
        EXPECT_FALSE(shown.Done());
        if (rebuilt) PopupEntry::RebuildIcons();
        // Left alone, the animation ends within another second. After a rebuild its task has to
        // finish almost at once, or whoever awaits it would hang on an icon that is gone.
        Frame::For(rebuilt ? 0.1f : 1);
        EXPECT_TRUE(shown.Done());
    }
}

TEST_F(PanelTest, ACompetitionShowsItsStandingAndLatchesItsDot) {
    Icon("TestA");
    m_Entry.standing.opened = false;
    Show();
    EXPECT_TRUE(Seen("startText") && Seen("reddot") && !Seen("bg/phase") && !Seen("time_bg/Text"));

    m_Entry.standing.opened = true;
    // Puts out the dot that the first state lit. The state hasn't changed since, so the refresh
    // must not light it again.
    m_Entry.m_Latch.ShowRedDot = false;
    m_Entry.RefreshIcon();
    EXPECT_EQ(Reads("phase/Text"), "3");
    EXPECT_TRUE(Seen("time_bg/Text") && !Seen("reddot"));

    m_Entry.standing.over = true;
    m_Entry.state = YmLocRankState::超时结束;
    m_Entry.RefreshIcon();
    EXPECT_TRUE(Seen("finishText") && Seen("reddot"));
    m_Entry.m_Latch.ShowRedDot = false;
    m_Entry.RefreshIcon();
    EXPECT_FALSE(Seen("reddot")) << "an end lights it once";
}

TEST_F(PanelTest, ALessonScrollsToAnIconAndThenTapsIt) {
    struct Lessons : ScreenLessons {
        Completion<bool> followed;
        bool IsDue(int step) override { return step == 1010; }
        // Step 1000 waits until the test sets followed; other steps return false without waiting.
        Task<bool> Show(int step, std::vector<Ref<Node>>) override { co_return step == 1000 && co_await followed; }
    } lessons;
    Service<ScreenLessons>::Set(&lessons);
    // Five icons ahead of TestB push it down the column, so that the lesson has to scroll before
    // the icon lies within the window.
    for (int i = 0; i < 5; ++i) Icon(fmt::format("Test{}", i));
    auto& row = Icon("TestB");
    Icon("TestC");
    Show();
    EXPECT_FALSE(FloatItem::FirstThatNeedsGuide());
    FloatItem::Of(row)->m_GuideStep = 1000, FloatItem::Of(row)->m_GuideUntil = 1010;
    const Task<> taught = FloatItem::FirstThatNeedsGuide()->ShowGuide();
    const Box icon = FloatItem::Of(row)->GetNode()->WorldArea(), window = m_Panel->GetNode()->Find("ScrollView/Viewport")->WorldArea();
    EXPECT_TRUE(window.Holds(icon.min) && window.Holds(icon.max));
    // Replaces the icon while its lesson is showing. The tap that follows must still reach TestB,
    // through the new icon.
    PopupEntry::RebuildIcons();
    lessons.followed.Set(true);
    EXPECT_TRUE(taught.Done());
    EXPECT_EQ(m_Entry.heard, "TestB");
    Service<ScreenLessons>::Set(nullptr);
}

TEST_F(PanelTest, AnIconThatOutstayedItsEventSaysSo) {
    auto& row = Icon("TestA");
    Node* node = Make("<entry-icon> <RemotePackFloatItem/> </entry-icon>");
    auto* icon = node->Get<FloatItem>();
    icon->UpdateItem(row);
    icon->OnButtonClicked();
    row.SetActivityFinished();
    icon->OnButtonClicked();
    Frame::For(0.5f);
    // The first click reached the entry; the second, after the row had finished, brought up the
    // notice instead.
    EXPECT_EQ(m_Entry.heard, "TestA");
    EXPECT_EQ(Reads("content/Text"), "This event is over.");
}

} // namespace

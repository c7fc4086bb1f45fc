/*
 * Checks the guide overlay on a small page built from a template: which touches end a step, where
 * marks and holes lie, and who hears of the end. PointAt teaches a step at named nodes, and its
 * outcome is appended to ended, as "120 " when followed and "1000! " when not, so one string shows
 * both results and their order. Touches go to screen points found by At, through the same input as
 * a finger's.
 */
#include "engine/scene/Template.h"
#include "ExpectError.h"
#include "guides/GuideGame.h"
#include "guides/Lessons.h"

namespace {

using Mode = Ym_GuideCore::Mode;

class OverlayTest : public GuideGame {
protected:
    Ref<Node> page = Await(Go([]() -> Task<Node*> {
        Ref<Template> made = Template::Parse(R"(<node layer="UI"> <Canvas/>
            <node name="corner" anchor="bottom right" at="-60 60" size="20 30"/> <node name="bar" size="300 80"/> <node name="box" at="-400 0" size="100 108"/>
            <node name="idle"> <YmNoActionGuide target="box"/> <node name="hand" active="false"> <YmNoActionGuideHand/> <guide-hand/> </node> </node>
        </node>)",
                                             "page");
        co_await made->Prepare();
        co_return made->Instantiate();
    }));
    std::string ended;

    OverlayTest() { Lessons::Install(); }
    // A path that the page lacks isn't caught here; the test with "nowhere" relies on that. The
    // second at the end gives the step time to show.
    void PointAt(int step, std::initializer_list<const char*> paths) {
        std::vector<Ref<Node>> targets;
        for (const char* path : paths) targets.emplace_back(page->Find(path));
        OnEnd(ScreenLessons::Teach(step, targets),
              [this, step](bool followed) { ended += fmt::format("{}{} ", step, followed ? "" : "!"); });
        Frame::For(1);
    }
    // The node must have a place on the screen, since the result is dereferenced unchecked.
    glm::vec2 At(const char* path) { return *GuideBot::OnScreen(*page->Find(path)); }
};

// A bare step for trying completion modes. m_GuideData points to the row inside the same object,
// so a copy of a Step would still point into the first one.
struct Step final : Ym_GuideCore {
    CD2_1_Guide row;
    Step(Node* target, int c, GuideTouch wanted) : Ym_GuideCore(0) {
        row.c_enum = Mode(c), m_GuideData = &row, m_Wanted = wanted;
        m_GuideCfgs = {{target}};
    }
    Task<> OnShow() override { co_return; }
};

TEST_F(OverlayTest, TouchesByCompletionMode) {
    using enum GuideTouch;
    // The three texts are the results of one tap on box, one on bar, which is the target, and two
    // on bar. With {22, Tap} a tap beside the target gives "closed", while one on it gives "on".
    struct Case {
        int c;
        GuideTouch wanted;
        std::string beside, tap, twice; // "stays", "on" or "closed"
    };
    for (const Case& test : std::vector<Case>{{0, Tap, "stays", "on", "on"},
                                              {11, Tap, "stays", "on", "on"},
                                              {12, Tap, "on", "on", "on"},
                                              {21, Tap, "on", "on", "on"},
                                              {22, Tap, "closed", "on", "on"},
                                              {31, Tap, "stays", "stays", "stays"},
                                              {11, Double, "stays", "stays", "on"},
                                              {12, Double, "stays", "stays", "on"}})
        for (auto [path, times, expected] : {std::tuple("box", 1, test.beside), {"bar", 1, test.tap}, {"bar", 2, test.twice}}) {
            Completion<bool> on;
            Ym_Guide::ShowSync(Ref<Ym_GuideCore>(new Step(page->Find("bar"), test.c, test.wanted)), on);
            // Sent right after the step is shown, this tap must not complete it, not even 0.6 s
            // later. Only the Touch below counts.
            GuideBot::Tap(At("bar"));
            Frame::For(0.6f);
            EXPECT_FALSE(on.Done()) << "a tap that was meant for what came before";
            Touch(At(path), times);
            // Done is asked first, because awaiting a completion that never comes would not
            // return. The awaited bool then tells "on" from "closed".
            const std::string result = !on.Done() ? "stays" : Await(Go([&]() -> Task<bool> { co_return co_await on; })) ? "on" : "closed";
            EXPECT_EQ(result, expected) << test.c << " " << path << " " << times;
            // Removes a step that stayed, so the next case begins without it.
            Ym_Guide::Hide();
        }
}

TEST_F(OverlayTest, MarksAndCookFollowTheScreen) {
    PointAt(120, {"corner"});
    // The corner measures 20 by 30, and the hole adds 8 on every side: 36 by 46.
    EXPECT_EQ(Overlay("Image_Mask").Child(0)->Size(), glm::vec2(36, 46));
    EXPECT_EQ(Overlay("guide/btnTarget").Size(), glm::vec2(128));
    // A wide and a nearly square screen. One frame after the change, marks, cook and bubble must
    // already be in their new places.
    for (glm::ivec2 size : {glm::ivec2(2400, 1080), {1024, 768}}) {
        Screen::SetSize(size);
        Frame::Step();
        for (Node* mark : {&Overlay("guide/btnTarget"), &Overlay("guide/htarget"), Overlay("Image_Mask").Child(0)})
            EXPECT_LT(glm::distance(*GuideBot::OnScreen(*mark), At("corner")), 1) << mark->Path();
        for (const char* part : {"character/character/head", "character/character/bubble"}) {
            const Box area = Overlay(part).WorldArea(), screen = Overlay("").WorldArea();
            EXPECT_TRUE(screen.Holds(area.min) && screen.Holds(area.max) && !area.Touches(page->Find("corner")->WorldArea())) << part;
        }
    }
    Touch(At("corner"));
    EXPECT_EQ(ended, "120 ");
    EXPECT_FALSE(ScreenLessons::Due(120));
}

// Steps shape their holes differently: in 1060 the bar keeps its own 300 by 80 and the box grows
// by 8 on every side to 116 by 124, while in 960 the bar's hole spans the overlay's width less
// 280.
TEST_F(OverlayTest, HolesByShape) {
    PointAt(1060, {"bar", "box"});
    EXPECT_EQ(Overlay("Image_Mask").Child(0)->Size(), glm::vec2(300, 80));
    EXPECT_EQ(Overlay("Image_Mask").Child(1)->Size(), glm::vec2(116, 124));
    Ym_Guide::Hide();
    PointAt(960, {"box", "bar"});
    EXPECT_EQ(Overlay("Image_Mask").Child(1)->Size(), glm::vec2(Overlay("").Size().x - 280, 80));
}

TEST_F(OverlayTest, APartialHideEndsOnlyAStepThatShows) {
    OnEnd(ScreenLessons::Teach(950, {page->Find("bar")}), [this](bool) { ended += "hidden"; });
    // The step was only just asked for and doesn't show yet, so this hide must leave it alone; the
    // same call a second later ends it.
    Ym_Guide::Hide(false, true);
    Frame::For(1);
    ASSERT_TRUE(Ym_Guide::Instance()->CurrentGuide());
    Ym_Guide::Hide(false, true);
    Frame::For(1);
    EXPECT_EQ(ended, "hidden");
    EXPECT_TRUE(InputIsFree());
}

TEST_F(OverlayTest, EveryCallerHearsOfItsEnd) {
    PointAt(950, {"bar"});
    // Refused because 950 is on the screen, but its caller hears so only after 950 has ended,
    // hence "950 980! ".
    PointAt(980, {"box"});
    EXPECT_EQ(ended, "") << "the refused one waits for the one on the screen";
    Touch(At("bar"));
    EXPECT_EQ(ended, "950 980! ");

    ExpectError("找不到引导目标节点");
    PointAt(1000, {"nowhere"});
    OnEnd(ScreenLessons::Teach(1020, {page->Find("box")}), [this](bool) { ended += "overtaken "; });
    // Unlike the partial hide, a full one also ends a step that hasn't shown yet.
    Ym_Guide::Hide();
    ExpectError("its scene is gone");
    PointAt(1030, {"box"});
    Scene::Clear();
    Frame::For(0.5f);
    EXPECT_EQ(ended, "950 980! 1000! overtaken 1030! ");
    EXPECT_TRUE(InputIsFree());
}

TEST_F(OverlayTest, OnlyAFollowedLessonIsTaught) {
    // Both are asked for before a frame passes; the first gets the screen.
    Task<bool> shown = ScreenLessons::Teach(120, {page->Find("bar")}), refused = ScreenLessons::Teach(360, {page->Find("box")});
    Frame::For(1);
    Touch(At("bar"));
    EXPECT_TRUE(Await(std::move(shown)));
    EXPECT_FALSE(Await(std::move(refused)));
    EXPECT_FALSE(Await(ScreenLessons::Teach(120, {page->Find("bar")}))) << "it is due no more";
}

// The hand comes after five idle seconds. 4.8 s and the 0.7 s within Touch would exceed them, but
// the touch resets the wait, so 4.9 s later it is still hidden. Another 0.5 s shows it, and then
// it goes and returns at steps of 2 s.
TEST_F(OverlayTest, AHandBlinksForWhoDoesNothing) {
    Node& hand = *page->Find("idle/hand");
    Frame::For(4.8f);
    Touch({10, 10});
    Frame::For(4.2f);
    EXPECT_FALSE(hand.ActiveSelf()) << "the touch began the wait anew";
    for (auto [seconds, shown] : {std::pair(0.5f, true), {2, false}, {2, true}}) {
        Frame::For(seconds);
        EXPECT_EQ(hand.ActiveSelf(), shown);
    }
    EXPECT_LT(glm::distance(*GuideBot::OnScreen(hand), At("box")), 1);
    // With its target inactive or destroyed the hand stays away; once the target is back, the wait
    // runs again.
    page->Find("box")->SetActive(false);
    Frame::For(6);
    EXPECT_FALSE(hand.ActiveSelf());
    page->Find("box")->SetActive(true);
    Frame::For(5.5f);
    EXPECT_TRUE(hand.ActiveSelf());
    page->Find("box")->Destroy();
    Frame::For(6);
    EXPECT_FALSE(hand.ActiveSelf());
}

} // namespace

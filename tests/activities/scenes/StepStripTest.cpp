/*
 * Checks a strip of five steps that shows a player's level within a stage and walks to another
 * level. Strip builds one from a real popup's template with the wished number of stages, and Steps
 * turns the state of its five items into a short text that the cases compare. Time has to pass
 * between starting a walk and reading the strip.
 */
#include "activities/scenes/popups/StepStrip.h"

#include "engine/frame/Frame.h"
#include "engine/scene/Template.h"
#include "Game.h"

namespace {

class StepStripTest : public Game {
protected:
    static StepStrip& Strip(int stages) {
        auto popup = Await(Assets::Load<Template>("Assets/Kitchen/Act_DiningCar/fight/Prefab/Lose_DiningCar.prefab"));
        StepStrip& strip = *popup->Instantiate()->FindIn<StepStrip>();
        // Added stages are copies of the first gift, so just their number matters here.
        strip.m_Gifts.resize(stages, strip.m_Gifts[0]);
        if (stages > 1) strip.maxLevel = 0;
        return strip;
    }
    static std::string Steps(const StepStrip& strip) { // ahead, passed, being played
        std::string steps;
        // The item's enum value picks the sign: 0 is ahead, 1 passed, 2 being played.
        for (int step = 1; step <= StepStrip::Steps; ++step) steps += "-xo"[int(strip.GetItemBuyLv(1, step)->m_ItemEnum)];
        return steps;
    }
};

TEST_F(StepStripTest, ItShowsALevelAndWalksToTheNext) {
    struct Case {
        int stages, level, next, first;
        std::string_view steps;
        float bar;
    };
    // Each stage has five steps. Level 7 lies in the stage that begins at 6 and is its second
    // step, so one step is passed and the bar stands at 100. Levels past the last stage stay on
    // it: 23 of four stages still begins at 16.
    for (Case c : {Case{1, 0, 0, 1, "o----", 0},
                   {1, 6, 6, 1, "xxxxo", 400},
                   {1, 4, 5, 1, "xxxxo", 400},
                   {1, 5, 6, 1, "xxxxx", 400},
                   {1, 3, 1, 1, "o----", 0},
                   {4, 7, 7, 6, "xo---", 100},
                   {4, 23, 23, 16, "xxxxx", 400},
                   {4, 5, 6, 1, "xxxxx", 400},
                   {4, 13, 11, 11, "o----", 0},
                   {4, 17, 18, 16, "xxo--", 200},
                   {4, 20, 21, 16, "xxxxx", 400}}) {
        SCOPED_TRACE(fmt::format("{} stages, from {} to {}", c.stages, c.level, c.next));
        StepStrip& strip = Strip(c.stages);
        strip.OnUpdateUI(c.level, Ym_Popup_ActProgressEnum::Level);
        // Both walks are asked for in each case, so the one that points the wrong way must leave
        // the strip as it is.
        strip.PlayAniIncrease(c.level, c.next);
        strip.PlayAniDecrease(c.level, c.next, false);
        Frame::For(4);
        EXPECT_EQ(strip.GetStartLv(c.level), c.first);
        EXPECT_EQ(Steps(strip), c.steps);
        EXPECT_EQ(strip.BarWidth(), c.bar);
        EXPECT_EQ(strip.Status(), Ym_Popup_ActProgressAni::None);
    }
}

TEST_F(StepStripTest, InAWarningItWalksBackAgainAndAgain) {
    StepStrip& strip = Strip(1);
    strip.OnUpdateUI(3, Ym_Popup_ActProgressEnum::Level);
    strip.PlayAniDecrease(3, 1, true);
    std::vector<std::string> seen;
    // A state is noted only when it differs from the one before, so the list shows the order of
    // the steps and not their duration.
    for (int frame = 0; frame < 290; ++frame, Frame::Step())
        if (seen.empty() || seen.back() != Steps(strip)) seen.push_back(Steps(strip));
    EXPECT_EQ(seen, (std::vector<std::string>{"xxo--", "xx---", "x----", "o----", "xxo--", "xx---"}));
}

} // namespace

/*
 * Runs the guide steps in real levels and popups and checks that none leaves the player stuck.
 * Some tests build a single step with Start, on a scene prepared by SetStage, and let ExpectClosed
 * judge its end. The others call Lessons::Install before they open a level or popup, and follow
 * the lessons through Showing.
 */
#include "ExpectError.h"
#include "guides/GuideGame.h"
#include "guides/Lessons.h"
#include "level/control/Ym_FightMono.h"
#include "levelflow/offers/Ym_Popup_Offer.h"
#include "levelflow/results/Ym_Popup_Win.h"
#include "levelflow/start/Ym_Popup_Level.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "userdata/player/GUserData.h"

namespace {

using Aim = GuideStep::Aim;

class StepsTest : public GuideGame {
protected:
    int ends = 0, presses = 0;

    // A followed step adds 100 to ends and any other end adds 1, so ExpectClosed, which wants
    // exactly 1, fails for a followed step, for two ends and for none.
    Ref<Ym_GuideCore> Start(const GuideStep& row, const GuideSubject& subject) {
        Ref<Ym_GuideCore> step(new Ym_GuideFight(row, subject));
        ends = 0;
        Completion<bool> followed;
        Ym_Guide::ShowSync(step, followed);
        OnEnd(Go([followed]() -> Task<bool> { co_return co_await followed; }), [this](bool all) { ends += all ? 100 : 1; });
        return step;
    }
    void ExpectClosed() {
        Frame::For(1.2f);
        EXPECT_TRUE(InputIsFree());
        // A level may stay paused only while a dialog is open.
        EXPECT_FALSE(controller.FightMono() && controller.IsPause() && !YmUIDialogManager::IsAnyDialogShow());
        EXPECT_EQ(ends, 1);
        EXPECT_EQ(presses, 0);
    }

    // A level or a popup in which the step finds its target.
    GuideSubject SetStage(const GuideStep& row) {
        YmUIDialogManager::OnCloseAllDialog();
        // Steps 450 to 660 play in kitchen 2, the others in kitchen 1.
        OpenQuiet(row.id >= 450 && row.id <= 660 ? 2 : 1, 15);
        const GuideStep::Target& target = row.targets[0];
        // The device on which each food is put, such as 4010 on 3010; foods not listed go on 3030.
        // A food that the level already holds isn't added again.
        const std::map<int, int> devices = {{4010, 3010}, {4030, 3020}, {4040, 3020}, {4041, 3020}};
        if (target.aim == Aim::Food && !Level().FindFood(target.id))
            Put(devices.contains(target.id) ? devices.at(target.id) : 3030, {target.id});
        Guest(2, 60, {4010}), Guest(3, 60, {4010});
        GuideSubject subject{.node = Node::New("given"), .press = [this] { ++presses; }};
        // The branches go from the highest Aim down and so depend on the order of the enum.
        // ComboCoins is picked out by value before the ranges that follow.
        if (target.aim >= Aim::OfferItem) {
            Ym_Popup_Offer::Show(Ym_Popup_Offer::Cause::Burnt).Forget();
            Frame::For(0.5f);
            subject.popup = YmUIDialogManager::GetDialog<Ym_Popup_Offer>();
        } else if (target.aim == Aim::ComboCoins) subject.popup = Await(Ym_Popup_Win::Show({})).Get();
        else if (target.aim >= Aim::UpgradeRow) subject.popup = Await(Ym_Popup_Upgrade::Show(1, 1, LevelType::MainLine, false)).Get();
        else if (target.aim >= Aim::PlayButton)
            subject.popup = Await(Ym_Popup_Level::Show(*MapDataManager::Instance().GetLevelCfg(1, 2, 25))).Get();
        Frame::For(0.6f);
        return subject;
    }
};

// Each row is started three times: with nothing there, with a target that vanishes while the step
// shows, and with one that is gone beforehand. Together they must log three errors.
TEST_F(StepsTest, EveryStepClosesWithoutItsTarget) {
    Reach(2, 25);
    int errors = 0, listener = Log::Listen([&](Log::Level level, std::string_view) { errors += level == Log::Level::Error; });
    ExpectError("新手引导异常中断");
    for (const GuideStep& row : GuideStep::All()) {
        if (row.targets.empty()) continue;
        SCOPED_TRACE(row.id);
        errors = 0;
        // The level left by the row before would offer targets to the first start.
        if (controller.FightMono()) controller.FightMono()->GetNode()->Destroy();
        Start(row, {}); // nothing at all is there
        ExpectClosed();

        const GuideSubject subject = SetStage(row);
        Ref<Ym_GuideCore> step = Start(row, subject);
        // Gives the step up to 30 frames to show, switching on its target and all parents in each
        // of them.
        for (int i = 0; i < 30 && Showing() != row.id; ++i, Frame::Step())
            for (Node* node = step->m_GuideCfgs.empty() ? nullptr : step->m_GuideCfgs[0].m_GObject.Get(); node; node = node->Parent())
                node->SetActive(true); // some show only in their own level
        EXPECT_EQ(Showing(), row.id);
        // Without a step on the screen there may be no target entry to read below.
        if (Showing() != row.id) continue;
        Ref<Node> target = step->m_GuideCfgs[0].m_GObject;
        // Switches the target off again in every frame, in case the game turns it on. The
        // subscription lasts to the end of the round and so covers the third start too.
        Subscription keptOff = Frame::On(Frame::Phase::Answers, [&] { target->SetActive(false); });
        if (row.waitsFor == 0 || !step->Completed()) ExpectClosed(); // while it shows
        else Ym_Guide::Hide();
        Start(row, subject); // before
        ExpectClosed();
        EXPECT_EQ(errors, 3);
    }
    // The listener writes to the local errors, so it must go before the test returns.
    Log::Unlisten(listener);
}

// Random taps must lead through the whole chain in order, without skipping a step or reaching the
// kitchen beneath.
TEST_F(StepsTest, WildTapsTakeOneStepAtATime) {
    Lessons::Install();
    for (auto& [level, chain] : {std::pair(1, std::vector{10, 11, 20, 30, 40, 50, 60}), {9, {260, 270, 280}}})
        for (int seed = 1; seed <= 12; ++seed) {
            Random chance(seed);
            Open(1, level);
            std::vector<int> seen;
            glm::vec2 point{0};
            // A point lasts eight frames and gets two taps: touch at 0, release at 2, touch at 4,
            // release at 6. The 7200 frames bound a chain that gets stuck.
            for (int frame = 0; frame < 60 * 120 && Ym_Guide::Active(); ++frame, Frame::Step()) {
                if (Showing() > 0 && (seen.empty() || seen.back() != Showing())) seen.push_back(Showing());
                if (frame % 2) continue;
                const glm::ivec2 size = Screen::Size();
                if (frame % 8 == 0) point = {chance.Next() % size.x, chance.Next() % size.y};
                Input::SendTouch(0, frame % 4 ? Touch::Phase::Ended : Touch::Phase::Began, point);
            }
            // The loop can stop between a touch and its release; this ends the open touch before
            // the next level.
            Input::SendTouch(0, Touch::Phase::Cancelled, {});
            EXPECT_EQ(seen, chain) << "seed " << seed;
            EXPECT_FALSE(Ym_Guide::Active());
            EXPECT_EQ(Level().Figures.FoodTrashedCount, 0) << "nothing below was touched";
            EXPECT_EQ(Foods(3020)[0], 0);
        }
}

// With item 109101 step 260 still shows after 14 seconds, but by 16 it must have given up and
// returned the input.
TEST_F(StepsTest, APancakeThatCantBurnIsNotWaitedForEver) {
    Lessons::Install();
    Open(1, 9, 1, {109101});
    Frame::For(14);
    EXPECT_EQ(Showing(), 260);
    Frame::For(2);
    EXPECT_TRUE(InputIsFree());
    EXPECT_TRUE(controller.EnableTouch());
}

TEST_F(StepsTest, AFreeBoosterRaisesAShortTimeAndKeepsALongOne) {
    Reach(2, 6);
    Lessons::Install();
    const auto instantCook = GUserData::GetItemUnlimited(GUserData::Item(109103));
    // The time is raised to 301 seconds, not added to: 100 becomes 301 and not 401, and 3600
    // stays. The tolerance of 2 covers the second that passes meanwhile.
    for (auto [before, after] : {std::pair(0, 301), {100, 301}, {3600, 3600}}) {
        GUserData::Instance().SetItemBuff(instantCook, before);
        Await(Ym_Popup_Level::Show(*MapDataManager::Instance().GetLevelCfg(1, 2, 6)));
        Frame::For(1);
        EXPECT_EQ(Showing(), 540);
        EXPECT_NEAR(GUserData::Instance().GetItemBufSeconds(instantCook), after, 2);
        Ym_Guide::Hide();
        YmUIDialogManager::OnCloseAllDialog();
    }
}

TEST_F(StepsTest, AFreeCandyLeavesTheStockAlone) {
    Reach(2, 4);
    Lessons::Install();
    // Two candies make sure that there is a stock from which a wrongly charged candy would be
    // missed.
    GUserData::Instance().AddItemCount(GUserData::Item::糖果, 2);
    const int stock = GUserData::Instance().GetItemCount(GUserData::Item::糖果);
    Open(2, 4);
    GuideBot bot;
    Frame::For(6);
    EXPECT_GT(Level().CustomerListInFight[0]->m_Patience, 10);
    EXPECT_EQ(GUserData::Instance().GetItemCount(GUserData::Item::糖果), stock);
}

TEST_F(StepsTest, ALostFocusPausesNothingUnderALesson) {
    Lessons::Install();
    Open(1, 5);
    Frame::For(1);
    // The order in which an app loses the screen and gets it back. Lesson 210 must outlast it, and
    // the tap that ends the lesson must uncover neither a pause nor a dialog.
    Lifecycle::Focus(false), Lifecycle::Pause(true), Lifecycle::Pause(false), Lifecycle::Focus(true);
    Frame::For(1);
    EXPECT_EQ(Showing(), 210);
    Touch({10, 10});
    Frame::For(1);
    EXPECT_TRUE(InputIsFree() && !controller.IsPause() && !YmUIDialogManager::IsAnyDialogShow());
}

TEST_F(StepsTest, ARefusedLessonDoesntHoldTheLevel) {
    Lessons::Install();
    Open(1, 5);
    Frame::For(1);
    ASSERT_EQ(Showing(), 210);
    // Refused while 210 is on the screen; the same call succeeds once that lesson is hidden.
    EXPECT_FALSE(Ym_FightManager::CheckRunOutLesson(Enum_CF2_1_m::时间模式));
    Ym_Guide::Hide();
    EXPECT_TRUE(Ym_FightManager::CheckRunOutLesson(Enum_CF2_1_m::时间模式));
}

} // namespace

/*
 * Tests the dialogs that unlock kitchens and worlds, the page to choose a world, and the overlay
 * of an unlocking. Showing one gives a task that lasts until the player is through with it: Count
 * watches the task and raises completed at its end, while AwaitDialog steps on until the dialog is
 * fully open. Back then sends the key that takes gifts or closes, and the balances tell whether
 * something was given, and only once.
 */
#include "economy/booking/Booking.h"
#include "engine/scene/Scene.h"
#include "ExpectError.h"
#include "map/dialogs/KitchenUnlockDialog.h"
#include "map/dialogs/WorldChoosePage.h"
#include "map/dialogs/WorldUnlockDialog.h"
#include "map/world/KitchenUnlockAnimationNode.h"
#include "ui/dialogs/GlobalEventInterrupter.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "ui/messages/FloatTips.h"
#include "ui/ScreenLessons.h"
#include "ui/words/YmLanguageManager.h"
#include "userdata/map/SmallWorlds.h"
#include "userdata/player/GUserData.h"

namespace {

class MapDialogsTest : public SmallWorlds {
protected:
    int completed = 0;
    void Count(Task<> step) {
        OnEnd(std::move(step), [this] { ++completed; });
    }

    static MapKitchen& Kitchen(int world, int number) { return *World(world).GetKitchenCfg(number); }
    static void Back() {
        YmInputController::DispatchEscapePressedEvent();
        Frame::Steps(2);
    }
    template <class Dialog>
    static Node& Part(std::string_view path) {
        return *YmUIDialogManager::GetDialog<Dialog>()->Find(path);
    }
    template <class Dialog>
    static void AwaitDialog() {
        Await(Go([]() -> Task<> {
            co_await Until([] {
                auto* dialog = YmUIDialogManager::GetDialog<Dialog>();
                // A dialog can be there and still be opening, so both are asked; tests press keys
                // only after this.
                return dialog && dialog->State() == YmUIDialogState::OnShowed;
            });
        }));
    }
    void Show(const MapKitchen& kitchen) {
        Count(KitchenUnlockDialog::Show(&kitchen));
        AwaitDialog<KitchenUnlockDialog>();
    }
};

TEST_F(MapDialogsTest, AKitchensGiftsAreTakenOnceAndOnlyWithItsKeys) {
    MapKitchen& kitchen = Kitchen(1, 2);
    // Diamonds, coins and two kinds of items make the 4 children counted below. The 30 of the
    // first item come out as 1800 unlimited seconds, the 2 of the second as stock.
    kitchen.diamond = 50, kitchen.coin = 200, kitchen.PropsDictionary = ItemList::Read("109140_30,109101_2", "test");
    const int diamonds = Balances::Now().diamonds;
    Jump({1, 1, 3});
    Show(kitchen);
    EXPECT_EQ(Part<KitchenUnlockDialog>("Bg/award").ChildCount(), 4);
    EXPECT_FALSE(Part<KitchenUnlockDialog>("Bg/btn_enter").ActiveSelf());
    // Without enough keys, Back just closes the dialog: the caller goes on and no coins are given.
    Back();
    EXPECT_EQ(Balances::Now().coins, 0);
    EXPECT_EQ(completed, 1);

    World().IncreaseCurrentKeyCount(4);
    // In each round the first Back takes the gifts and the second closes the dialog. The second
    // round finds them already taken, so the coins must stay at 200.
    for (int time : {2, 3}) { // as after a quit before the kitchen was unlocked
        Show(kitchen);
        Back();
        EXPECT_EQ(Balances::Now().coins, 200);
        Back();
        Frame::For(2);
        EXPECT_EQ(completed, time);
    }
    EXPECT_EQ(Balances::Now().diamonds, diamonds + 50);
    EXPECT_EQ(GUserData::Instance().GetItemCount(Reward::Item::超级炊具), 2);
    // The unlimited time runs on while frames are stepped, hence the tolerance.
    EXPECT_NEAR(Balances::Now().unlimitedSeconds, 1800, 6);
}

TEST_F(MapDialogsTest, TheCallerGoesOnWithoutPictureOrGifts) {
    ExpectError("bg_9.png");
    MapKitchen bare;
    bare.world = 1, bare.kitchen = 9;
    World().IncreaseCurrentKeyCount(99);
    Show(bare);
    // One Back is enough here, as there are no gifts to take first.
    Back();
    EXPECT_EQ(completed, 1);

    Show(Kitchen(1, 2));
    // The dialog is taken away without the player's doing, and the waiting caller must still be
    // released.
    YmUIDialogManager::OnCloseAllDialog();
    Frame::Steps(3);
    EXPECT_EQ(completed, 2);
}

TEST_F(MapDialogsTest, ALessonPointsAtTheSecondWorldsCoin) {
    struct Teacher : ScreenLessons {
        std::vector<int> shown;
        bool IsDue(int) override { return true; }
        Task<bool> Show(int step, std::vector<Ref<Node>> targets) override {
            // Notes the step only if its first target is a gift's node, else 0, so a lesson that
            // points at the wrong thing fails the comparison.
            shown.push_back(targets.at(0)->Get<PropsItem>() ? step : 0);
            co_return false;
        }
    } teacher;
    Service<ScreenLessons>::Set(&teacher);
    // IsDue says yes to any step, so the choice is left to the dialogs: the first world's coins
    // bring no lesson, the second's bring step 930 once.
    for (int world : {1, 2}) {
        Kitchen(world, 1).coin = 600;
        Show(Kitchen(world, 1));
        Back();
        Frame::For(2);
        EXPECT_EQ(Balances::Now(world).coins, 600);
    }
    EXPECT_EQ(teacher.shown, std::vector{930});
}

TEST_F(MapDialogsTest, TheOverlayKeepsTheBackKeyUntilItsEnd) {
    Count(WorldUnlockDialog::Show());
    AwaitDialog<WorldUnlockDialog>();
    Count(KitchenUnlockAnimationNode::ShowAnimation());
    // After 2 s the overlay still runs and swallows Back, so the dialog beneath stays open. It
    // ends within the next 4 s, and only then does Back reach the dialog.
    Frame::For(2);
    Back();
    EXPECT_EQ(completed, 0);
    Frame::For(4);
    EXPECT_EQ(completed, 1);
    EXPECT_FALSE(Scene::Find<KitchenUnlockAnimationNode>());
    Back();
    EXPECT_EQ(completed, 2);
}

TEST_F(MapDialogsTest, ThePageUnlocksAnEarnedWorldOnceItIsOpen) {
    struct Case {
        bool complete;
        const char* opens;
        bool unlocked;
        int tip = 0; // at a tap on it
    };
    World(2).coin = 500;
    Jump({1, 2, 6});
    // Four visits in a row on the same data: the level isn't done; it is done but the world opens
    // in 2099; the world may open; and it is open already.
    for (Case c : {Case{false, "", false, 9120023}, Case{true, "20991231", false, 9120025}, Case{true, "", true}, Case{true, "", true}}) {
        if (c.complete) Level(2, 6).UnlockKeyGrade();
        World(2).availableDate = c.opens;
        // Read before the page is shown, since the page itself does the unlocking. It is true in
        // the third visit alone, when touches must be blocked until the unlocking is over.
        bool due = c.unlocked && !World(2).IsWorldUnlocked();
        WorldChoosePage::Show().Forget();
        AwaitDialog<WorldChoosePage>();
        EXPECT_EQ(Blocked(), due);
        Frame::For(5);
        EXPECT_FALSE(Blocked());
        EXPECT_EQ(World(2).IsWorldUnlocked(), c.unlocked);
        // The fourth visit still finds 500, so the world's coins are given once.
        EXPECT_EQ(Balances::Now(2).coins, c.unlocked ? 500 : 0);
        EXPECT_EQ(Part<WorldChoosePage>("Bg/ScrollView/Content/2/world_icon/lock").ActiveSelf(), !c.unlocked);
        // The page starts at the second world, index 1, once that is unlocked, and at the first
        // until then.
        EXPECT_EQ(Part<WorldChoosePage>("Bg/ScrollView").Get<YmScrollPageView>()->CurSelectIndex(), int(c.unlocked));
        if (c.tip) {
            Part<WorldChoosePage>("Bg/ScrollView/Content/2").Get<WorldItem>()->SimulatedTouch();
            // The tip doesn't come in the same moment as the tap, so it is waited for before its
            // text is read.
            Await(Go([]() -> Task<> { co_await Until([] { return Scene::Find<FloatTips>(); }); }));
            EXPECT_EQ(Scene::Find<FloatTips>()->GetNode()->FindIn<Text>()->m_Text, YmLanguageManager::Instance().GetLanString(c.tip));
        }
        Back();
    }
}
} // namespace

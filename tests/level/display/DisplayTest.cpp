/*
 * Runs real levels and looks at what the player sees: the bar above, order bubbles, booster
 * buttons, dialogue and tips. Open starts a level and waits until it runs; then the tests let set
 * times pass and read nodes, texts and positions from the fight scene. Many checks stand just
 * before and just after a moment when something opens, closes or lands, so the lengths of the
 * waits matter as much as the calls.
 */
#include "engine/draw/Screen.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "Game.h"
#include "level/control/Ym_FightManager.h"
#include "level/control/Ym_FightMono.h"
#include "level/customers/Ym_FightOrder.h"
#include "level/customers/Ym_MonoCustomer.h"
#include "level/display/Popup_LevelTips.h"
#include "level/rules/Ym_Customer.h"
#include "level/rules/Ym_CustomerPosCfg.h"
#include "userdata/player/GUserData.h"

namespace {

class Display : public Game {
protected:
    using Item = GUserData::Item;
    Ym_FightManager& controller = Ym_FightManager::Instance();

    void Open(LevelId id, std::vector<int> items = {}) {
        LevelStart start;
        start.id = id;
        start.items = std::move(items);
        start.seed = 7;
        Go([&]() -> Task<> { co_await controller.StartFight(start); }).Forget();
        // The start goes on over many frames. The limit turns a start that never finishes into a
        // failure.
        for (int i = 0; i < 600 && controller.FightState() != Ym_FightState::Start; ++i) Frame::Step();
        ASSERT_EQ(controller.FightState(), Ym_FightState::Start);
    }
    Ym_FightMono& Scene() { return *controller.FightMono(); }
    std::string Words(std::string_view path) { return Scene().GetNode()->Find(path)->Get<Text>()->m_Text; }
    Ym_Customer& Guest() { return *controller.FightData()->CustomerListInFight.at(0); }
};

TEST_F(Display, TheBarAboveShowsHowTheDayGoes) {
    Open({1, 1, 1, 1});
    Frame::For(1);
    EXPECT_EQ(Words("fight_ui/topbar/ani/ProgressBarG/num_text"), "0/60");
    // The level has five customers, and the one who has come is already taken off: 5 - 1 = 4.
    EXPECT_EQ(Words("fight_ui/topbar/ani/mode/text"), "4") << "one is already here";
    EXPECT_TRUE(controller.FightData()->GetDeviceById(3010)->m_ToolList.at(0)->OnTouchDown());
    Frame::For(1);
    EXPECT_EQ(Words("fight_ui/topbar/ani/ProgressBarG/num_text"), "8/60");
    EXPECT_EQ(Scene().m_FlyAniContainer->ChildCount(), 0) << "the coin has landed";
}

TEST_F(Display, ABubbleThatIsUsedAgainAtOnceStaysOpen) {
    Open({1, 1, 1, 1});
    Frame::For(0.6f);
    Ym_FightOrder& bubble = *Guest().m_Order;
    bubble.Hide(false);
    Frame::For(0.3f);
    // The bubble is shown again 0.3 seconds after Hide, while its closing still runs. By the next
    // check 0.6 seconds have passed since Hide, so a closing that wasn't called off would have
    // switched the node off.
    bubble.Show(false, Guest());
    Frame::For(0.3f);
    EXPECT_TRUE(bubble.GetNode()->ActiveSelf()) << "the first one's half second is over";
    EXPECT_FALSE(bubble.WantFood(4010)) << "not quite open yet";
    Frame::For(0.3f);
    // It takes food once it is fully open: not yet 0.3 seconds after Show, but after 0.6.
    EXPECT_TRUE(bubble.WantFood(4010));
    bubble.Hide(false);
    Frame::For(0.6f);
    EXPECT_FALSE(bubble.GetNode()->ActiveSelf());
}

TEST_F(Display, BubblesStayOverTheirCustomersOnEveryScreen) {
    // Set before the level opens, so the customers first take the places of the wide tablet layout
    // and have to move for the next case.
    Screen::SetSize({1024, 768});
    Open({1, 1, 1, 1});
    struct Case {
        glm::ivec2 screen;
        const Ym_CustomerPosCfg& places;
    } cases[] = {{{1024, 768}, Ym_CustomerPosCfgPad}, // placed before anybody saw the kitchen
                 {{1920, 1080}, Ym_CustomerPosCfgIPhone},
                 {{800, 800}, Ym_CustomerPosCfgIPhone}, // in a band as wide as a phone
                 {{1024, 768}, Ym_CustomerPosCfgPad}};
    // The last case returns to the first size, which shows that the places also change back while
    // a level runs.
    for (auto& [screen, places] : cases) {
        Screen::SetSize(screen);
        Frame::Step();
        const glm::vec2 figure = Guest().m_CustomerObject->GetNode()->WorldPosition();
        const glm::vec2 bubble = Guest().m_Order->GetNode()->Parent()->WorldPosition();
        // OrderPositionID counts from 1, the table from 0.
        EXPECT_NEAR(figure.x, places.CPos_X[Guest().OrderPositionID - 1], 0.01f) << screen.x;
        EXPECT_NEAR(bubble.x - figure.x, places.OrderOffX, 0.01f) << screen.x;
        EXPECT_NEAR(bubble.y - figure.y, places.OrderY, 0.01f) << screen.x;
        EXPECT_EQ(Scene().m_ItemList->GetNode()->GetRect().position.y, places.ItemRightY) << screen.x;
    }
}

TEST_F(Display, NoScreenChangesALevel) {
    std::vector<float> patience[2];
    for (auto& seen : patience) {
        // The first run is known by its address. Both use the seed from Open, so a difference can
        // come from the screen alone.
        Screen::SetSize(&seen == patience ? glm::ivec2(1440, 720) : glm::ivec2(1024, 768));
        Open({1, 1, 8, 1});
        Frame::For(12);
        for (auto& customer : controller.FightData()->CustomerListInFight) seen.push_back(customer->m_Patience);
    }
    // Compared exactly: the same customers must be there, and their patience must agree to the
    // last bit.
    EXPECT_EQ(patience[0], patience[1]);
}

TEST_F(Display, ItemsHelpCustomersWait) {
    for (Item item : {Item::糖果, Item::小蛋糕, Item::魔法棒}) GUserData::Instance().AddItemCount(item, 2);
    Open({1, 1, 1, 1});
    Frame::For(1.5f); // the first one is still alone
    Ym_Customer& guest = Guest();
    Ym_FightRightItemGroup& items = *Scene().m_ItemList;
    auto left = [](Item item) { return GUserData::Instance().GetItemCount(item); };

    items.Item1().Use(false); // candy
    // The effect comes with the landing, not with the tap. Half a second later the patience may
    // even lie above its maximum.
    EXPECT_LT(guest.m_Patience, guest.m_PatienceMax) << "it is still in the air";
    // A second use this soon is refused and takes nothing from the stock, so one of the two
    // candies is left.
    items.Item1().Use(false);
    EXPECT_EQ(left(Item::糖果), 1) << "one in one and a half seconds";
    Frame::For(0.5f);
    EXPECT_GT(guest.m_Patience, guest.m_PatienceMax);

    std::size_t wanted = guest.WaitFoodList().size();
    // True makes the use free: one wanted food is fulfilled, yet both wands remain.
    items.Item3().Use(true); // the wand, from a tutorial
    EXPECT_EQ(guest.WaitFoodList().size(), wanted - 1);
    EXPECT_EQ(left(Item::魔法棒), 2) << "it was free";

    items.Item2().Use(false); // cake
    Frame::For(0.5f);
    EXPECT_GT(guest.m_Patience, guest.m_PatienceMax + 9);
    EXPECT_EQ(left(Item::小蛋糕), 1);
}

TEST_F(Display, ATimedBoosterRunsOut) {
    Open({1, 1, 1, 1}, {int(Item::超级炊具限时)}); // at least ten seconds
    Node* slot = Scene().GetNode()->Find("fight_ui/UseItemGroup/icon1");
    Frame::For(5);
    // Five seconds in, the button, its time mark and the effect are all there. After twelve,
    // button and effect must have gone together.
    EXPECT_TRUE(slot->ActiveSelf());
    EXPECT_TRUE(slot->Find("ani/TimeLimit")->ActiveSelf());
    EXPECT_TRUE(controller.FightData()->Items.IsUsingItem(Item::超级炊具));
    Frame::For(7);
    EXPECT_FALSE(slot->ActiveSelf());
    EXPECT_FALSE(controller.FightData()->Items.IsUsingItem(Item::超级炊具));
}

TEST_F(Display, PeopleTalkLineByLine) {
    Open({1, 1, 1, 1});
    // Made at its full size at once, because the story keeps pointers to the rows and a growing
    // vector would move them.
    std::vector<CD2_2> rows(4);
    using Side = Enum_CD2_2_d;
    // With the automatic side a new speaker changes sides: Ann stays left for both lines and Bob
    // goes right. His last line names the left side, which overrides this.
    std::pair<const char*, Side> lines[] = {{"Ann", Side::自动}, {"Ann", Side::自动}, {"Bob", Side::自动}, {"Bob", Side::左}};
    Ym_FightStory::Lines story;
    for (std::size_t i = 0; i < rows.size(); ++i) {
        rows[i].rid = lines[i].first, rows[i].d_enum = lines[i].second, rows[i].hid = 1001, rows[i].sid = "Hello";
        story.push_back(&rows[i]);
    }
    Ym_FightStory& view = *Scene().m_Story;
    const Completion<> ended = view.StartStory(story);
    Node* list = view.GetNode()->Find("Content/Scroll/Viewport/Content");
    auto tap = [&] {
        Frame::For(2); // it has scrolled to its end
        view.GetNode()->Find("Touch")->Get<YmUIButton>()->SimTouched();
    };
    for (int i = 0; i < 4; ++i) tap();
    std::string sides;
    for (auto& line : list->Children()) sides += line->Name().substr(0, 3) + " ";
    // Five children after four taps: the four lines in order, and the button that closes the
    // story.
    EXPECT_EQ(sides, "Lef Lef Rig Lef btn ");
    tap();
    // Once the button is there, a tap on the screen neither adds a line nor ends the story. The
    // button itself has to be pressed.
    EXPECT_EQ(list->ChildCount(), 5);
    EXPECT_FALSE(ended.Done());
    list->Child(4)->Find("btn")->Get<YmUIButton>()->SimTouched();
    EXPECT_TRUE(ended.Done());
    EXPECT_FALSE(view.GetNode()->ActiveSelf());
}

TEST_F(Display, ATipGoesByItself) {
    Ref<Template> text = Template::Parse("<level-tips/>", "tests/tips.prefab");
    Await(text->Prepare());
    auto* tip = text->Instantiate()->Get<Popup_LevelTips>();
    tip->Show(*Node::New("icon"), 9301104);
    // The two waits close in on the moment it goes: it still shows after 4.9 seconds and is gone
    // after 5.1.
    Frame::For(4.9f);
    EXPECT_TRUE(tip->GetNode()->ActiveSelf());
    Frame::For(0.2f);
    EXPECT_FALSE(tip->GetNode()->ActiveSelf());
}

} // namespace

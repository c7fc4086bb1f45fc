/*
 * Checks the developer's tools: that some remove themselves from the scene, and that the panel's
 * items, jar, product, log and touch markers do their work. Each test instantiates the real prefab
 * and acts through its components, calling a button's callback directly instead of sending a
 * touch. Await finishes the loading before a test goes on.
 */
#include "app/developer/GM_IAP.h"
#include "app/developer/GM_LogPanel.h"
#include "app/developer/GM_PiggyBank.h"
#include "app/developer/GM_PropsDebug.h"
#include "app/developer/YmDebugTouch.h"
#include "economy/services/PiggyJar.h"
#include "engine/input/Input.h"
#include "engine/layout/Toggle.h"
#include "engine/scene/Scene.h"
#include "ui/dialogs/YmGameResManager.h"
#include "userdata/map/SmallWorlds.h"
#include "userdata/player/GUserData.h"

namespace {

class DeveloperPanelTest : public SmallWorlds {
protected:
    static Node& Make(std::string name) {
        return *Await(YmGameResManager::LoadPrefab("Assets/Kitchen/UI_Pub/Prefab/GM/" + name + ".prefab"))->Instantiate();
    }
};

TEST_F(DeveloperPanelTest, ToolsRemoveThemselves) {
    // A Ref turns empty once its node is destroyed, so after one frame an empty Ref is the proof
    // that the tool has gone.
    std::vector<Ref<Node>> tools{Ref<Node>(&Make("CanvasGMMenu"))};
    for (const char* name :
         {"GMNode", "Ym_GM_Node", "GMButton_EnableOneKeyPurchase", "GM_CurrencyDebug", "Ym_TimeSystemDebug", "GMDebugNetTime"})
        tools.emplace_back(Node::New(name))->Add(name);
    Frame::Step();
    for (auto& tool : tools) EXPECT_FALSE(tool) << tool->Name();
}

TEST_F(DeveloperPanelTest, TickedItemsAreAddedOrTaken) {
    Node& panel = Make("GMPanel");
    for (std::string item : {"109102", "109141"}) panel.Find("props/GameObject/" + item)->Get<Toggle>()->SetOn(true);
    // The stock runs on from row to row: "0" still adds 1, "12" makes it 13, "many" is no number
    // and changes nothing, and "-20" stops at 0 instead of going to -7.
    for (auto [typed, stock] : {std::pair{"0", 1}, {"12", 13}, {"many", 13}, {"-20", 0}}) {
        panel.FindIn<TextBox>()->SetText(typed);
        panel.FindIn<GM_PropsDebug>()->OnButtonClicked();
        EXPECT_EQ(GUserData::Instance().GetItemCount(GUserData::Item(109102)), stock) << typed;
        // 109141 is ticked as well and yet stays at 0; 109101 isn't ticked.
        for (int other : {109101, 109141}) EXPECT_EQ(GUserData::Instance().GetItemCount(GUserData::Item(other)), 0);
    }
}

TEST_F(DeveloperPanelTest, JarProductAndDevice) {
    // Stands in for the real jar and just adds up what the button puts in. The service keeps a
    // pointer to this local object.
    struct Jar : PiggyJar {
        int diamonds = 0;
        bool TakesPart() const override { return true; }
        int GetCurrentStorageDiamond() const override { return diamonds; }
        int Capacity() const override { return 450; }
        bool IsPiggyBankFull() const override { return false; }
        void IncreaseDiamond(int count) override { diamonds += count; }
    } jar;
    Service<PiggyJar>::Set(&jar);
    Node& panel = Make("GMPanel");
    EXPECT_FALSE(panel.Find("piggy")->ActiveSelf());
    // The callback works although the jar's node is hidden, as no touch has to reach it.
    panel.Find("piggy/add_100")->Get<YmUIButton>()->OnTouchedCallBack();
    EXPECT_EQ(jar.diamonds, 100);

    int chosen = 0;
    // The callback only notes the product's id, so the tap buys nothing.
    panel.FindIn<GM_IapItem>()->SetData({.id = 7, .price = 0.99f}, [&](auto& product) { chosen = product.id; });
    panel.Find("product")->Get<YmUIButton>()->OnTouchedCallBack();
    EXPECT_EQ(chosen, 7);
    EXPECT_EQ(panel.Find("product/priceText")->Get<Text>()->m_Text, "0.99");
    Frame::Step();
    EXPECT_TRUE(panel.Find("device/Text")->Get<Text>()->m_Text.starts_with("ID:"));
}

TEST_F(DeveloperPanelTest, TheLogShowsWhatWasAndWhatFollows) {
    Node& panel = Make("GMPanel");
    const Node& lines = *panel.Find("log/ScrollView/Viewport/Content");
    // Collecting has to begin before the first message, or "before" would be missing when the
    // panel opens.
    GMLogManager::Instance().InitLogo();
    Log::Info("before");
    panel.FindIn<GM_LogPanel>()->ShowLogs();
    Log::Warning("after");
    // One line was kept from before the panel showed the log, the other was added while it was
    // open.
    ASSERT_EQ(lines.ChildCount(), 2);
    EXPECT_TRUE(lines.Child(1)->Name().starts_with("warning"));
    EXPECT_EQ(lines.Child(1)->Get<Text>()->m_Text, "after\n");
    panel.FindIn<GM_LogPanel>()->ClearLogs();
    // Clearing must empty the stored messages too, or they would come back when the log is shown
    // again.
    EXPECT_TRUE(lines.ChildCount() == 0 && GMLogManager::Instance().GetLogs().empty());
}

TEST_F(DeveloperPanelTest, AMarkerFollowsEachFinger) {
    auto& markers = *Make("DebugTouch").Get<YmDebugTouch>();
    // Finger 3 gets the marker "Touch3". Two frames pass after each event so that the marker can
    // follow.
    auto touch = [](Touch::Phase phase, glm::vec2 at) { Input::SendTouch(3, phase, at), Frame::Steps(2); };
    touch(Touch::Phase::Began, {100, 100});
    touch(Touch::Phase::Moved, {300, 200});
    EXPECT_EQ(glm::vec2(Scene::Find("Touch3")->WorldPosition()), markers.GetTouchPosition({300, 200}));
    touch(Touch::Phase::Ended, {300, 200});
    YmDebugTouch::Disable();
    YmDebugTouch::SimTouchWorldPosition({0, 0});
    // The marker of the lifted finger is still there at this point; it goes within the next 0.4
    // seconds.
    EXPECT_TRUE(Scene::Find("Touch3") && !Scene::Find("Touch 999"));
    YmDebugTouch::SimTouchScreenPosition({0, 0});
    Frame::For(0.4f);
    EXPECT_TRUE(!Scene::Find("Touch3") && Scene::Find("Touch 999"));
}

} // namespace

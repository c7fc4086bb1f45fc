#include "engine/core/Log.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/layout/Image.h"
#include "engine/scene/Template.h"
#include "engine/text/Text.h"
#include "ExpectError.h"
#include "ui/dialogs/Bound.h"

#include <gtest/gtest.h>

namespace {

// A list row as the game writes them: a base class with marks, and more below it.
class Row : public Component, public Bound {
    COMPONENT(Row)
public:
    Child<Text> m_Name{this, "name"};
    Child<Node> m_Self{this, ""};
    Child<Image> m_Badge{this, "icon/badge", MayMiss};
    std::vector<std::string> told;

private:
    Tap m_OnBuy{this, {"buy", "big/buy"}, &Row::OnBuy};
    Tap m_OnGone{this, "gone", &Row::Destroy, {.quick = true, .scale = false}};
    void OnBuy() { told.push_back("buy"); }
};

class PackRow final : public Row {
    COMPONENT(PackRow)
public:
    Child<Text> m_Price{this, "buy/price"};
    Child<Node> m_Lost{this, "nowhere"};

private:
    Tap m_OnName{this, "name", &PackRow::OnName};
    Task<> OnName() {
        co_await NextFrame();
        told.push_back(Alive() ? "later" : "too late");
        throw std::runtime_error("no price");
    }
};

class BoundTest : public testing::Test {
protected:
    std::vector<std::string> warnings;
    int listener = 0;
    void SetUp() override {
        listener = Log::Listen([this](Log::Level level, std::string_view text) {
            if (level == Log::Level::Warning && text.find("未找到") != text.npos) warnings.emplace_back(text);
        });
    }
    void TearDown() override { Log::Unlisten(listener); }
    static Node* MakeRow(Node* parent) {
        auto row =
            Template::Parse(R"(<node active="false"> <node name="name"> <Text/> </node> <node name="buy"> <node name="price"/> </node>
            <node name="big"> <node name="buy"/> </node> <node name="gone"/> </node>)",
                            "row");
        EXPECT_TRUE(row->Prepare().Done());
        return row->Instantiate(parent);
    }
};

TEST_F(BoundTest, ARowFindsItsNodesAndHandlers) {
    Ref<Node> node(MakeRow(Node::New("list")));
    auto* row = node->Add<PackRow>();
    auto buttons = row->Bind(*node); // while it is inactive

    EXPECT_EQ(row->m_Name.Get(), node->Find("name")->Get<Text>());
    EXPECT_EQ(row->m_Self.Get(), node.Get());
    EXPECT_EQ(row->m_Price.Get(), node->Find("buy/price")->Get<Text>()) << "added where it was missing";
    EXPECT_FALSE(row->m_Badge);
    EXPECT_EQ(buttons.size(), 4u);
    EXPECT_EQ(row->LostPaths(*node), std::vector<std::string>{"nowhere"});
    ASSERT_EQ(warnings.size(), 1u) << "one for the path that leads nowhere, none for what may be missing";
    EXPECT_NE(warnings[0].find("nowhere"), std::string::npos);

    node->SetActive(true);
    buttons[0]->SimTouched();
    buttons[1]->SimTouched();
    node->Find("name")->Get<YmUIButton>()->SimTouched();
    ExpectError("no price"); // it is logged, and the button works on
    Frame::Step();
    EXPECT_EQ(row->told, (std::vector<std::string>{"buy", "buy", "later"}));
    EXPECT_TRUE(buttons[2]->m_CanQuickTouch);
    EXPECT_FALSE(buttons[2]->m_EnableTouchScaleAni);

    Ref<PackRow> kept(row);
    buttons[2]->SimTouched(); // ends its own component inside its handler
    EXPECT_FALSE(kept);
    buttons[1]->SimTouched(); // nobody listens any more
    EXPECT_EQ(kept->told.size(), 3u);
}

TEST_F(BoundTest, ChildrenThatAreSetStayUnlessTheRowGetsAnotherNode) {
    Node* list = Node::New("list");
    Ref<Node> first(MakeRow(list)), second(MakeRow(list)), host(Node::New("host", list));
    auto* row = host->Add<Row>();
    Text* own = Node::New("own", list)->Add<Text>();
    row->m_Name = own;
    row->Bind(*first);
    EXPECT_EQ(row->m_Name.Get(), own);
    row->Bind(*second, true);
    EXPECT_EQ(row->m_Name.Get(), second->Find("name")->Get<Text>());

    own->GetNode()->Destroy();
    row->m_Name = own;
    row->Bind(*first);
    EXPECT_EQ(row->m_Name.Get(), first->Find("name")->Get<Text>()) << "a destroyed one counts as none";
    host->Destroy();
    first->Find("buy")->Get<YmUIButton>()->SimTouched(); // outlives its row
}

} // namespace

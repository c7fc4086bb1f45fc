/*
 * Lays out text in a box of fixed size and checks where lines break, when letters shrink, which
 * tags count as markup and how a text box takes typing. The fixture gives each test a fresh Text,
 * and Shown sets words and wrapping in one go and returns the lines. The editing tests hang that
 * same Text into a TextBox as its label and send input through frames.
 */
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/scene/Node.h"
#include "engine/text/Text.h"
#include "engine/text/TextBox.h"

#include <gtest/gtest.h>

namespace {

using Lines = std::vector<std::string>;

// At size 30 the 300 units hold ten full-width letters, and the expected breaks rest on that.
class TextTest : public testing::Test {
protected:
    Text* text = nullptr;
    void SetUp() override {
        Node* node = Node::New("text");
        node->SetRect({.extra = {300, 60}});
        text = node->Add<Text>();
        text->m_Font = Font::Make({"baloo-2/files/baloo-2-latin-800-normal.woff2"});
        text->m_Style.size = 30;
    }
    Lines Shown(std::string_view words, TextWrap wrap = TextWrap::On) {
        text->m_Wrap = wrap;
        text->SetText(words);
        return text->ShownLines();
    }
};

TEST_F(TextTest, BreaksAsTheLanguageWants) {
    // With this alignment a line takes as much as it can hold; the default evens lines out, as the
    // centred test shows.
    text->m_Align = 3;
    // The space at a break stays at the end of its line.
    EXPECT_EQ(Shown("Serve three pancakes, please"), (Lines{"Serve three ", "pancakes, please"}));
    EXPECT_EQ(Shown("one\ntwo"), (Lines{"one", "two"}));
    // Ten letters fit; a line neither begins with 。 nor ends with 「.
    EXPECT_EQ(Shown("一二三四五六七八九十。一二"), (Lines{"一二三四五六七八九", "十。一二"}));
    // The tenth place would fall to 「, which may not end a line, so the line closes after nine and
    // the bracket moves down with its word.
    EXPECT_EQ(Shown("一二三四五六七八九「十」"), (Lines{"一二三四五六七八九", "「十」"}));
    EXPECT_EQ(Shown("안녕하세요 여러분 반갑습니다").size(), 2u);
    EXPECT_EQ(Shown("Serve three pancakes, please", TextWrap::Off).size(), 1u);
    // Unbroken, the line is wider than the box.
    EXPECT_FALSE(text->Fits());

    const std::pair<const char*, Lines> kept[] = {
        {"お客さんが料理を待っています", {"お客さんが料理を", "待っています"}}, // words begin after hiragana
        {"特別なメニューをお客さんに", {"特別なメニューを", "お客さんに"}},
        {"今日の売上はこのお店の目標", {"今日の売上はこの", "お店の目標"}},
        {"できた！おいしいパンケーキ", {"できた！おいしい", "パンケーキ"}},
        {"On est en cuisine ! Vite", {"On est en cuisine ! ", "Vite"}},
        {"Bienvenue en cuisine !", {"Bienvenue en ", "cuisine !"}}, // a mark never begins a line
    };
    for (auto& [words, lines] : kept) EXPECT_EQ(Shown(words), lines);
}

// Runs with the fixture's alignment untouched. The thirteen letters that filled nine and four
// before are split seven and six here, and words that fit into one line are left alone.
TEST_F(TextTest, CentredLinesAreAboutEquallyLong) {
    EXPECT_EQ(Shown("Serves the next dish at once."), (Lines{"Serves the next ", "dish at once."}));
    EXPECT_EQ(Shown("一二三四五六七八九十。一二"), (Lines{"一二三四五六七", "八九十。一二"}));
    EXPECT_EQ(Shown("Serve three"), Lines{"Serve three"});
}

TEST_F(TextTest, GetsSmallerBeforeItBreaks) {
    // Letters may go down to three quarters, 22.5 instead of 30. Late breaks a line only when even
    // that is too wide, and if the lines then overflow, Fits says so.
    text->m_Shrink = 0.75f;
    EXPECT_EQ(Shown("Serve three pancakes", TextWrap::Late).size(), 1u);
    EXPECT_TRUE(text->Fits());
    EXPECT_LE(text->WordsSize().x, 300.5f);
    EXPECT_EQ(Shown("Serve three pancakes to the customer", TextWrap::Late).size(), 2u);
    EXPECT_TRUE(text->Fits());
    Shown("Serve three pancakes to the customer who has been waiting there for ten minutes", TextWrap::Late);
    EXPECT_FALSE(text->Fits());
}

// A tag disappears only when it is complete: known colour, opened and closed. Anything else is
// shown letter for letter, so a player's "1 < 2" survives.
TEST_F(TextTest, BrokenTagsAreWords) {
    const char* cases[][2] = {
        {"a <color=red>b</color> c", "a b c"},
        {"<b>a</b> <color=#ff00ff80>b</color>", "a b"},
        {"<color=nothing>a</color>", "<color=nothing>a</color>"},
        {"<b>open", "<b>open"},
        {"1 < 2 and 3 > 2", "1 < 2 and 3 > 2"},
        {"</b>", "</b>"},
    };
    // Wide enough that no case wraps, as each expects a single line.
    text->GetNode()->SetSize({2000, 60});
    for (auto& [written, shown] : cases) EXPECT_EQ(Shown(written), Lines{shown});
}

TEST_F(TextTest, GrowsWithItsWords) {
    text->m_FitWidth = text->m_FitHeight = true;
    text->m_MostWidth = 200;
    Shown("Tap");
    // Sizes are wanted at once, without waiting for a frame.
    Layout::Now(*text->GetNode());
    glm::vec2 small = text->GetNode()->Size();
    EXPECT_LT(small.x, 60);
    Shown("Tap on the pan before it burns");
    Layout::Now(*text->GetNode());
    EXPECT_LE(text->GetNode()->Size().x, 201);
    // The words are held at 200 wide and so have to grow downwards to at least two lines. The
    // single units are room for rounding.
    EXPECT_GE(text->GetNode()->Size().y, small.y * 2 - 1);
}

TEST_F(TextTest, APlayerWritesAName) {
    Node* node = Node::New("box");
    auto* box = node->Add<TextBox>();
    box->m_Label = Ref<Text>(text);
    box->m_Limit = 6;
    Lines ended;
    auto heard = box->m_OnEnded.Add([&](const std::string& name) { ended.push_back(name); });
    int backs = 0;
    EventSystem::Get().SetBackListener([&] { ++backs; });
    // Press and release each get a frame of their own, so the box sees both.
    auto press = [](Key key) {
        Input::SendKey(key, true);
        Frame::Step();
        Input::SendKey(key, false);
        Frame::Step();
    };
    // Without this flag Edit does nothing.
    box->m_Touch = false;
    box->Edit();
    EXPECT_FALSE(box->Editing());
    box->m_Touch = true;
    box->Edit();
    // Two letters and two burgers make 2 + 4 = 6, the limit; the third would make 8 and is dropped
    // whole.
    Input::SendText("小明🍔🍔🍔"); // a burger counts twice
    Frame::Step();
    EXPECT_EQ(box->GetText(), "小明🍔🍔");
    // The caret goes between the burgers, Backspace removes the one before it in one piece, and
    // the x takes its place.
    press(Key::Left);
    press(Key::Backspace);
    Input::SendText("x");
    Frame::Step();
    EXPECT_EQ(text->m_Text, "小明x🍔");
    press(Key::Back); // ends the editing, and nothing else
    EXPECT_FALSE(box->Editing());
    EXPECT_EQ(ended, Lines{"小明x🍔"});
    EXPECT_EQ(backs, 0);
    // Nobody is editing now, so the same key reaches the back listener.
    press(Key::Back);
    EXPECT_EQ(backs, 1);
}

TEST_F(TextTest, ALongLineSlidesWithItsCaret) {
    auto* box = Node::New("box")->Add<TextBox>();
    box->m_Label = Ref<Text>(text);
    text->m_Align = 3;
    // Measured once before editing, so it stays the fixed window while the words slide behind it.
    const Box room = text->GetNode()->WorldArea();
    auto sees = [&](int letter) { return room.Holds(text->GetNode()->ToWorld(text->LetterBox(letter).Centre())); };
    box->SetText(std::string(40, 'W'));
    box->Edit();
    // Forty letters are numbered 0 to 39, so 40 is the place after the last, where the caret
    // stands when editing begins. Ending brings the start of the line back into view.
    EXPECT_TRUE(sees(40) && !sees(0));
    box->End();
    EXPECT_TRUE(sees(0) && !sees(40));
}

} // namespace

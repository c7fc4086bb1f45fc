/*
 * Checks that each dialog can be seen in the gallery of tours, and that the screens on those tours
 * have no visible flaws. Dialog templates are collected from the classes and from the assets, then
 * matched against the stops by the end of their keys. The flaw finder is tried on small screens
 * with one known flaw each, and then runs over the tours in several languages and sizes.
 */
#include "app/dev/screens/Flaws.h"
#include "Await.h"
#include "engine/draw/Camera.h"
#include "engine/frame/Frame.h"
#include "engine/layout/Canvas.h"
#include "engine/scene/Template.h"
#include "ui/dialogs/YmUIDialog.h"

#include <fmt/format.h>
#include <gtest/gtest.h>
#include <set>

namespace {

// A template has to be prepared before its root can be searched or instantiated, so this waits for
// that and hands it back.
Ref<Template> Built(Ref<Template> made) {
    Await(made->Prepare());
    return made;
}

// Those that classes name, and those that a shared class is handed: a canvas of its own with a panel "Bg".
std::set<std::string> DialogTemplates() {
    std::set<std::string> keys;
    for (auto* type : DialogClass::All())
        for (std::string_view key : type->templates)
            if (key.starts_with("Assets/")) keys.emplace(key);
    for (std::string key : Assets::Keys()) {
        // The .xml ending is cut off first, so that these keys have the same form as those the
        // classes name and the set holds each template once.
        if (key.ends_with(".xml")) key.resize(key.size() - 4);
        if (!key.starts_with("Assets/") || !key.ends_with(".prefab")) continue;
        if (auto made = Built(Template::Read(key)); made->Root().Get<Canvas>() && made->Root().Find("Bg")) keys.insert(key);
    }
    std::erase_if(keys, [](auto& key) { return key.find("/GM/") != key.npos; }); // no player sees these
    return keys;
}

TEST(Screens, EveryDialogIsInTheGalleryUnderANameOfItsOwn) {
    const std::set<std::string> all = DialogTemplates();
    EXPECT_GT(all.size(), 100u);
    std::set<std::string> missing = all, names;
    for (const Tour& tour : Tour::All())
        for (auto& stop : tour.stops) {
            // The slash makes the whole file name match: a stop that shows "Shop" doesn't also
            // stand for "BigShop".
            auto shown = [&](const std::string& key) { return key.ends_with("/" + stop.shows + ".prefab"); };
            // insert tells whether the name is new, across all tours and not just within one.
            EXPECT_TRUE(names.insert(stop.name).second) << stop.name << " is there twice";
            EXPECT_LE(std::ranges::count_if(all, shown), 1) << "several keys end in " << stop.shows;
            std::erase_if(missing, shown);
        }
    for (auto& key : missing) ADD_FAILURE() << "no tour shows " << key << "; docs/screens.md says how";
}

TEST(Screens, TheCheckSeesEachKindOfFlaw) {
    // Each case is a piece of markup and a part of the message it must cause. The first has no
    // flaw and expects none.
    const char* cases[][2] = {
        {R"(<label text="Play"/> <button name="a" text="Go" at="0 -100"/>)", ""},
        {R"(<label text="Donaudampfschifffahrt" size="80 30"/>)", "leaves its box"},
        {R"(<label text="A long way home" wrap="Off" size="90 30" shrink="0.3"/>)", "shrinks to"},
        {R"(<label text="Level &#xE123;"/>)", "misses a letter"},
        {R"(<label text="Level {0}"/>)", "isn't filled in"},
        {R"(<label text="Lan_9100001"/>)", "is a bare id"},
        {R"(<label text="9100001"/>)", "is a bare id"},
        {R"(<label text="Far away" at="710 0"/>)", "leaves the screen"},
        {R"(<label name="a" text="One"/> <label text="Two" at="10 0"/>)", "runs into a"},
        {R"(<button name="a" at="700 0"/>)", "a is outside the screen"},
        {R"(<button name="a"/> <button name="b" at="120 0"/>)", "a is covered by b"},
    };
    Node::New("camera")->Add<Camera>()->m_Layers = LayerMask::All;
    Node* canvas = Node::New("canvas")->Add<Canvas>()->GetNode();
    canvas->SetLayer(Layer::UI);
    for (auto& [nodes, flaw] : cases) {
        Node* screen = Built(Template::Parse(fmt::format("<node>{}</node>", nodes), "case"))->Instantiate(canvas);
        screen->SetLayer(Layer::UI);
        // Two frames let the layout take effect before positions and sizes are judged.
        Frame::Steps(2);
        const std::vector<std::string> found = FlawsOf(*screen);
        // Exactly one finding is allowed, so a case also fails if another check reacts to it.
        EXPECT_EQ(found.size(), *flaw ? 1u : 0u) << nodes;
        for (auto& one : found) EXPECT_NE(one.find(flaw), one.npos) << one;
        screen->Destroy();
    }
}

void ExpectFlawless(const Tour& tour, std::string_view language, glm::ivec2 size) {
    for (auto& flaw : FlawsOf(tour, language, size)) ADD_FAILURE() << flaw;
}

// Names a test after the first stop of its tour. GoogleTest accepts only letters, digits and
// underscores there, so hyphens are replaced; a tour without stops would throw.
std::string NameOf(const testing::TestParamInfo<Tour>& tour) {
    std::string name = tour.param.stops.at(0).name;
    std::ranges::replace(name, '-', '_');
    return name;
}

class ScreensFit : public testing::TestWithParam<Tour> {};
TEST_P(ScreensFit, InGermanOnATablet) { ExpectFlawless(GetParam(), "ger", Tour::Tablet); } // the longest words, the least room
INSTANTIATE_TEST_SUITE_P(All, ScreensFit, testing::ValuesIn(Tour::All()), NameOf);

// A suite of its own, because an instantiation covers all the tests of a suite. This way the full
// round of languages and sizes carries the prefix "Long" and can be filtered apart from the quick
// one.
class ScreensFitEverywhere : public ScreensFit {};
TEST_P(ScreensFitEverywhere, InEachLanguageAndSize) {
    for (auto& language : Tour::Languages())
        for (glm::ivec2 size : {Tour::Phone, Tour::Tablet}) ExpectFlawless(GetParam(), language, size);
}
INSTANTIATE_TEST_SUITE_P(Long, ScreensFitEverywhere, testing::ValuesIn(Tour::All()), NameOf);

} // namespace

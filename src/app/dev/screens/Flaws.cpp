/*
 * Looks over a screen for texts and buttons a player couldn't read or reach. The constructor of
 * Inspection does all the work: texts first, then text renderers, then buttons, with the findings
 * gathered in m_Flaws. Geometry is compared in screen pixels, after OnScreen has projected a node
 * through a camera that shows its layer. The second FlawsOf repeats this at every stop of a tour
 * and puts the stop, language and size before each line.
 */
#include "app/dev/screens/Flaws.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/input/EventSystem.h"
#include "engine/layout/CanvasGroup.h"
#include "engine/layout/Mask.h"
#include "engine/layout/ScrollView.h"
#include "engine/scene/Node.h"
#include "engine/text/Text.h"
#include "engine/text/TextRenderer.h"
#include "ui/touch/YmUIButton.h"

#include <fmt/format.h>
#include <glm/common.hpp>
#include <regex>

namespace {

constexpr float Smallest = 2.f / 3; // of a text's size
constexpr float Slack = 2;          // screen pixels

// The first camera that shows the node's layer decides. The corners are sorted again after
// projection, since an axis may run the other way on the screen.
Box OnScreen(const Node& node, const Box& local) {
    for (Camera* camera : Camera::All()) {
        if (!camera->Shows(node.GetLayer())) continue;
        const glm::vec2 a = camera->ToScreen(node.ToWorld(local.min)), b = camera->ToScreen(node.ToWorld(local.max));
        return {glm::min(a, b), glm::max(a, b)};
    }
    return {};
}
Box OnScreen(const Node& node) { return OnScreen(node, node.Area()); }
Box WholeScreen() { return {{0, 0}, Screen::Size()}; }
// Both corners are drawn in by Slack first, so a small overhang passes: 0 to 100 within 1 to 99 is
// tested as 2 to 98 and holds.
bool Inside(const Box& inner, const Box& outer) { return outer.Holds(inner.min + Slack) && outer.Holds(inner.max - Slack); }

// One group below half alpha is enough, on the node or above it. Alphas aren't multiplied, so two
// groups at 0.6 don't count as faded. The last line catches nodes scaled down to almost nothing.
bool Faded(const Node& node) {
    for (const Node* above = &node; above; above = above->Parent())
        if (auto* group = above->Get<CanvasGroup>(); group && group->m_Alpha < 0.5f) return true;
    return OnScreen(node, {{0, 0}, {1, 1}}).Size().x < 0.01f;
}

// The rows of a list and the places of a map may lie anywhere and pass below other things: the player brings them into view.
const Node* ListOf(const Node& node) {
    // The search starts at the parent, so a scroll view isn't taken for its own row. Parts of the
    // view outside its content, such as a scroll bar beside it, give null.
    const auto* list = node.Parent() ? node.Parent()->FindUp<ScrollView>() : nullptr;
    return list && list->m_Content && node.IsBelow(list->m_Content.Get()) ? list->m_Content.Get() : nullptr;
}
// A node cut by a mask above it counts as scrolled away, and so does one off the screen if it
// belongs to a list or to a layer other than the interface. Other interface nodes off the screen
// get no such excuse and are reported.
bool ScrolledAway(const Node& node) {
    for (const Node* above = node.Parent(); above; above = above->Parent())
        if (above->Get<Mask>() && !Inside(OnScreen(node), OnScreen(*above))) return true;
    return (ListOf(node) || node.GetLayer() != Layer::UI) && !Inside(OnScreen(node), WholeScreen());
}

class Inspection {
public:
    explicit Inspection(Node& screen) : m_Screen(screen) {
        for (Text* text : screen.FindAllIn<Text>())
            if (text->m_Font && !text->m_Text.empty() && text->m_Colour.a > 0 && !Faded(*text->GetNode())) LookAt(*text);
        // These get the check of their words alone, not of size or place.
        for (TextRenderer* text : screen.FindAllIn<TextRenderer>())
            if (text->m_Font) Read(*text->GetNode(), text->m_Text, *text->m_Font);
        for (YmUIButton* button : screen.FindAllIn<YmUIButton>())
            if (const Node& node = *button->GetNode(); node.HasRect() && !Faded(node) && !ScrolledAway(node)) Try(node);
    }
    std::vector<std::string> m_Flaws;

private:
    struct Placed {
        const Node* node;
        std::string words;
        Box letters;
    };
    Node& m_Screen;
    std::vector<Placed> m_Placed;

    std::string Name(const Node& node) const {
        // Cuts off the screen's own path and the slash: below "Canvas/popup",
        // "Canvas/popup/Bg/title" becomes "Bg/title".
        return node.IsBelow(&m_Screen) && &node != &m_Screen ? node.Path().substr(m_Screen.Path().size() + 1) : node.Path();
    }
    void Say(const Node& node, std::string_view flaw) { m_Flaws.push_back(fmt::format("{} {}", Name(node), flaw)); }
    void Say(const Node& node, std::string_view flaw, std::string_view words) { Say(node, fmt::format("{}: \"{}\"", flaw, words)); }

    void Read(const Node& node, const std::string& words, const Font& font) {
        // The first finds placeholders left in the text, such as {}, {0} or {1:N0}. The second
        // finds Lan_12 anywhere, or a text of exactly seven digits, so a plain number of that
        // length is reported as well.
        static const std::regex mark(R"(\{\d*(:[^}]*)?\})"), id(R"(Lan_-?\d+|^\d{7}$)");
        if (!font.CanDraw(words)) Say(node, "misses a letter", words);
        if (std::regex_search(words, mark)) Say(node, "isn't filled in", words);
        if (std::regex_search(words, id)) Say(node, "is a bare id", words);
    }

    void LookAt(const Text& text) {
        const Node& node = *text.GetNode();
        const std::string words = fmt::format("{}", fmt::join(text.ShownLines(), ""));
        Read(node, words, *text.m_Font);
        const float line = text.LetterBox(0).Size().y, factor = line / text.m_Font->LineHeight(text.m_Style.size);
        if (factor < Smallest) Say(node, fmt::format("shrinks to {:.0f} %", factor * 100), words);
        // Returns before the text is placed, so it isn't compared with others.
        if (!text.Fits()) return Say(node, "leaves its box", words);
        if (ScrolledAway(node)) return;

        // A box that grows with its words holds them always, and may then be too large for its place.
        const Box letters = Letters(text, line);
        if (!Inside(letters, WholeScreen())) Say(node, "leaves the screen", words);
        // m_Placed holds just the texts seen earlier, so a pair is tested once. Both must lie in
        // the same list, or both in none, because rows may pass below fixed words.
        for (const Placed& other : m_Placed)
            if (other.words != words && ListOf(*other.node) == ListOf(node) && // the same words twice are an effect
                other.letters.Touches({letters.min + Slack, letters.max - Slack}))
                Say(node, "runs into " + Name(*other.node), words);
        m_Placed.push_back({&node, words, letters});
    }

    static Box Letters(const Text& text, float lineHeight) {
        const Node& node = *text.GetNode();
        const glm::vec2 size = text.WordsSize(), air{0, lineHeight * 0.2f}; // above the capitals and below the baseline
        // m_Align counts in rows of three from the top left, while y grows upwards. With 0 the
        // factors are (0, 1), left and top; with 4 they are (0.5, 0.5), the middle. Words of
        // 100x40 in a box of 200x100 thus start at (0, 60) or (50, 30).
        const glm::vec2 corner = node.Area().min + (node.Size() - size) * glm::vec2(text.m_Align % 3, 2 - text.m_Align / 3) * 0.5f;
        return OnScreen(node, {corner + air, corner + size - air});
    }

    void Try(const Node& button) {
        const Box area = OnScreen(button);
        if (Inside(WholeScreen(), area)) return; // the ground, which takes what taps are left
        if (!Inside(area, WholeScreen())) return Say(button, "is outside the screen");
        const Node* list = ListOf(button);
        // Tries the centre and the points halfway to each edge; one covered point is enough to
        // report the button.
        for (glm::vec2 part : {glm::vec2{0.5f, 0.5f}, {0.25f, 0.5f}, {0.75f, 0.5f}, {0.5f, 0.25f}, {0.5f, 0.75f}}) {
            const Ref<Node> top = EventSystem::HitTest(area.min + area.Size() * part).node;
            // A point is passed over if nothing is hit, if the hit is part of the button, or if a
            // list's button has something from outside the list on top.
            if (!top || top->IsBelow(&button) || (list && !top->IsBelow(list))) continue;
            if (EventSystem::LiesOver(*top, button)) return Say(button, "is covered by " + Name(*top));
        }
    }
};

} // namespace

std::vector<std::string> FlawsOf(Node& screen) { return Inspection(screen).m_Flaws; }

std::vector<std::string> FlawsOf(const Tour& tour, std::string_view language, glm::ivec2 size) {
    const std::string phone = fmt::format("{} {}x{}", language, size.x, size.y);
    std::vector<std::string> flaws;
    // An error ends the tour, but the flaws found so far are kept and its message becomes the last
    // line.
    try {
        tour.Walk(language, size, [&](const Tour::Stop& stop, Node& screen) {
            for (auto& flaw : FlawsOf(screen))
                flaws.push_back(fmt::format("{} ({}): {}", stop.name.empty() ? stop.shows : stop.name, phone, flaw));
        });
    } catch (const std::exception& error) { flaws.push_back(fmt::format("({}) {}", phone, error.what())); }
    return flaws;
}

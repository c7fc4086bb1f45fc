// A screen of 400 nodes: laid out, left alone, touched.
#include "engine/draw/Camera.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/input/EventSystem.h"
#include "engine/layout/Canvas.h"
#include "engine/layout/Image.h"
#include "engine/layout/LayoutGroup.h"
#include "engine/scene/Scene.h"
#include "engine/text/Text.h"

#include <benchmark/benchmark.h>

namespace {

// Builds the screen that all benchmarks here share: a column of 20 rows with 10 cells each, which
// makes 200 cells and 200 texts in them, plus 21 groups. The pointers belong to the scene and hold
// until the destructor resets the engine, so nothing may destroy these nodes earlier.
struct Screenful {
    Node* canvas;
    std::vector<LayoutGroup*> groups;
    std::vector<Text*> texts;

    Screenful() {
        ResetEngine();
        Time::UseSteps();
        Node::New("camera")->Add<Camera>();
        canvas = Node::New("canvas");
        canvas->Add<Canvas>();
        Ref<Font> font = Font::Make({"lilita-one/files/lilita-one-latin-400-normal.woff2"});
        // Makes a group under the parent and remembers it. The column is made first, so groups[0]
        // is the outermost.
        auto group = [&](Node* parent, bool vertical) {
            Node* node = Node::New("group", parent);
            node->SetRect({.extra = {100, 30}});
            groups.push_back(node->Add<LayoutGroup>());
            groups.back()->m_Vertical = vertical;
            groups.back()->m_FitWidth = groups.back()->m_FitHeight = true;
            return node;
        };
        Node* column = group(canvas, true);
        for (int i = 0; i < 20; ++i) {
            Node* row = group(column, false);
            for (int k = 0; k < 10; ++k) {
                Node* cell = Node::New("cell", row);
                cell->SetRect({.extra = {100, 30}});
                cell->Add<Image>();
                Node* words = Node::New("words", cell);
                // Anchors from 0 to 1 stretch the words over their whole cell.
                words->SetRect({.anchorMin = {0, 0}, .anchorMax = {1, 1}});
                Text* text = words->Add<Text>();
                text->m_Font = font, text->m_Touch = true;
                text->SetText("12");
                texts.push_back(text);
            }
        }
        // The first layout and the first drawing up of the texts happen here, not in the first
        // timed pass.
        Frame::Steps(3);
    }
    ~Screenful() { ResetEngine(); }
};

void LayOutAll(benchmark::State& state) {
    Screenful screen;
    for (auto _ : state) {
        for (auto* group : screen.groups) { // everything moves
            // The spacing swaps between two values, such as 0 and 9, so each pass has a real
            // change to lay out and the screen doesn't grow.
            group->m_Spacing = 9 - group->m_Spacing;
            group->MarkLayout(*group);
        }
        // Lays out at once, without a frame, so nothing else of a frame is in the figure.
        Layout::Now(*screen.canvas);
    }
}
BENCHMARK(LayOutAll)->Name("ui/layout of 400 nodes")->Unit(benchmark::kMicrosecond);

void IdleFrame(benchmark::State& state) {
    Screenful screen;
    for (auto _ : state) Frame::Step();
}
BENCHMARK(IdleFrame)->Name("ui/a frame in which nothing changes")->Unit(benchmark::kMicrosecond);

void CountUp(benchmark::State& state) {
    Screenful screen;
    int coins = 0;
    for (auto _ : state) {
        // The text differs in each pass, and gets wider at 10, 100 and so on. The other 199 stay
        // as they are.
        screen.texts[0]->SetText(std::to_string(++coins));
        benchmark::DoNotOptimize(screen.texts[0]->WordsSize());
        Frame::Step();
    }
}
BENCHMARK(CountUp)->Name("ui/a frame in which a number counts up")->Unit(benchmark::kMicrosecond);

void Touch(benchmark::State& state) {
    Screenful screen;
    // Nothing changes between the passes, so this is the cost of the search alone.
    for (auto _ : state) benchmark::DoNotOptimize(EventSystem::HitTest({700, 350}));
}
BENCHMARK(Touch)->Name("ui/hit test over 400 nodes")->Unit(benchmark::kMicrosecond);

} // namespace

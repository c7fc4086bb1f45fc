/*
 * Times three costs of the interface: binding a row to its nodes again, blurring the picture of
 * the screen, and changing the language under a great many words. Each benchmark resets the
 * engine, builds its nodes from a template, does the loading before the loop and resets the engine
 * again at the end.
 */
#include "Bench.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Window.h"
#include "engine/layout/Image.h"
#include "engine/scene/Template.h"
#include "engine/text/Text.h"
#include "ui/words/YmLanguageManager.h"

namespace {

// Ten members, each tied to a path below the bound node, with the empty path for the node itself.
// The template in BindARow has to contain all of these paths.
class TenMarks final : public Component, public Bound {
    COMPONENT(TenMarks)
    Child<Node> m_Self{this, ""}, m_A{this, "a"}, m_B{this, "a/b"};
    Child<Text> m_Name{this, "a/name"}, m_Price{this, "a/b/price"};
    Child<Image> m_Icon{this, "icon"};
    Tap m_OnBuy{this, "buy", &TenMarks::On}, m_OnInfo{this, "info", &TenMarks::On};
    Tap m_OnGift{this, "a/b/gift", &TenMarks::On};
    // Shares its node with m_OnBuy, so one button carries both a tap and a long press.
    LongPress m_OnHold{this, "buy", &TenMarks::On};
    void On() {}
};

void BindARow(benchmark::State& state) {
    ResetEngine();
    auto made = Template::Parse(
        R"(<node> <node name="a"> <node name="name"/> <node name="b"> <node name="price"/> <node name="gift"/> </node> </node>
        <node name="icon"/> <node name="buy"/> <node name="info"/> </node>)",
        "row");
    made->Prepare().Forget();
    Node* node = made->Instantiate();
    auto* row = node->Add<TenMarks>();
    row->Bind(*node);
    // The first Bind happened above, so the loop measures only binding again to a node that was
    // bound before.
    for (auto _ : state) row->Bind(*node, true);
    ResetEngine();
}
BENCHMARK(BindARow)->Unit(benchmark::kMicrosecond);

// What stands behind a popup.
void BlurTheScreen(benchmark::State& state) {
    ResetEngine();
    Time::UseSteps();
    Ref<Template> page;
    // The coroutine reaches page through the lambda's captures. That holds because Finish waits
    // inside this very statement, while the lambda still exists.
    Finish(Go([&]() -> Task<> { page = co_await Assets::Load<Template>("gallery/dialogs"); }));
    page->Instantiate();
    Frame::Steps(3);
    // The picture is taken once, outside the loop, so that only the blurring is timed.
    Screen::Shoot();
    for (auto _ : state) benchmark::DoNotOptimize(Screen::Blurred());
    // Lets go of the template before the reset; the end of the scope would come only after it.
    page = {};
    ResetEngine();
    Window::Close(); // or those that follow would rasterise
}
BENCHMARK(BlurTheScreen)->Unit(benchmark::kMillisecond);

void ChangeLanguage(benchmark::State& state) {
    ResetEngine();
    Time::UseSteps();
    Node::New("camera")->Add<Camera>();
    Ref<Template> page;
    Finish(Go([&]() -> Task<> { page = co_await Assets::Load<Template>("gallery/dialogs"); }));
    for (int i = 0; i < 10; ++i) page->Instantiate(); // more words than any screen has
    // One iteration is two changes, to "en" and to "ger", so the language differs from the one
    // before at each step and the time shown is that of both.
    for (auto _ : state)
        for (auto* language : {"en", "ger"}) Finish(YmLanguageManager::Instance().SetLanguage(language));
    page = {};
    ResetEngine();
}
BENCHMARK(ChangeLanguage)->Unit(benchmark::kMillisecond);

} // namespace

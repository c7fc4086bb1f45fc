/*
 * Shows one thing by itself in a window, or lists what can be shown. Pages and the wing register
 * themselves as they are constructed; Show then asks the wing first, next the pages, and at last
 * takes the name for a template or a part of the kit, which Open puts before a camera. The opening
 * runs as a task, and after that Show either shoots a strip, runs for a set time or runs until the
 * game quits.
 */
#include "engine/dev/Gallery.h"

#include "engine/core/Command.h"
#include "engine/core/Log.h"
#include "engine/dev/Strip.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Window.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/layout/Canvas.h"
#include "engine/layout/Graphic.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Puppet.h"
#include "engine/scene/Node.h"
#include "engine/scene/Template.h"

#include <fmt/format.h>
#include <algorithm>

namespace {

// Set to null before constructors of static objects run, so a wing in another file can register
// itself at any point of the start.
const GalleryWing* s_Wing = nullptr;

// Static within the function, so it exists as soon as the first page registers, whichever file is
// initialized first.
std::vector<const GalleryPage*>& Pages() {
    static std::vector<const GalleryPage*> pages;
    return pages;
}

// A template by its key, or a part of the kit as one would write it: "customer id='1004'". Gives the length of the clip
// that it plays.
Task<float> Open(std::string name, std::string state) {
    Node* eye = Node::New("camera");
    auto* camera = eye->Add<Camera>();
    camera->m_Layers = LayerMask::All;
    camera->m_Background = *Colour::Parse("#7CCFC3");
    // The callback holds a bare pointer, so the camera owns the subscription and it ends with the
    // camera's life. At an aspect of 4:3 the size becomes 5.4; from 2:1 on it stays at 3.6.
    camera->Own(
        Frame::On(Frame::Phase::LateUpdate, [camera] { camera->m_Size = std::max(3.6f, 7.2f / Screen::Aspect()); })); // all of the design

    Ref<Template> shown;
    if (Assets::Exists(name)) {
        shown = co_await Assets::Load<Template>(name);
    } else {
        shown = Template::Parse(fmt::format("<{}/>", name), "gallery");
        co_await shown->Prepare();
    }
    Node* parent = nullptr;
    // A canvas is made just for templates that hold a Graphic; others are instantiated without a
    // parent.
    if (shown->Root().FindIn<Graphic>(Search::All)) parent = Node::New("canvas")->Add<Canvas>()->GetNode();
    Node* node = shown->Instantiate(parent);
    node->SetActive(true);

    float seconds = 0;
    std::string known;
    for (auto* animator : node->FindAllIn<Animator>(Search::All)) {
        // Names are gathered from animators without the wanted state too, for the message below.
        for (auto& one : animator->States()) known += " " + one.name;
        if (!animator->HasState(state)) continue;
        animator->Play(state);
        // The longest clip counts when several animators or puppets play the state.
        if (auto* clip = animator->FindState(state)->clip.Raw()) seconds = std::max(seconds, clip->Seconds());
    }
    for (auto* puppet : node->FindAllIn<Puppet>(Search::All))
        for (auto& clip : puppet->Clips()) {
            known += " " + clip->Name();
            if (clip->Name() != state) continue;
            puppet->Play(state, true);
            seconds = std::max(seconds, clip->Seconds());
        }
    if (!state.empty() && seconds == 0) fmt::print("no state \"{}\", but:{}\n", state, known);
    co_return seconds;
}

int Show(const Arguments& arguments) {
    std::string name = arguments.Get("--gallery");
    auto* page = GalleryPage::Find(name);
    if (name.empty()) {
        // A copy, so that sorting for the list leaves the order of registration alone.
        auto pages = Pages();
        std::ranges::sort(pages, {}, &GalleryPage::name);
        for (auto* one : pages) fmt::print("  {:<12} {}\n", one->name, one->help);
        if (s_Wing) s_Wing->list();
        return 0;
    }
    // The wing goes first, so its name wins over a page of the same name. No exit code means that
    // the search goes on below.
    if (auto code = s_Wing ? s_Wing->show(name, arguments) : std::nullopt) return *code;
    bool strip = arguments.Has("--strip");
    if (strip) Time::UseSteps();
    Window::Start(arguments);
    float seconds = 0;
    bool open = false;
    // The task writes to locals of Show by reference, which is how the code below learns that it
    // is open and how long the clip lasts.
    Go([&]() -> Task<> {
        try {
            if (page) co_await page->open();
            else seconds = co_await Open(name, arguments.Get("--state"));
            open = true;
        } catch (const std::exception& error) {
            Log::Error("can't show {}: {}", name, error.what());
            Frame::Quit(1);
        }
    }).Forget();
    // A quit asked for by now, such as by a failed opening, ends it before any frame.
    if (Frame::Quits()) return 1;
    if (strip) {
        // Loading may take several frames; after 1000 the strip is shot with what is there.
        for (int frames = 0; !open && frames < 1000; ++frames) Frame::Step();
        float asked = std::strtof(arguments.Get("--at", "0").c_str(), nullptr);
        // A time above 0 from --at wins, then the length of the clip, then 2 seconds: a clip of
        // 1.5 seconds without --at gives 1.5.
        return Strip::Shoot(asked > 0 ? asked : seconds > 0 ? seconds : 2).WritePng(arguments.Get("--strip")) ? 0 : 1;
    }
    if (Time::Stepped() && !arguments.Has("--shot")) { // nobody could close it
        Frame::For(float(arguments.Number("--at", 10)));
        return 0;
    }
    return Frame::Run();
}

const Command gallery("--gallery", "[NAME]",
                      "shows a page, a screen, a template by its key or a part of the kit; without a name, lists them", Show);
// This and the next have no function of their own: Show reads them from its arguments.
const Command state("--state", "NAME", "what the template in the gallery plays");
const Command strip("--strip", "FILE", "writes twelve moments of the gallery side by side into one picture; --at says of how many seconds");

} // namespace

GalleryPage::GalleryPage(std::string_view name, std::string_view help, Task<> (*open)()) : name(name), help(help), open(open) {
    // The address is kept, so a page must live as long as the program may look it up.
    Pages().push_back(this);
}

const std::vector<const GalleryPage*>& GalleryPage::All() { return Pages(); }

const GalleryPage* GalleryPage::Find(std::string_view name) {
    auto found = std::ranges::find(Pages(), name, &GalleryPage::name);
    return found == Pages().end() ? nullptr : *found;
}

GalleryWing::GalleryWing(decltype(list) list, decltype(show) show) : list(list), show(show) { s_Wing = this; }

#include "engine/Gallery.h"

#include "engine/Command.h"
#include "engine/Frame.h"
#include "engine/Time.h"
#include "engine/Window.h"

#include <algorithm>
#include <fmt/format.h>

namespace {

std::vector<const GalleryPage*>& Pages() {
    static std::vector<const GalleryPage*> pages;
    return pages;
}

int Show(const Arguments& arguments) {
    auto* page = GalleryPage::Find(arguments.Get("--gallery"));
    if (!page) {
        auto pages = Pages();
        std::ranges::sort(pages, {}, &GalleryPage::name);
        for (auto* one : pages) fmt::print("  {:<12} {}\n", one->name, one->help);
        return arguments.Get("--gallery").empty() ? 0 : 2;
    }
    Window::Start(arguments);
    page->open().Forget();
    if (Time::Stepped() && !arguments.Has("--shot")) { // nobody could close it
        Frame::For(float(arguments.Number("--at", 10)));
        return 0;
    }
    return Frame::Run();
}

const Command gallery("--gallery", "[NAME]", "a page that shows a piece of the game; without a name, lists them", Show);

} // namespace

GalleryPage::GalleryPage(std::string_view name, std::string_view help, Task<> (*open)()) : name(name), help(help), open(open) { Pages().push_back(this); }

const std::vector<const GalleryPage*>& GalleryPage::All() { return Pages(); }

const GalleryPage* GalleryPage::Find(std::string_view name) {
    auto found = std::ranges::find(Pages(), name, &GalleryPage::name);
    return found == Pages().end() ? nullptr : *found;
}

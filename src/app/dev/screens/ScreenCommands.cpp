// The game's screens on the command line: in the gallery, on sheets, and checked.
#include "app/dev/screens/Flaws.h"
#include "app/dev/screens/Sheets.h"
#include "engine/core/Log.h"
#include "engine/dev/Gallery.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Window.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"

#include <fmt/format.h>
#include <algorithm>

namespace {

const Command languageOption("--language", "CODE", "of the gallery's screens: en, ger, fr, es, ptbr, zhcn, zhtw, jp, ko");
const Command onlyOption("--only", "WORD", "--sheets and --fit take the tours with this word in their path or in a screen's name");

glm::ivec2 SizeOf(const Arguments& arguments) {
    glm::ivec2 size = Tour::Phone;
    // What can't be read keeps the phone's value: "800" alone changes the width and leaves the
    // height.
    std::sscanf(arguments.Get("--size").c_str(), "%dx%d", &size.x, &size.y);
    return size;
}

void Hush(const Arguments& arguments) {
    if (!arguments.Has("--verbose")) Log::PrintFrom(Log::Level::Error);
}

std::vector<Tour> Chosen(const Arguments& arguments) {
    auto has = [word = arguments.Get("--only")](const std::string& text) { return text.find(word) != text.npos; };
    std::vector<Tour> tours = Tour::All();
    // A tour is kept or dropped whole: one matching stop name brings along all its other stops.
    std::erase_if(tours, [&](auto& tour) { return !has(tour.file) && std::ranges::none_of(tour.stops, has, &Tour::Stop::name); });
    return tours;
}

// Turns an error into a printed line and false. It catches std::exception alone, so the Left that
// Show throws passes through.
bool Walk(const Tour& tour, const Arguments& arguments, const Tour::Visit& visit) {
    Hush(arguments);
    try {
        tour.Walk(arguments.Get("--language", "en"), SizeOf(arguments), visit);
        return true;
    } catch (const std::exception& error) {
        fmt::print(stderr, "{}\n", error.what());
        return false;
    }
}

void List() {
    for (const Tour& tour : Tour::All()) {
        fmt::print("{}\n", tour.file.string());
        for (auto& stop : tour.stops) fmt::print("  {:<26} {}\n", stop.name, stop.shows);
    }
}

// Gives the exit code: a written picture gives 0, a failed one 1. --shot goes before --headless,
// which ends at once; without either, the window opens and the game runs until it quits.
int Stay(const Arguments& arguments) {
    if (arguments.Has("--shot")) return !Screen::Shoot().WritePng(arguments.Get("--shot"));
    if (arguments.Has("--headless")) return 0;
    Time::UseSteps(Time::FixedStep, true);
    Window::Start(arguments);
    return Frame::Run();
}

// The way there passes unseen; from then on it is the game.
std::optional<int> Show(const std::string& name, const Arguments& arguments) {
    // Must not derive from std::exception, or Walk would take it for a failure and the exit code
    // would be lost.
    struct Left { // ends the tour early
        int code;
    };
    for (const Tour& tour : Tour::All()) {
        if (!std::ranges::count(tour.stops, name, &Tour::Stop::name)) continue;
        if (arguments.Has("--shot")) Window::OpenHidden();
        try {
            Walk(tour, arguments, [&](const Tour::Stop& stop, Node&) {
                // Stay runs inside the visit, while the tour is still at this stop. The throw
                // follows when the player is done and carries the code out.
                if (stop.name == name) throw Left{Stay(arguments)};
            });
            // Reached when the walk ended without coming to the stop.
            return 1;
        } catch (const Left& left) { return left.code; }
    }
    return std::nullopt;
}

int WriteSheets(const Arguments& arguments) {
    Window::OpenHidden();
    Sheets sheets(arguments.Get("--sheets"));
    bool whole = true;
    auto shoot = [&](const Tour::Stop& stop, Node&) {
        // Stops without a name get no picture.
        if (!stop.name.empty()) sheets.Shoot(stop.name);
    };
    // &= still calls Walk after a failure, so one broken tour doesn't keep the others from being
    // shot.
    for (const Tour& tour : Chosen(arguments)) whole &= Walk(tour, arguments, shoot);
    // Comes after all the tours, because it resets the engine to draw the sheets.
    sheets.Write();
    return !whole;
}

int Check(const Arguments& arguments) {
    const auto languages = arguments.Has("--language") ? std::vector{arguments.Get("--language")} : Tour::Languages();
    const auto sizes = arguments.Has("--size") ? std::vector{SizeOf(arguments)} : std::vector{Tour::Phone, Tour::Tablet};
    // Needed here because this path goes through FlawsOf and not through Walk above.
    Hush(arguments);
    std::size_t screens = 0, flaws = 0;
    for (const Tour& tour : Chosen(arguments)) {
        // Counted once for each tour, however many languages and sizes follow. Two languages in
        // two sizes walk it four times.
        screens += tour.stops.size();
        for (auto& language : languages)
            for (glm::ivec2 size : sizes)
                for (auto& flaw : FlawsOf(tour, language, size)) fmt::print("{}\n", flaw), ++flaws;
    }
    fmt::print("{} screens, {} languages, {} sizes: {} flaws\n", screens, languages.size(), sizes.size(), flaws);
    // Any flaw makes the exit code 1, and a tour that broke off counts as one.
    return flaws > 0;
}

const GalleryWing screens(List, Show);
const Command sheets("--sheets", "FOLDER", "writes every screen of the gallery, alone and nine to a sheet; with --language, --size",
                     WriteSheets);
const Command fit("--fit", "", "reports texts that don't fit and buttons out of reach, on every screen in all languages and two sizes",
                  Check);

} // namespace

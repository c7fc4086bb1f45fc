#pragma once
#include "engine/frame/Task.h"

struct Arguments;

// A small page that shows what a piece of the game can do: ./play --gallery NAME. Registered where it is defined:
//     static const GalleryPage page("draw", "pictures, depths and letters", Open);
struct GalleryPage {
    std::string_view name, help;
    Task<> (*open)(); // fills the empty scene

    GalleryPage(std::string_view name, std::string_view help, Task<> (*open)());
    static const std::vector<const GalleryPage*>& All();
    static const GalleryPage* Find(std::string_view name);
};

// What a higher room shows beside the pages, and starts by itself: the screens of the game. There is one at most.
struct GalleryWing {
    void (*list)();
    std::optional<int> (*show)(const std::string& name, const Arguments& arguments); // the exit code; none: it has no such thing

    GalleryWing(decltype(list) list, decltype(show) show);
};

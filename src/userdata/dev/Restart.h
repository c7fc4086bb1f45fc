#pragma once
#include "engine/files/Files.h"
#include "engine/frame/DateTime.h"

#include <functional>

// The end of the game and its next start, in one process. No scene is open after it.
struct Restart {
    Files::Path folder = Files::DataFolder();
    bool samePhone = true;         // it answers as it was told to
    std::function<void()> between; // while no game runs
    std::optional<DateTime> time;  // UTC; none: at once
    std::uint64_t seed = 1;

    static void Quit(); // in good order, before the next start
    static void Start(const Restart& how);
    static void Kill(Restart how); // and start: nobody hears of the end, and the save stays as it is now
};

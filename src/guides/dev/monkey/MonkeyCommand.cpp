// ./play --headless --monkey 20000 --seed 7
#include "engine/core/Command.h"
#include "engine/draw/Screen.h"
#include "engine/files/Files.h"
#include "guides/dev/monkey/Monkey.h"
#include "userdata/saves/YmSaveManager.h"

namespace {

int LetLoose(const Arguments& arguments) {
    const int touches = arguments.Number("--monkey", 0), seed = arguments.Number("--seed", 1);
    const Files::Path save = arguments.Get("--data");
    if (touches < 1 || !(save.empty() || std::filesystem::is_directory(save)))
        return fmt::print(stderr, "it is written like: --monkey 20000 --seed 7 --data FOLDER\n"), 2;
    Files::UseEmptyDataFolder();
    if (!YmSaveManager::StartGame(arguments)) return 1;
    if (!arguments.Has("--verbose")) Log::PrintFrom(Log::Level::Error);

    Files::Path file = std::filesystem::temp_directory_path() / fmt::format("monkey-{}.play", seed);
    fmt::print("this repeats it: ./play --headless {}\n", file.string()); // now, for a crash prints nothing
    std::fflush(stdout);
    try {
        Monkey monkey(file, seed, save);
        monkey.Run(touches);
        fmt::print("{} touches on {} things, and the player goes on\n", touches, monkey.ThingsTouched());
        return 0;
    } catch (const std::exception& error) {
        const bool shown = Screen::Shoot().WritePng(file.replace_extension(".png"));
        fmt::print(stderr, "{}\n{}", error.what(), shown ? "  how it looked: " + file.string() + "\n" : "");
        return 1;
    }
}

const Command monkey("--monkey", "N", "so many random touches; with --data on a copy of that save", LetLoose);

} // namespace

#include "engine/files/LogFile.h"

#include "engine/core/Log.h"
#include "engine/files/Files.h"

#include <cstdio>

static const Command verbose("--verbose", "", "prints all that goes to game.log in the data folder, not only errors");

void LogFile::Start(const Arguments& arguments) {
    static std::FILE* file = nullptr; // open until the process ends
    if (file || arguments.Has("--headless") || !arguments.rest.empty()) return;
    const Files::Path path = Files::DataFolder() / "game.log";
    std::error_code firstRun;
    std::filesystem::rename(path, Files::DataFolder() / "game.previous.log", firstRun);
    if (!(file = std::fopen(path.c_str(), "w"))) return;
    std::setvbuf(file, nullptr, _IOLBF, 0); // a crash keeps its last words
    Log::Listen([](Log::Level level, std::string_view text) {
        constexpr const char* marks[] = {"", "warning: ", "error: "};
        std::fputs(fmt::format("{}{}\n", marks[int(level)], text).c_str(), file);
    });
    if (!arguments.Has("--verbose")) Log::PrintFrom(Log::Level::Error);
}

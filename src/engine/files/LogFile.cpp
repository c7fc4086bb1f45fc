#include "engine/files/LogFile.h"

#include "engine/core/Log.h"
#include "engine/files/Files.h"

#include <cstdio>
#include <mutex>

static const Command verbose("--verbose", "", "prints all that goes to game.log in the data folder, not only errors");

namespace {

constexpr long LongestLog = 4 << 20; // a game may run for weeks

struct Writer {
    Files::Path folder = Files::DataFolder();
    std::FILE* file = nullptr;
    std::mutex mutex; // workers log too

    bool Begin() {
        if (file) std::fclose(file);
        std::error_code firstRun;
        std::filesystem::rename(folder / "game.log", folder / "game.previous.log", firstRun);
        file = std::fopen((folder / "game.log").c_str(), "w");
        if (file) std::setvbuf(file, nullptr, _IOLBF, 0); // a crash keeps its last words
        return file;
    }
    void Write(Log::Level level, std::string_view text) {
        constexpr const char* marks[] = {"", "warning: ", "error: "};
        std::lock_guard lock(mutex);
        if (file && std::ftell(file) >= LongestLog) Begin();
        if (file) std::fputs(fmt::format("{}{}\n", marks[int(level)], text).c_str(), file);
    }
};

} // namespace

void LogFile::Start(const Arguments& arguments) {
    static Writer* writer = nullptr; // until the process ends
    if (writer || arguments.Has("--headless") || !arguments.rest.empty()) return;
    writer = new Writer;
    if (!writer->Begin()) return;
    Log::Listen([](Log::Level level, std::string_view text) { writer->Write(level, text); });
    if (!arguments.Has("--verbose")) Log::PrintFrom(Log::Level::Error);
}

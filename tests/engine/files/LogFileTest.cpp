#include "engine/files/LogFile.h"

#include "engine/core/Log.h"
#include "engine/files/Files.h"

#include <gtest/gtest.h>

namespace {

// A process of its own, which ends without closing anything.
[[noreturn]] void RunOnce(int run, const Arguments& arguments) {
    Log::PrintFrom(Log::Level::Info);
    LogFile::Start(arguments);
    Log::Warning("run {}", run);
    std::_Exit(0);
}

TEST(LogFile, KeepsTheLastTwoRunsAndTheTerminalQuiet) {
    Files::UseEmptyDataFolder();
    EXPECT_EXIT(RunOnce(1, {}), testing::ExitedWithCode(0), "^$");
    EXPECT_EXIT(RunOnce(2, {}), testing::ExitedWithCode(0), "^$");
    EXPECT_EXIT(RunOnce(3, {.options = {{"--verbose", ""}}}), testing::ExitedWithCode(0), "run 3");
    EXPECT_EXIT(RunOnce(4, {.options = {{"--headless", ""}}}), testing::ExitedWithCode(0), "run 4");
    EXPECT_EQ(Files::Read(Files::DataFolder() / "game.log"), "warning: run 3\n");
    EXPECT_EQ(Files::Read(Files::DataFolder() / "game.previous.log"), "warning: run 2\n");
}

TEST(LogFile, ALongRunKeepsItsLastLinesOnly) {
    Files::UseEmptyDataFolder();
    auto run = [] {
        LogFile::Start({});
        for (int line = 0; line < 20; ++line) Log::Warning("{}", std::string(1 << 20, 'x'));
        Log::Warning("last");
        std::_Exit(0);
    };
    EXPECT_EXIT(run(), testing::ExitedWithCode(0), "");
    EXPECT_EQ(Files::Read(Files::DataFolder() / "game.log"), "warning: last\n");
    EXPECT_LT(std::filesystem::file_size(Files::DataFolder() / "game.previous.log"), 5u << 20);
}

} // namespace

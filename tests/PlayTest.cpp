// Runs all of tests/plays, as ./play does.
#include "config/game/AddressableAssetManager.h"
#include "engine/core/Random.h"
#include "engine/dev/Play.h"
#include "engine/draw/Screen.h"
#include "engine/files/Files.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "ExpectError.h"
#include "userdata/saves/YmSaveManager.h"

#include <gtest/gtest.h>
#include <fstream>

namespace {

// Plays one file in a fresh engine and returns what was logged. Clock, random seed and empty data
// folder are set before the services start, so that these find the same state in each run.
// `drawing` is held here to last as long as the play.
std::vector<std::string> RunPlay(const std::filesystem::path& file, Subscription drawing = {}) {
    std::vector<std::string> log;
    int listener = Log::Listen([&](Log::Level, std::string_view text) {
        auto folder = text.find(Files::DataFolder().string()); // another one each time
        // Cuts the text where the folder's path begins, as two runs couldn't be compared
        // otherwise. Without the path, npos keeps all of it.
        log.emplace_back(text.substr(0, folder));
    });
    ResetEngine();
    Time::UseFixedStart();
    Random::Shared().Seed(1);
    Files::UseEmptyDataFolder();
    YmSaveManager::StartGameServices();
    AddressableAssetManager::Instance().LoadTables().Forget();
    try {
        Play play(file);
        for (auto& error : play.ExpectedErrors()) ExpectError(error);
        // An error becomes a failure here instead of leaving the function, so the engine is still
        // reset and the listener removed. The listener writes into the local log and mustn't
        // outlive it.
        play.Run();
    } catch (const std::exception& error) { ADD_FAILURE() << error.what(); }
    drawing.End();
    ResetEngine();
    Log::Unlisten(listener);
    return log;
}

class PlayTest : public testing::TestWithParam<std::string> {};

TEST_P(PlayTest, RunsToItsEnd) { RunPlay(GetParam()); }

std::vector<std::string> PlaysIn(const char* folder) {
    std::vector<std::string> files;
    // Doesn't go into subfolders, which is why the long plays have a suite of their own.
    for (auto& entry : std::filesystem::directory_iterator(folder))
        if (entry.path().extension() == ".play") files.push_back(entry.path());
    // A directory gives its files in no fixed order; sorting keeps the order of the tests the
    // same.
    std::ranges::sort(files);
    return files;
}
// GoogleTest takes letters, digits and underscores in a name, and each name once:
// "kitchen-touch.play" becomes "kitchen_touch", so no second file may differ from it just by '_'
// for '-'.
std::string NameOfPlay(const testing::TestParamInfo<std::string>& play) {
    std::string name = std::filesystem::path(play.param).stem();
    std::ranges::replace(name, '-', '_');
    return name;
}
INSTANTIATE_TEST_SUITE_P(All, PlayTest, testing::ValuesIn(PlaysIn("tests/plays")), NameOfPlay);
INSTANTIATE_TEST_SUITE_P(Long, PlayTest, testing::ValuesIn(PlaysIn("tests/plays/long")), NameOfPlay);

TEST(PlayFileTest, GivesTheSameLogEachTime) {
    auto first = RunPlay("tests/plays/list.play");
    EXPECT_EQ(RunPlay("tests/plays/list.play"), first);
    ResetEngine();
    // The third run also shoots the screen at every 30th frame. Its log must equal the first one,
    // so drawing may not change how the game goes.
    auto draws = [] {
        if (Frame::Number() % 30 == 0) Screen::Shoot();
    };
    EXPECT_EQ(RunPlay("tests/plays/list.play", Frame::On(Frame::Phase::Draw, draws)), first);
}

// What a play says when it fails.
TEST(PlayFileTest, TellsWhatIsWrong) {
    // Runs a play of this text and returns the message of its error. A play that runs through
    // gives an empty one, which contains none of the expected parts.
    auto fails = [](std::string_view text) {
        auto file = Files::DataFolder() / "wrong.play";
        std::ofstream(file) << text;
        ResetEngine();
        Time::UseFixedStart();
        std::string what;
        try {
            Play(file).Run();
        } catch (const std::exception& error) { what = error.what(); }
        ResetEngine();
        return what;
    };
    const char* cases[][2] = {
        {"open kitchen-touch\ntap btn_popup\ntap pot", "canvas/popup lies on top of kitchen-touch(Clone)/kitchen/pot"},
        {"open ui\njump 3 m", ":2: no command \"jump 3 m\""},
        {"open ui\ntap btn_none", "no active node \"btn_none\""},
        {"open ui\nexpect text coins 7", "it shows \"12,450\""},
        {"open ui\nuntil popup_win 0.5", "didn't come within 0.5 seconds"},
        {"open ui\nexpect error \"no picture\"", "no such error came"},
        {"open", "open PLACE"},
    };
    // The play runs a second time for the message, but just on a failure: GoogleTest evaluates
    // what follows << only then.
    for (auto& [text, part] : cases) EXPECT_NE(fails(text).find(part), std::string::npos) << fails(text);
}

} // namespace

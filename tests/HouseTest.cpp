/*
 * Reads the sources as text and fails where an include or a word breaks the layering of the code.
 * Most tests share one walk over the includes below src and differ in what they allow; another
 * looks for event names from the data tables. Paths are relative, so the tests must run from the
 * project's root.
 */
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

#include <filesystem>
#include <fstream>

// The rules of the house that no compiler checks.

namespace fs = std::filesystem;

namespace {

// The order is the rule: a room may include itself and those before it. A new folder under src is
// checked once it is listed here.
const std::vector<std::string> Rooms = {"engine",  "foundation", "ui",  "config", "platform", "userdata",   "level",
                                        "economy", "levelflow",  "app", "map",    "guides",   "activities", "spare"};

// Calls `see` with the file and the path between the quotes or brackets. The line must begin with
// #include; an indented one is passed over.
template <class See>
void EachInclude(See see) {
    for (auto& file : fs::recursive_directory_iterator("src")) {
        if (!file.is_regular_file()) continue;
        std::ifstream text(file.path());
        for (std::string line; std::getline(text, line);)
            if (line.starts_with("#include"))
                see(file.path(), line.substr(line.find_first_of("<\"") + 1, line.find_last_of(">\"") - line.find_first_of("<\"") - 1));
    }
}

TEST(House, RoomsIncludeOnlyLowerRooms) {
    // The place in Rooms: ui is 2 and config 3, so config may include ui, but ui including config
    // fails.
    auto number = [](const std::string& room) { return std::ranges::find(Rooms, room) - Rooms.begin(); };
    int seen = 0;
    EachInclude([&](const fs::path& file, const std::string& included) {
        // A file's path begins with "src", so its room is the second part; an included path begins
        // with the room itself.
        std::string from = std::next(file.begin())->string(), to = *fs::path(included).begin();
        if (std::ranges::count(Rooms, from) && std::ranges::count(Rooms, to) && included != to) { // <map> is no room
            ++seen;
            EXPECT_LE(number(to), number(from)) << file << " includes " << included;
        }
    });
    // Without this the test would also pass if the walk no longer recognised any includes.
    EXPECT_GT(seen, 50);
}

TEST(House, OnlyDevelopersToolsIncludeEachOther) {
    // Compares whole parts of the path, so a folder "device" doesn't count as "dev".
    auto inDev = [](const fs::path& path) { return std::ranges::count(path, fs::path("dev")) > 0; };
    EachInclude([&](const fs::path& file, const std::string& included) {
        if (inDev(included)) EXPECT_TRUE(inDev(file) || file == "src/main.cpp") << file << " includes " << included;
    });
}

TEST(House, TheRulesOfALevelDontKnowItsDisplay) {
    EachInclude([](const fs::path& file, const std::string& included) {
        if (file.string().starts_with("src/level/rules/")) EXPECT_FALSE(included.starts_with("level/display/")) << file;
    });
}

// Deleting an event's folder and rows leaves a game that builds and runs.
TEST(House, TheFrameKnowsNoEventByName) {
    auto read = [](const fs::path& file) { return std::string(std::istreambuf_iterator<char>(std::ifstream(file).rdbuf()), {}); };
    std::vector<std::string> words;
    for (auto* table : {"content/Assets/Kitchen/CD/Assets/PopupDataConfig.asset.json", "content/gallery/entries/samples.json"})
        for (auto rows = nlohmann::json::parse(read(table)); auto& row : rows["data"])
            words.push_back(row["id"].dump()), words.push_back(row["resourceName"].dump());
    for (auto* folder : {"src/economy/calendar", "src/economy/icons", "src/map", "src/app", "src/levelflow"})
        for (auto& file : fs::recursive_directory_iterator(folder)) {
            // A folder gives an empty text, in which no word is found.
            std::string text = file.is_regular_file() ? read(file) : "";
            for (auto& word : words) EXPECT_EQ(text.find(word), text.npos) << file << " knows " << word;
        }
}

TEST(House, LibrariesStayInTheEngine) {
    for (const char* name : {"SDL", "curl/", "zlib.h", "png.h", "lz4"})
        EachInclude([&](const fs::path& file, const std::string& included) {
            // Headers of the engine are refused as well: through them a library would reach every
            // file that includes them.
            if (included.starts_with(name))
                EXPECT_TRUE(file.string().starts_with("src/engine/") && file.extension() == ".cpp") << file << " includes " << included;
        });
}

} // namespace

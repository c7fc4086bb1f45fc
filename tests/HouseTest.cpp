#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

// The rules of the house that no compiler checks.

namespace fs = std::filesystem;

namespace {

const std::vector<std::string> Rooms = {"engine",  "foundation", "ui",  "config", "platform", "userdata",  "level",
                                        "economy", "levelflow",  "app", "map",    "guides",   "activities"};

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
    auto number = [](const std::string& room) { return std::ranges::find(Rooms, room) - Rooms.begin(); };
    int seen = 0;
    EachInclude([&](const fs::path& file, const std::string& included) {
        std::string from = std::next(file.begin())->string(), to = *fs::path(included).begin();
        if (std::ranges::count(Rooms, from) && std::ranges::count(Rooms, to) && included != to) { // <map> is no room
            ++seen;
            EXPECT_LE(number(to), number(from)) << file << " includes " << included;
        }
    });
    EXPECT_GT(seen, 50);
}

TEST(House, OnlyDevelopersToolsIncludeEachOther) {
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

TEST(House, LibrariesStayInTheEngine) {
    for (const char* name : {"SDL", "curl/", "zlib.h", "png.h", "lz4"})
        EachInclude([&](const fs::path& file, const std::string& included) {
            if (included.starts_with(name))
                EXPECT_TRUE(file.string().starts_with("src/engine/") && file.extension() == ".cpp") << file << " includes " << included;
        });
}

} // namespace

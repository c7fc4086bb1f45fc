#include "engine/files/BakedIndex.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <array>
#include <cstdlib>
#include <fstream>
#include <iterator>
#include <map>

namespace fs = std::filesystem;

// Bakes a small folder of content of its own.
class Baker : public testing::Test {
protected:
    void SetUp() override {
        std::string name = (fs::temp_directory_path() / "baker-XXXXXX").string();
        ASSERT_TRUE(mkdtemp(name.data()));
        folder = name;
        fs::create_directories(folder / "content/kit");
        fs::copy("content/kit/kit.svg", folder / "content/kit/kit.svg");
        Write(
            "Assets/Kitchen/A/red.png.svg",
            R"(<svg width="40" height="20" data-slices="10 0 10 0" data-bleed="2 0 2 0"><rect x="-2" width="44" height="20" fill="#f00"/></svg>)");
        Write("Assets/Kitchen/A/pictures.txt", "# name source size\ncoin.png #coin 80\nbig.png part:button?c=blue 800x84\n");
        Write("Assets/Kitchen/Sound/ui/tick.ogg.sox", "# 1 interface: a tick\nsynth 0.2 sine 800\n");
        Write("texts/a.json",
              R"({"7": {"en": "Hi", "zhcn": "a", "zhtw": "b", "jp": "c", "ko": "d", "fr": "e", "es": "f", "ptbr": "g", "ger": "Hallo"}})");
    }
    void TearDown() override { fs::remove_all(folder); }

    void Write(const std::string& name, std::string_view text) {
        fs::create_directories((folder / "content" / name).parent_path());
        std::ofstream(folder / "content" / name) << text;
    }
    static std::string Read(const fs::path& file) {
        std::ifstream in(file, std::ios::binary);
        return {std::istreambuf_iterator<char>(in), {}};
    }

    // What the baker says, and "failed" behind it when it does.
    std::string Bake() {
        fs::path program = fs::read_symlink("/proc/self/exe").parent_path() / "bake", log = folder / "log";
        std::string command = "'" + program.string() + "' --content '" + (folder / "content").string() + "' --out '" +
                              (folder / "out").string() + "' >'" + log.string() + "' 2>&1";
        bool failed = std::system(command.c_str()) != 0;
        return Read(log) + (failed ? "failed" : "");
    }
    std::map<fs::path, fs::file_time_type> Written() {
        std::map<fs::path, fs::file_time_type> times;
        for (auto& entry : fs::recursive_directory_iterator(folder / "out")) times[entry.path()] = fs::last_write_time(entry);
        return times;
    }

    fs::path folder;
};

TEST_F(Baker, BakesWhatTheEngineReads) {
    ASSERT_EQ(Bake().find("failed"), std::string::npos) << Read(folder / "log");
    BakedIndex index = BakedIndex::Read(Read(folder / "out/index.txt"));
    std::map<std::string, BakedPicture> pictures;
    for (const BakedPicture& p : index.pictures) pictures[p.key] = p;
    ASSERT_EQ(pictures.size(), 3u);

    const BakedPicture& red = pictures["Assets/Kitchen/A/red.png"];
    EXPECT_EQ(red.width, 40);
    EXPECT_EQ(red.piece.width, 66); // 1.5 pixels for each, with what sticks out
    EXPECT_EQ(red.slices, (std::array<float, 4>{10, 0, 10, 0}));
    const BakedPage& page = index.pages.at(size_t(red.piece.page));
    std::vector<uint8_t> pixels = LoadPage(folder / "out", page);
    ASSERT_FALSE(pixels.empty());
    for (int x : {-1, 0, 33, 66}) { // up to one pixel outside, which scaling mixes in
        const uint8_t* p = &pixels[4 * size_t((red.piece.y + 5) * page.width + red.piece.x + x)];
        EXPECT_EQ((std::array{p[0], p[1], p[2], p[3]}), (std::array<uint8_t, 4>{255, 0, 0, 255})) << x;
    }
    const BakedPicture& coin = pictures["Assets/Kitchen/A/coin.png"];
    EXPECT_EQ(coin.small.width, 60);
    EXPECT_EQ(index.pages.at(size_t(pictures["Assets/Kitchen/A/big.png"].piece.page)).width, 1200); // large ones stay alone

    ASSERT_EQ(index.sounds.size(), 1u);
    EXPECT_NEAR(index.sounds[0].seconds, 0.2, 0.05);
    EXPECT_TRUE(Read(folder / "out" / index.sounds[0].key).starts_with("OggS"));
    EXPECT_NE(Read(folder / "out/Assets/Kitchen/CDLan/CD9_Lan_ger.json").find(R"({"id":7,"lan":"Hallo"})"), std::string::npos);
}

TEST_F(Baker, WritesOnlyWhatChanged) {
    Bake();
    auto first = Written();
    EXPECT_EQ(Bake(), "");
    EXPECT_EQ(Written(), first);

    Write("Assets/Kitchen/B/blue.png.svg", R"(<svg width="20" height="20"><rect width="20" height="20" fill="#00f"/></svg>)");
    Bake();
    auto second = Written();
    size_t same = 0;
    for (auto& [file, time] : first) same += second.contains(file) && second[file] == time && fs::is_regular_file(file);
    EXPECT_EQ(same, 14u); // the three old pages, the sound, nine tables and the lock; not the index
}

TEST_F(Baker, BakesAgainWhatWasLostOrCut) {
    Bake();
    const fs::path page = folder / "out" / BakedIndex::Read(Read(folder / "out/index.txt")).pages.at(0).file;
    for (const fs::path& file : {folder / "out/index.txt", page, folder / "out/Assets/Kitchen/Sound/ui/tick.ogg"}) {
        const std::string whole = Read(file);
        fs::resize_file(file, whole.size() / 2);
        Bake();
        EXPECT_TRUE(Read(file) == whole) << file;
        fs::remove(file);
        Bake();
        EXPECT_TRUE(Read(file) == whole) << file;
    }

    // The same in the first run of all, whose own mark is lost too.
    const std::string whole = Read(page);
    fs::resize_file(page, 0);
    for (auto& entry : fs::directory_iterator(folder / "out"))
        if (entry.path().filename().string().starts_with(".stamp")) fs::resize_file(entry, 0);
    Bake();
    EXPECT_TRUE(Read(page) == whole);
}

TEST_F(Baker, NamesFileAndLineOfFaults) {
    struct Case {
        const char *file, *text, *expected;
    };
    for (auto [file, text, expected] : {
             Case{"Assets/a.png.svg", "<svg width=\"9\" height=\"9\">\n<use href=\"emoji:no-such-food\"/></svg>",
                  "a.png.svg:2: no icon \"no-such-food\""},
             Case{"Assets/a.png.svg", "<svg width=\"9\" height=\"9\">\n\n<rect></svg>", "a.png.svg:3: "},
             Case{"Assets/a.png.svg", "<svg width=\"9\" height=\"9\">\n<rect fill=\"url(#glod)\"/></svg>",
                  "a.png.svg:2: nothing is called \"#glod\""},
             Case{"Assets/pictures.txt", "\nsoup.png no-such-soup 80\n", "pictures.txt:2: no icon \"no-such-soup\""},
             Case{"Assets/pictures.txt", "soup.png kit.svg#soup\n", "pictures.txt:1: no element \"soup\""},
             Case{"Assets/Kitchen/Sound/ui/x.ogg.sox", "# 2 soft: x\nsynth 1 sine 500\nsynth 1 trumpet 500\n", "x.ogg.sox:3: "},
             Case{"Assets/Kitchen/Sound/ui/x.ogg.abc", "% 2 soft: x\nnothing that one could play\n", "x.ogg.abc:1: "},
             Case{"texts/b.json", "{\n\"8\": {\"en\": \"Only English\"}}", "b.json:2: text 8 has no \"zhcn\""},
         }) {
        Write(file, text);
        std::string said = Bake();
        EXPECT_NE(said.find(expected), std::string::npos) << said;
        EXPECT_TRUE(said.ends_with("failed")) << said;
        fs::remove(folder / "content" / file);
    }
}

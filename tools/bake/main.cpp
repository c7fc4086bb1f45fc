// The content baker: turns the pictures, sounds and texts below content/, which are all written as text, into what the
// engine loads fast. ./play and ./test run it first; with nothing changed it ends at once.
//
//   bake                                all that changed, into build/baked
//   bake --look WORD… sheet.png         draws the pictures whose keys hold one of the words onto one sheet, to look at
//   bake --content DIR --out DIR --icons DIR
#include <fcntl.h>
#include <fmt/format.h>
#include <sys/file.h>
#include <sys/resource.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <iostream>
#include <optional>
#include <set>
#include <sstream>

#include "Drawing.h"
#include "Pages.h"
#include "Sheet.h"
#include "Sounds.h"
#include "Texts.h"

struct Options {
    fs::path content = "content", out = "build/baked", icons = "node_modules/@iconify-json/fluent-emoji";
    std::vector<std::string> look;

    Options(int count, char** arguments) {
        for (int i = 1; i < count; ++i) {
            std::string option = arguments[i];
            if (option == "--look") look.assign(arguments + i + 1, arguments + count), i = count;
            else if (i + 1 < count && option == "--content") content = arguments[++i];
            else if (i + 1 < count && option == "--out") out = arguments[++i];
            else if (i + 1 < count && option == "--icons") icons = arguments[++i];
            else throw std::runtime_error("unknown option " + option + "; see the head of tools/bake/main.cpp");
        }
    }
};

struct Source {
    std::string key;
    fs::path file;
    int line = 0; // in a pictures.txt
    std::vector<std::string> words;
};

struct Sources {
    std::vector<Source> pictures, sounds;
    std::vector<fs::path> texts;
    std::string stamp; // tells whether anything changed since the last run
};

static Sources Find(const fs::path& content) {
    Sources all;
    std::vector<fs::path> files;
    for (auto& entry : fs::recursive_directory_iterator(content))
        if (entry.is_regular_file()) files.push_back(entry.path());
    std::ranges::sort(files);
    for (const fs::path& file : files) {
        std::string ending = file.extension(), key = file.lexically_relative(content).replace_extension().generic_string();
        bool text = ending == ".json" && key.starts_with("texts/"), lines = file.filename() == "pictures.txt";
        if (ending != ".svg" && ending != ".abc" && ending != ".sox" && !text && !lines) continue;
        all.stamp += fmt::format("{} {} {}\n", file.string(), fs::file_size(file), fs::last_write_time(file).time_since_epoch().count());
        if (text) all.texts.push_back(file);
        else if (lines) {
            std::istringstream in(ReadFile(file));
            int line = 0;
            for (std::string row; std::getline(in, row);) {
                ++line;
                std::istringstream words(row);
                Source source{"", file, line, {std::istream_iterator<std::string>(words), {}}};
                if (source.words.empty() || source.words[0].starts_with('#')) continue;
                source.key = (file.parent_path().lexically_relative(content) / source.words[0]).generic_string();
                all.pictures.push_back(source);
            }
        } else if (ending != ".svg") all.sounds.push_back({key, file, 0, {}});
        else if (fs::path(key).has_extension()) all.pictures.push_back({key, file, 0, {}}); // others are sheets that lend their parts
    }
    return all;
}

static fs::path CacheFolder() {
    const char *cache = std::getenv("XDG_CACHE_HOME"), *home = std::getenv("HOME");
    fs::path folder =
        (cache && *cache ? fs::path(cache) : (home ? fs::path(home) : fs::temp_directory_path()) / ".cache") / "restaurant-baker";
    fs::create_directories(folder);
    return folder;
}

// Tells ./play how far the work is.
class Progress {
public:
    explicit Progress(size_t steps) : m_Steps(steps) {}
    void Step() {
        size_t done = ++m_Done, percent = done * 100 / m_Steps;
        if (percent == (done - 1) * 100 / m_Steps || !std::getenv("BAKE_PROGRESS")) return;
        fmt::print("progress {}%\n", percent);
        std::fflush(stdout);
    }

private:
    size_t m_Steps;
    std::atomic<size_t> m_Done = 0;
};

// Every picture drawn into the cache, and every sound and text into the baked folder.
static std::vector<DrawnPicture> Draw(Sources& sources, const Options& options, BakedIndex& index, std::vector<std::string>& errors) {
    fs::path cache = CacheFolder();
    Icons icons(options.icons, cache);
    Drawings drawings(options.content / "kit", icons);

    Progress progress(sources.pictures.size() + sources.sounds.size());
    std::vector<std::optional<DrawnPicture>> drawn(sources.pictures.size());
    Parallel(
        drawn.size(),
        [&](size_t i) {
            const Source& source = sources.pictures[i];
            Drawing drawing = source.line ? drawings.FromLine(source.file, source.line, source.words) : drawings.FromSource(source.file);
            try {
                drawn[i].emplace(source.key, std::move(drawing), cache);
                drawn[i]->Draw(cache);
            } catch (const std::runtime_error& error) { throw SourceError(source.file, std::max(1, source.line), error.what()); }
            progress.Step();
        },
        errors);

    index.sounds.resize(sources.sounds.size());
    std::ranges::stable_sort(sources.sounds, {}, [](const Source& s) { return s.key.find("/bg/") == s.key.npos; }); // tunes take longest
    Parallel(
        sources.sounds.size(),
        [&](size_t i) {
            index.sounds[i] = BakeSound(sources.sounds[i].key, sources.sounds[i].file, options.out, cache);
            progress.Step();
        },
        errors);
    BakeTexts(sources.texts, options.out, index, errors);

    std::vector<DrawnPicture> pictures;
    std::set<std::string> keys;
    for (size_t i = 0; i < drawn.size(); ++i) {
        const Source& source = sources.pictures[i];
        if (!keys.insert(source.key).second)
            errors.push_back(SourceError(source.file, std::max(1, source.line), source.key + " has two sources").what());
        if (drawn[i]) pictures.push_back(std::move(*drawn[i]));
    }
    return pictures;
}

// In bytes: less than before when something is lost or cut, as by a power cut.
static std::uintmax_t SizeOf(const fs::path& baked) {
    std::uintmax_t size = 0;
    for (auto& entry : fs::recursive_directory_iterator(baked))
        if (entry.is_regular_file() && !entry.path().filename().string().starts_with('.')) size += entry.file_size();
    return size;
}

// What earlier runs left and nothing names any more.
static void RemoveOld(const fs::path& baked, const BakedIndex& index) {
    std::set<fs::path> kept{baked / BakedIndex::FileName};
    for (const BakedPage& page : index.pages) kept.insert(baked / page.file);
    for (const BakedSound& sound : index.sounds) kept.insert(baked / sound.key);
    for (const std::string& table : index.tables) kept.insert(baked / table);
    std::vector<fs::path> old;
    for (auto& entry : fs::recursive_directory_iterator(baked))
        if (entry.is_regular_file() && !kept.contains(entry.path()) && !entry.path().filename().string().starts_with('.'))
            old.push_back(entry.path());
    for (const fs::path& file : old) fs::remove(file);
}

int main(int count, char** arguments) try {
    auto start = std::chrono::steady_clock::now();
    setpriority(PRIO_PROCESS, 0, 5);
    Options options(count, arguments);
    fs::create_directories(options.out);
    flock(open((options.out / ".lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600), LOCK_EX); // until the program ends

    // Each build of the baker has its own mark of what it saw last.
    fs::path self = fs::read_symlink("/proc/self/exe"), stamp = options.out / (".stamp-" + Hash(self.string()));
    Sources sources = Find(options.content);
    for (const fs::path& file : {self, options.icons / "package.json"})
        sources.stamp += fmt::format("{} {}\n", file.string(), fs::last_write_time(file).time_since_epoch().count());
    if (options.look.empty() && fs::exists(stamp) && ReadFile(stamp) == sources.stamp + std::to_string(SizeOf(options.out))) return 0;

    BakedIndex index;
    std::vector<std::string> errors;
    std::vector<DrawnPicture> pictures = Draw(sources, options, index, errors);
    if (errors.empty() && !options.look.empty()) return DrawSheet(pictures, options.look), 0;
    if (errors.empty()) ArrangePages(pictures, options.out, index, errors);
    if (!errors.empty()) {
        std::set<std::string> once(errors.begin(), errors.end()); // one fault in a sheet shows in all that use it
        for (const std::string& error : once) std::cerr << error << '\n';
        return 1;
    }
    WriteIfChanged(options.out / BakedIndex::FileName, index.Write());
    RemoveOld(options.out, index);
    WriteFile(stamp, sources.stamp + std::to_string(SizeOf(options.out)));
    std::chrono::duration<double> time = std::chrono::steady_clock::now() - start;
    std::cout << fmt::format("Baked {} pictures on {} pages and {} sounds in {:.1f} s\n", index.pictures.size(), index.pages.size(),
                             index.sounds.size(), time.count());
    return 0;
} catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
}

#include "Sounds.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <cstring>
#include <map>
#include <optional>
#include <regex>
#include <sstream>

extern char** environ;

constexpr int Rate = 44100;
constexpr double Peak = -6; // dB; leaves room for a tune and a few effects at once
constexpr const char* SoundFont = "/usr/share/sounds/sf2/TimGM6mb.sf2";
constexpr char SoundRecipe[] = "1"; // count up when a change here makes sounds come out differently

// LUFS: music as a whole, all else its loudest 0.2 s
static const std::map<std::string, double> Loudness{{"music", -22}, {"reward", -17}, {"interface", -22}, {"kitchen", -22}, {"soft", -27}};

using Words = std::vector<std::string>;
using Samples = std::array<std::vector<float>, 2>; // left and right

static double ToDecibel(double x) { return 20 * std::log10(std::max(x, 1e-9)); }
static double ToGain(double decibel) { return std::pow(10, decibel / 20); }

// Runs a program without a shell; what it complains about becomes the error.
static void Run(const Words& words, const fs::path& folder) {
    std::vector<char*> arguments;
    for (const std::string& word : words) arguments.push_back(const_cast<char*>(word.c_str()));
    arguments.push_back(nullptr);
    fs::path log = folder / "log";
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_addopen(&files, 0, "/dev/null", O_RDONLY, 0);
    posix_spawn_file_actions_addopen(&files, 1, log.c_str(), O_WRONLY | O_CREAT | O_TRUNC, 0600);
    posix_spawn_file_actions_adddup2(&files, 1, 2);
    pid_t child;
    int failed = posix_spawnp(&child, arguments[0], &files, nullptr, arguments.data(), environ), status = 0;
    posix_spawn_file_actions_destroy(&files);
    if (failed) throw std::runtime_error(fmt::format("{} is not installed", words[0]));
    while (waitpid(child, &status, 0) < 0 && errno == EINTR) {}
    if (status != 0) throw std::runtime_error(fmt::format("{}\n{}", fmt::join(words, " "), ReadFile(log)));
}

// ---------------------------------------------------------------- one sound in the making

class Studio {
public:
    Studio() {
        std::string name = (fs::temp_directory_path() / "sound-XXXXXX").string();
        if (!mkdtemp(name.data())) throw std::runtime_error("no room for temporary files");
        m_Folder = name;
    }
    ~Studio() { fs::remove_all(m_Folder); }
    Studio(const Studio&) = delete;

    const fs::path& Folder() const { return m_Folder; }

    // Effects on a sound, or on silence. A sum may pass full scale, which sox would cut off: an eighth goes through it.
    Samples Sox(const Words& effects, const Samples* from = nullptr) {
        Words words{"sox", "-V1", "-R"};
        if (from)
            Save(*from, 0.125f),
                words.insert(words.end(), {"-t", "f32", "-r", std::to_string(Rate), "-c", "2", (m_Folder / "in").string()});
        else words.insert(words.end(), {"-r", std::to_string(Rate), "-n"});
        words.insert(words.end(), {"-t", "f32", "-r", std::to_string(Rate), "-c", "2", (m_Folder / "out").string()});
        words.insert(words.end(), effects.begin(), effects.end());
        Run(words, m_Folder);
        return Load(from ? 8 : 1);
    }

    Samples PlayTune(const std::string& text) {
        auto file = [&](const char* name) { return (m_Folder / name).string(); };
        WriteFile(file("tune.abc"), text);
        Run({"abc2midi", file("tune.abc"), "-o", file("tune.mid"), "-quiet"}, m_Folder);
        std::string complaints = ReadFile(m_Folder / "log");
        if (complaints.find("Error") != complaints.npos) throw std::runtime_error(complaints);
        Run({"fluidsynth",
             "-ni",
             "-q",
             "-r",
             std::to_string(Rate),
             "-g",
             "0.4",
             "-C",
             "0",
             "-R",
             "1",
             "-o",
             "synth.reverb.room-size=0.35",
             "-o",
             "synth.reverb.level=0.5",
             "-O",
             "float",
             "-T",
             "wav",
             "-F",
             file("tune.wav"),
             SoundFont,
             file("tune.mid")},
            m_Folder);
        return FromFile(file("tune.wav"), "wav");
    }

    Samples FromFile(const fs::path& file, const std::string& type) {
        Run({"sox", "-V1", "-t", type, file.string(), "-t", "f32", "-r", std::to_string(Rate), "-c", "2", (m_Folder / "out").string()},
            m_Folder);
        return Load(1);
    }

    std::string Encode(const Samples& sound, bool music) {
        Save(sound, 1);
        std::string wav = (m_Folder / "done.wav").string(), ogg = (m_Folder / "done.ogg").string();
        Run({"sox", "-V1", "-D", "-t", "f32", "-r", std::to_string(Rate), "-c", "2", (m_Folder / "in").string(), "-b", "16", "-c",
             music ? "2" : "1", wav},
            m_Folder);
        Run({"oggenc", "-Q", "-q", music ? "4" : "5", "--serial", "1", "-o", ogg, wav}, m_Folder);
        return ReadFile(ogg);
    }

private:
    void Save(const Samples& sound, float gain) {
        std::string bytes(sound[0].size() * 8, '\0');
        for (size_t i = 0; i < sound[0].size(); ++i)
            for (size_t side = 0; side < 2; ++side) {
                float value = sound[side][i] * gain;
                std::memcpy(&bytes[(i * 2 + side) * 4], &value, 4);
            }
        WriteFile(m_Folder / "in", bytes);
    }

    Samples Load(float gain) {
        std::string bytes = ReadFile(m_Folder / "out");
        Samples sound;
        for (size_t side = 0; side < 2; ++side) {
            sound[side].resize(bytes.size() / 8);
            for (size_t i = 0; i < sound[side].size(); ++i)
                std::memcpy(&sound[side][i], &bytes[(i * 2 + side) * 4], 4), sound[side][i] *= gain;
        }
        return sound;
    }

    fs::path m_Folder;
};

// ---------------------------------------------------------------- samples

static float PeakOf(const Samples& sound) {
    float peak = 0;
    for (auto& side : sound)
        for (float x : side) peak = std::max(peak, std::abs(x));
    return peak;
}

static void Scale(Samples& sound, double gain) {
    for (auto& side : sound)
        for (float& x : side) x *= float(gain);
}

static void Add(Samples& sound, const Samples& other, size_t at) {
    for (size_t side = 0; side < 2; ++side) {
        sound[side].resize(std::max(sound[side].size(), at + other[side].size()));
        for (size_t i = 0; i < other[side].size(); ++i) sound[side][at + i] += other[side][i];
    }
}

// ITU-R BS.1770: two filters shaped like the ear, then mean power over 0.4 s, gated at -70 and 10 below the mean.
// Effects: the loudest 0.2 s, about as long as the ear takes to add up a short sound.
static double LoudnessOf(const Samples& sound, bool whole) {
    static constexpr double filters[2][5] = {{1.5308412300, -2.6509799952, 1.1690790799, -1.6636551133, 0.7125954281},
                                             {1, -2, 1, -1.9891696736, 0.9891990358}};
    size_t size = size_t((whole ? 0.4 : 0.2) * Rate), step = size / 4, count = std::max(sound[0].size(), size);
    std::vector<double> sums(count + 1); // of all power up to a sample
    for (auto& side : sound) {
        std::vector<double> ear(side.begin(), side.end());
        for (auto& f : filters) {
            double x1 = 0, x2 = 0, y1 = 0, y2 = 0;
            for (double& x : ear) {
                double y = f[0] * x + f[1] * x1 + f[2] * x2 - f[3] * y1 - f[4] * y2;
                x2 = x1, x1 = x, y2 = y1, y1 = y, x = y;
            }
        }
        double sum = 0;
        for (size_t i = 0; i < count; ++i) sums[i + 1] += sum += i < ear.size() ? ear[i] * ear[i] : 0;
    }
    std::vector<double> powers;
    for (size_t at = 0; at + size <= count; at += step) powers.push_back((sums[at + size] - sums[at]) / double(size));
    auto lufs = [](double power) { return -0.691 + 10 * std::log10(power + 1e-12); };
    if (!whole) return lufs(std::ranges::max(powers));
    auto mean = [&](double floor) {
        double sum = 0, n = 0;
        for (double p : powers)
            if (lufs(p) > floor) sum += p, ++n;
        return n ? sum / n : 0;
    };
    return lufs(mean(lufs(mean(-70)) - 10));
}

// Whole bars only; what rings on after the last one sounds over the start.
static void Loop(Samples& sound, size_t length) {
    for (auto& side : sound) {
        side.resize(std::max(side.size(), length));
        for (size_t i = length; i < side.size(); ++i) side[i % length] += side[i];
        side.resize(length);
    }
}

// No silence before or after, and a soft end.
static void Trim(Samples& sound) {
    double quiet = PeakOf(sound) * ToGain(-42);
    auto heard = [&](size_t i) { return std::abs(sound[0][i]) > quiet || std::abs(sound[1][i]) > quiet; };
    size_t from = 0, to = sound[0].size();
    while (from < to && !heard(from)) ++from;
    while (to > from && !heard(to - 1)) --to;
    if (from == to) throw std::runtime_error("is silent");
    from -= std::min<size_t>(from, 20);
    for (auto& side : sound) {
        side = std::vector(side.begin() + ptrdiff_t(from), side.begin() + ptrdiff_t(to));
        double end = std::min(double(side.size()) / 4, 0.2 * Rate);
        for (size_t i = 0; i < side.size(); ++i) side[i] *= float(std::min({1.0, double(i) / 20, double(side.size() - 1 - i) / end}));
    }
}

// ---------------------------------------------------------------- from source to sound

struct SoundSource {
    std::string kind, text;
    bool tune = false;
    struct Layer {
        int line;
        Words words;
    };
    std::vector<Layer> layers;

    explicit SoundSource(const fs::path& file) : text(ReadFile(file)), tune(file.extension() == ".abc") {
        std::smatch head;
        if (!std::regex_search(text, head, std::regex(R"(^[#%] \d[\d ]* (\w+): )")) || head.position() != 0 || !Loudness.contains(head[1]))
            throw SourceError(file, 1, "the first line must give ids, class and what one hears");
        kind = head[1];
        if (size_t from = text.find("\n%%from "); tune && from != text.npos) TakeFrom(file, from + 1);
        std::istringstream in(text);
        int line = 0;
        for (std::string row; std::getline(in, row);) {
            ++line;
            if (tune ? !row.starts_with("%%sox ") : row.empty() || row[0] == '#' || row[0] == ' ') continue;
            std::istringstream words(tune ? row.substr(6) : row);
            layers.push_back({line, {std::istream_iterator<std::string>(words), {}}});
        }
    }

    // The length of a loop in samples.
    size_t LoopLength(const fs::path& file) const {
        std::smatch bars, meter, tempo;
        if (!std::regex_search(text, bars, std::regex(R"(\n%%bars (\d+))")) ||
            !std::regex_search(text, meter, std::regex(R"(\nM:(\d+)/(\d+))")) ||
            !std::regex_search(text, tempo, std::regex(R"(\nQ:(\d+)/(\d+)=(\d+))")))
            throw SourceError(file, 1, "music needs %%bars, M: and Q:");
        auto n = [](const std::ssub_match& m) { return std::stod(m.str()); };
        return size_t(std::lround(Rate * n(bars[1]) * (n(meter[1]) / n(meter[2])) / (n(tempo[1]) / n(tempo[2])) * 60 / n(tempo[3])));
    }

private:
    void TakeFrom(const fs::path& file, size_t at) {
        std::istringstream rest(text.substr(at + 7));
        std::string name, field;
        std::getline(rest, name);
        if (!fs::exists(file.parent_path() / name)) throw SourceError(file, LineAt(text, at), "no tune \"" + name + "\"");
        text = ReadFile(file.parent_path() / name);
        while (std::getline(rest, field)) {
            size_t start = field.size() < 2 ? text.npos : text.find("\n" + field.substr(0, 2));
            if (start != text.npos) text.replace(start + 1, text.find('\n', start + 1) - start - 1, field);
        }
    }
};

static Samples Mix(const SoundSource& source, const fs::path& file, Studio& studio) {
    Samples sound{std::vector<float>(1), std::vector<float>(1)};
    auto at = [&](int line, auto&& work) {
        try {
            work();
        } catch (const std::runtime_error& error) { throw SourceError(file, line, error.what()); }
    };
    if (source.tune) at(1, [&] { sound = studio.PlayTune(source.text); });
    if (source.tune && source.kind != "music") // notes peak at -6 dB, so that layers can be set against them
        Scale(sound, 0.5 / std::max(PeakOf(sound), 1e-6f));
    for (auto& [line, words] : source.layers) {
        if (words[0] == "all") continue;
        at(line, [&] {
            bool late = words[0][0] == '@';
            double start = late ? std::stod(words[0].substr(1)) : 0;
            Add(sound, studio.Sox({words.begin() + late, words.end()}), size_t(std::lround(Rate * start)));
        });
    }
    for (auto& [line, words] : source.layers)
        if (words[0] == "all") at(line, [&] { sound = studio.Sox({words.begin() + 1, words.end()}, &sound); });
    return sound;
}

// What can be checked without ears, on the finished file.
static void Check(const Samples& sound, const SoundSource& source, double loudness, Studio& studio) {
    const std::vector<float>& left = sound[0];
    auto power = [](const std::vector<float>& side) {
        double sum = 0;
        for (float x : side) sum += double(x) * x;
        return sum;
    };
    double mean = 0, steepest = 1e-9;
    for (float x : left) mean += x / double(left.size());
    for (size_t i = 1; i < left.size(); ++i) steepest = std::max(steepest, double(std::abs(left[i] - left[i - 1])));
    bool music = source.kind == "music";
    if (ToDecibel(PeakOf(sound)) > -1) throw std::runtime_error("comes out too loud");
    if (std::abs(mean) > 0.005) throw std::runtime_error("has direct current");
    if (music && std::abs(left.front() - left.back()) > steepest / 2) throw std::runtime_error("clicks where it loops");
    if (power(studio.Sox({"highpass", "6000", "highpass", "6000"}, &sound)[0]) > 0.12 * power(left))
        throw std::runtime_error("is piercing: too much above 6 kHz");
    if (double wanted = Loudness.at(source.kind); std::abs(loudness - wanted) > 1.5)
        throw std::runtime_error(
            fmt::format("is at {:.1f} LUFS instead of {}: too short and sharp, or too long and thin", loudness, wanted));
}

BakedSound BakeSound(const std::string& key, const fs::path& file, const fs::path& baked, const fs::path& cache) {
    SoundSource source(file);
    bool music = source.kind == "music";
    fs::path cached = cache / (Hash(SoundRecipe + source.kind + source.text) + ".ogg"), facts = fs::path(cached).replace_extension("txt");
    if (!fs::exists(facts) || fs::is_empty(facts) || fs::is_empty(cached)) { // new, or emptied by a power cut
        Studio studio;
        Samples sound = Mix(source, file, studio);
        // No rumble and no direct current; music not too wide for earphones, effects without a sharp edge.
        static const Words forMusic{"remix", "1v0.7,2v0.3", "2v0.7,1v0.3", "highpass", "30"},
            forEffects{"highpass", "90", "lowpass", "6500"};
        sound = studio.Sox(music ? forMusic : forEffects, &sound);
        if (music) Loop(sound, source.LoopLength(file));
        else Trim(sound);
        Scale(sound, ToGain(std::min(Loudness.at(source.kind) - LoudnessOf(sound, music), Peak - ToDecibel(PeakOf(sound)))));
        WriteFile(cached, studio.Encode(sound, music));

        sound = studio.FromFile(cached, "ogg");
        double loudness = LoudnessOf(sound, music);
        try {
            Check(sound, source, loudness, studio);
        } catch (const std::runtime_error& error) { throw SourceError(file, 1, error.what()); }
        WriteFile(facts, fmt::format("{} {}", double(sound[0].size()) / Rate, loudness));
    }
    BakedSound sound{key, 0, 0, music};
    std::istringstream(ReadFile(facts)) >> sound.seconds >> sound.loudness;
    WriteIfChanged(baked / key, ReadFile(cached));
    return sound;
}

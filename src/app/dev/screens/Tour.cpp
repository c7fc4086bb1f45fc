/*
 * Plays scripted walks through the game's screens and hands the screens that come to a visitor.
 * Read lists a .play file's stops beforehand, while Walk runs that same file on a freshly reset
 * engine. A running script comes back to this code through the two commands registered here: both
 * end in Look, which waits for the screen and calls the Visit that Walk stored in the Play. The
 * language is passed in LC_ALL, which the whole process shares.
 */
#include "app/dev/screens/Tour.h"

#include "config/game/AddressableAssetManager.h"
#include "engine/core/Random.h"
#include "engine/dev/Play.h"
#include "engine/draw/Screen.h"
#include "engine/files/Files.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/scene/Node.h"
#include "ui/touch/YmUIButton.h"
#include "userdata/saves/YmSaveManager.h"

#include <algorithm>
#include <fstream>
#include <sstream>

namespace {

constexpr float ComingSeconds = 20, RestingSeconds = 1;
constexpr std::pair<std::string_view, const char*> Locales[] = {{"en", "en_US"},   {"ger", "de_DE"},  {"fr", "fr_FR"},
                                                                {"es", "es_ES"},   {"ptbr", "pt_BR"}, {"zhcn", "zh_CN"},
                                                                {"zhtw", "zh_TW"}, {"jp", "ja_JP"},   {"ko", "ko_KR"}};

// Waits until it has come, and then to rest.
void Look(Play& play, const Tour::Stop& stop, float seconds) {
    // A copy of a template is looked for first: "a/popup_x" is sought as "popup_x(Clone)", then as
    // "a/popup_x". Without a slash rfind gives npos, and npos + 1 is 0, so the whole name is used.
    auto find = [&] {
        Node* copy = play.Find(stop.shows.substr(stop.shows.rfind('/') + 1) + "(Clone)");
        return copy ? copy : play.Find(stop.shows);
    };
    if (!play.WaitFor(find, ComingSeconds)) Play::Fail("it didn't come");
    play.Wait(seconds);
    if (!find()) Play::Fail("it didn't stay");
    if (auto& visit = play.Keep<Tour::Visit>()) visit(stop, *find());
}

void Show(Play& play, const PlayWords& words) {
    Look(play, {words[0], words[1]}, words.size() > 2 ? Play::Number(words[2]) : RestingSeconds);
}

void Vary(Play& play, const PlayWords& words) {
    if (words.size() == 1) return Look(play, {"", words[0]}, RestingSeconds);
    std::vector<Ref<YmUIButton>> rows;
    // References are gathered before the first touch, because a touch may change the list. A row
    // that is gone by its turn isn't touched, but the screen is still checked.
    for (auto* row : play.Get(words[1])->FindAllIn<YmUIButton>()) rows.emplace_back(row);
    if (rows.empty()) Play::Fail("it has no buttons");
    for (auto& row : rows) {
        if (row) row->OnTouchedCallBack(); // also those that are scrolled away
        Look(play, {"", words[0]}, RestingSeconds);
    }
}

const PlayCommand stop("gallery", "NAME TEMPLATE [SECONDS]", "this screen comes, rests for a second, and is one of the gallery", Show);
const PlayCommand variant("fits", "TEMPLATE [LIST]", "it is only checked; with a list, after each of its buttons", Vary);

Tour Read(const std::filesystem::path& file) {
    Tour tour{file, {}};
    std::ifstream text(file);
    for (std::string line; std::getline(text, line);) {
        std::string command;
        Tour::Stop named;
        // Lines with fewer than three words and other commands, such as fits, are passed over; a
        // SECONDS behind the template is not read here.
        if (std::istringstream(line) >> command >> named.name >> named.shows && command == stop.name) tour.stops.push_back(named);
    }
    return tour;
}

} // namespace

std::vector<Tour> Tour::All() {
    std::vector<Tour> tours;
    for (auto& file : std::filesystem::recursive_directory_iterator("src"))
        if (file.path().extension() == ".play") tours.push_back(Read(file));
    std::ranges::sort(tours, {}, &Tour::file);
    return tours;
}

std::vector<std::string> Tour::Languages() {
    std::vector<std::string> codes;
    for (auto& [code, locale] : Locales) codes.emplace_back(code);
    return codes;
}

void Tour::Walk(std::string_view language, glm::ivec2 size, const Visit& visit, const PlayFrame& frame) const {
    auto* phone = std::ranges::find(Locales, language, [](auto& one) { return one.first; });
    if (phone == std::end(Locales)) Play::Fail("there is no language " + std::string(language));
    ResetEngine();
    Play play(file);
    play.Keep<Visit>() = visit;
    play.Keep<PlayFrame>() = frame;
    setenv("LC_ALL", phone->second, 1);
    Subscription english([] { setenv("LC_ALL", "C", 1); });
    // Clock, seed, data folder and size are set before the services start, so that these begin
    // from the same state in each run.
    Time::UseFixedStart();
    Random::Shared().Seed(1);
    Files::UseEmptyDataFolder();
    Screen::SetSize(size);
    YmSaveManager::StartGameServices();
    AddressableAssetManager::Instance().LoadTables().Forget();
    play.Run();
}

/*
 * Brings extra rows into the popup table and gives plays the commands to pick rows, check them,
 * score points and let time go by. What a play picks is kept in its `Choice`, which the filter set
 * at game start reads each time it is asked about a row. While a play runs, only picked rows pass
 * that filter; with no play, all do. The clock commands share `PassUntil`, which moves time on by
 * the hour until the row has the wanted state.
 */
#include "economy/calendar/dev/EntriesPlay.h"

#include "config/game/AddressableAssetManager.h"
#include "economy/calendar/PopupEntry.h"
#include "economy/calendar/PopupManager.h"
#include "economy/comeback/RerunRewardDialog.h"
#include "engine/dev/Play.h"
#include "engine/files/Files.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "platform/clock/YmTimeSystem.h"
#include "userdata/saves/YmSaveManager.h"

#include <set>

std::vector<std::string> LoadEntries(const std::string& file) {
    Table<PopupColumns> rows;
    Table<PopupWindow> windows;
    auto text = Files::Read(file);
    // This comes before the first `AddRow`, so a file that can't be read leaves the table as it
    // was.
    if (!text || !rows.LoadJsonFromString(*text, file)) throw std::runtime_error("no rows in " + file);
    // For rows.json this is rows.windows.json. It is optional: without it no row gets a window.
    if (auto days = Files::Read(Files::Path(file).replace_extension(".windows.json"))) windows.LoadJsonFromString(*days, file);
    std::vector<std::string> names;
    for (const PopupColumns& columns : rows.data) {
        auto window = std::ranges::find(windows.data, columns.id, &PopupWindow::id);
        // The window is matched by id and copied, as `windows` ends with this function.
        PopupManager::Instance().AddRow(columns, window == windows.data.end() ? std::nullopt : std::optional(*window));
        names.push_back(columns.resourceName);
    }
    return names;
}

namespace {

// The rows that a play has asked for. So an event that comes later changes no earlier play.
struct Choice {
    bool all = false;
    std::set<std::string> names;
    std::vector<std::string> files;
};

const AtGameStart choice([] {
    PopupManager::Instance().m_Admits = [](const PopupDataConfig& row) {
        Play* play = Play::Running();
        return !play || play->Keep<Choice>().all || play->Keep<Choice>().names.contains(row.resourceName);
    };
    // The rows of files that the play has already named are added again at a game start, so that
    // its choice still finds them.
    if (Play* play = Play::Running())
        for (auto& file : play->Keep<Choice>().files) LoadEntries(file);
});

PopupDataConfig& RowNamed(Play& play, const std::string& name) {
    // Looked up anew on each try, as the row may appear while the play waits.
    auto find = [&] { return PopupManager::Instance().GetPopupDataConfigByResourceName(name); };
    if (!play.WaitFor(find, 1)) Play::Fail("there is no row " + name); // the tables may still be loading
    return *find();
}

// A file alone brings all its rows; with names behind it, only those take part.
const PlayCommand entries("entries", "NAME…|FILE|all", "these rows of the popup table take part", [](Play& play, const PlayWords& words) {
    Choice& choice = play.Keep<Choice>();
    for (const std::string& word : words) {
        if (word == "all") {
            choice.all = true;
        } else if (word.ends_with(".json")) {
            // Words are taken in order, so a file must stand before the names of its rows:
            // `entries more.json ROW` loads the whole file but lets only ROW of it take part.
            auto names = LoadEntries(word);
            choice.files.push_back(word);
            if (words.size() == 1) choice.names.insert(names.begin(), names.end());
        } else {
            // Going through `RowNamed` makes a mistyped name fail the play instead of quietly
            // picking nothing.
            choice.names.insert(RowNamed(play, word).resourceName);
        }
    }
    // The choice has changed which rows take part, so rounds and icons are brought up to date at
    // once.
    PopupManager::Instance().TurnRounds();
    PopupEntry::RebuildIcons();
});

const PlayCommand expectEntry("expect entry", "ROW runs|rests", "the row is available, or not", [](Play& play, const PlayWords& words) {
    std::string_view state = RowNamed(play, words[0]).IsAvailable() ? "runs" : "rests";
    if (state != words[1]) Play::Fail(fmt::format("it {}", state));
});

const PlayCommand score("score", "ROW POINTS", "its event counts them, as after a won level", [](Play& play, const PlayWords& words) {
    PopupDataConfig& row = RowNamed(play, words[0]);
    // Fractions are cut off: 2.7 counts as 2 points.
    if (!row.Entry().AddScore(row, int(Play::Number(words[1])))) Play::Fail("it counts no points");
    row.Entry().RefreshIcon();
});

// Away for some hours at a time, until the row says so. It is asked just after each full hour.
void PassUntil(Play& play, const std::string& name, bool runs) {
    // 400 days are more than a year, so a row that runs in a single month of each year is still
    // met.
    constexpr int MostHours = 400 * 24;
    PopupDataConfig& row = RowNamed(play, name);
    auto isRunning = [&] {
        // Without this, a row whose time has run out would not begin again, and the wait for it
        // would be in vain.
        PopupManager::Instance().TurnRounds();
        return row.IsAvailable();
    };
    if (isRunning() == runs) return;
    if (!runs) row.BeginWhenShown(); // one that was never looked at would never end
    Lifecycle::Pause(true);
    for (int hours = 0; isRunning() != runs; ++hours) {
        if (hours == MostHours)
            Play::Fail(!runs                             ? "it never ends"
                       : row.IsProductInAvailableLevel() ? "it never runs"
                                                         : "it never runs before " + row.availableLevel + " is won");
        // At 10:20:30 this passes 3600 - 1230 + 1 = 2371 seconds, to 11:00:01. The extra second
        // matters: the Weekday rule holds only after midnight, not at it.
        Time::Pass(double(Stamps::Hour - YmTimeSystem::GetTimeStamp() % Stamps::Hour + 1));
    }
    // However many days it took, the play meets no comeback gift.
    RerunRewardDialog::UpdateExitTime();
    Lifecycle::Pause(false);
    // `UpdateExitTime` does nothing while the server's time is unknown, so it is called again once
    // the time has come back.
    play.WaitFor(YmTimeSystem::IsNetworkTimeValid, 2);
    RerunRewardDialog::UpdateExitTime();
    for (int i = 0; i < 3; ++i) play.Step();
}

const PlayCommand clockTo("clock to", "ROW", "away until it next runs",
                          [](Play& play, const PlayWords& words) { PassUntil(play, words[0], true); });
const PlayCommand clockPast("clock past", "ROW", "away until it is over",
                            [](Play& play, const PlayWords& words) { PassUntil(play, words[0], false); });

} // namespace

/*
 * Adds a command that plays through a number of days without a player and prints one line for
 * each. It starts the game services on a fixed clock and an empty data folder, steps frames until
 * the boot is over, and puts in a map progress far ahead. Extra rows are loaded next, and then the
 * day loop lets `Today` act on the popup table and moves the clock. What `Today` records in the
 * rows carries over into the following days.
 */
#include "config/game/AddressableAssetManager.h"
#include "economy/calendar/dev/EntriesPlay.h"
#include "economy/calendar/PopupEntry.h"
#include "economy/calendar/PopupManager.h"
#include "engine/core/Command.h"
#include "engine/files/Files.h"
#include "engine/files/LogFile.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "foundation/core/Lists.h"
#include "platform/clock/YmTimeSystem.h"
#include "userdata/saves/YmSaveManager.h"
#include "userdata/start/BootMoment.h"

namespace {

// Takes the place of the real progress, so that rows waiting for an earlier level are listed too.
struct PastAllGates final : MapProgress {
    std::string GetLatestLevel() override { return "99_1_1_0"; }
    int GetLevelStarNum(int, int, int) override { return 3; }
};

// The player comes once a day, and sees each icon and each popup.
std::string Today() {
    auto& popups = PopupManager::Instance();
    std::string running, automatic;
    // Rounds turn before availability is asked, so a row whose refresh has come can be listed on
    // that very day.
    popups.TurnRounds();
    for (PopupDataConfig& row : popups.PopupDataConfigs()) {
        if (!row.IsAvailable()) continue;
        // A row's time runs only from when it was shown; without this call it would stay on the
        // list day after day.
        row.BeginWhenShown();
        running += " " + row.resourceName;
    }
    for (PopupDataConfig* row : popups.BuildQueue()) {
        // No dialog opens here, so the display is recorded by hand, for the queues of later days
        // to take into account.
        row->UpdateDailyDisplayTimestamp();
        row->UpdatePopupIntervalAvailable();
        automatic += " " + row->resourceName;
    }
    constexpr const char* weekdays[] = {"Sun", "Mon", "Tue", "Wed", "Thu", "Fri", "Sat"};
    DateTime now = YmTimeSystem::GetCurrentDateTime();
    return fmt::format("{} {} {}{}{}", weekdays[now.DayOfWeek()], now.Text("yyyy-MM-dd"), running,
                       automatic.empty() ? "" : "  | pops up:", automatic);
}

const Command calendar("--calendar", "DAYS", "each day's events and automatic popups; a file behind it brings more rows",
                       [](const Arguments& arguments) {
                           // Exit codes: 2 when DAYS is no number, 1 when a file can't be loaded,
                           // 0 otherwise. With 0 days nothing is printed.
                           auto days = ReadNumber(arguments.Get("--calendar"));
                           if (!days) {
                               fmt::print(stderr, "it is written like: --calendar 28 [FILE]\n");
                               return 2;
                           }
                           Time::UseFixedStart();
                           Files::UseEmptyDataFolder();
                           LogFile::Start(arguments);
                           YmSaveManager::StartGameServices();
                           for (Task<> loading = BootMoment::PassAll(); !loading.Done();) Frame::Step();
                           Service<MapProgress>::Set(&Instances::Of<PastAllGates>());
                           try {
                               // The names that come back aren't needed: with no play running, the
                               // filter in EntriesPlay.cpp admits all rows.
                               for (const std::string& file : arguments.rest) LoadEntries(file);
                           } catch (const std::exception& error) {
                               fmt::print(stderr, "{}\n", error.what());
                               return 1;
                           }
                           for (int day = 0; day < *days; ++day) {
                               Frame::Steps(60); // the server's time comes
                               fmt::print("{}\n", Today());
                               // Leaves one second of the day to the 60 frames at the top of the
                               // loop.
                               Time::Pass(Stamps::Day - 1);
                           }
                           return 0;
                       });

} // namespace

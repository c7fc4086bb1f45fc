// What runs on which day, over ten years: no day is empty and none is crowded.
#include "check/Check.h"
#include "economy/calendar/PopupDataConfig.h"
#include "foundation/core/YmStringExtensions.h"

#include <fmt/ranges.h>

namespace {

using namespace Stamps;
using Rows = std::vector<const PopupColumns*>;

const std::string table = "Assets/Kitchen/CD/Assets/PopupDataConfig.asset", windows = "Assets/Kitchen/CD/Assets/PopupWindows.asset";
constexpr int FirstYear = 2026, Years = 10, MostPopups = 2;

// Rows by how their names begin. Packs that share an event's name don't count.
struct Kind {
    const char* what;
    std::vector<std::string_view> names;
    int least, most; // on a day

    bool Holds(const PopupColumns& row) const {
        return row.PopupType_enum != Enum_PopupDataConfig_PopupType::GiftPack &&
               std::ranges::any_of(names, [&](auto name) { return row.resourceName.starts_with(name); });
    }
};
const Kind kinds[] = {
    {"streaks", {"WinStreak"}, 1, 1},
    {"races", {"MiniLeaderBoard", "LightningSprint"}, 0, 1},
    {"big events", {"CookingCompetition", "CDF", "TennisMatch", "DrinkMixer", "TreasureHunt_", "YachtActivity", "Season_"}, 1, 3},
    {"hunts and seasons", {"TreasureHunt_", "Season_"}, 0, 1},
};

unsigned Weekdays(const PopupColumns& row) {
    unsigned days = 0;
    for (int day : SplitToIntList(row.adt)) days |= 1u << day % 7;
    return row.adt.empty() ? unsigned(EveryDay) : days;
}

// For a player who has come far enough and finishes nothing early.
bool Runs(Check& check, const PopupColumns& row, Stamp day) {
    if (!IsOn(Weekdays(row), day)) return false;
    if (row.weeksControl > 0 && (DateOf(day).ticks / TimeSpan::Days(7).ticks + 1) % row.weeksControl != 0) return false;
    auto& all = check.Rows<PopupWindow>(windows);
    if (auto window = std::ranges::find(all, row.id, &PopupWindow::id); window != all.end()) {
        auto dates = window->LatestBegun(day);
        return dates && day <= Of(dates->last);
    }
    const RefreshCycle* cycle = RefreshCycle::Of(row.DisplayRefreshType_enum);
    if (!cycle || !row.adt.empty() || row.count_down == 0) return true;
    const Stamp start = cycle->AlignedStart(day);
    return start <= day && day < start + row.count_down * Hour;
}

// The Mystery Gift comes only into an empty queue; No Ads follows an interstitial.
bool OpensByItself(const PopupColumns& row) {
    return row.resourceName == "NoAdsPack" || (row.needAutoPopup && row.resourceName != "MysteryGift");
}

// Says the first day on which they are too few or too many.
void CheckDays(Check& check, std::string_view what, int least, int most, const std::function<bool(const PopupColumns&)>& counts) {
    Rows rows;
    for (const PopupColumns& row : check.Rows<PopupColumns>(table))
        if (counts(row)) rows.push_back(&row);
    for (Stamp day = Of({FirstYear, 1, 1}), end = Of({FirstYear + Years, 1, 1}); day < end; day += Day) {
        std::vector<std::string_view> running;
        for (const PopupColumns* row : rows)
            if (Runs(check, *row, day)) running.push_back(row->resourceName);
        if (int count = int(running.size()); count < least || count > most)
            return check.Say(table, fmt::format("{} has {} {}, and may have {} to {}: {}", DateOf(day).Text("yyyy-MM-dd"), count, what,
                                                least, most, fmt::join(running, " ")));
    }
}

const CheckRule days("Each day has its streak and its big events, and two popups at most", [](Check& check) {
    if (check.Rows<PopupColumns>(table).empty()) return;
    for (const Kind& kind : kinds) CheckDays(check, kind.what, kind.least, kind.most, [&](auto& row) { return kind.Holds(row); });
    CheckDays(check, "popups that open by themselves", 0, MostPopups, OpensByItself);
});

const CheckRule weekdays("A row's weekdays begin with its refresh, and last as long as its count-down", [](Check& check) {
    for (const PopupColumns& row : check.Rows<PopupColumns>(table)) {
        const RefreshCycle* cycle = RefreshCycle::Of(row.DisplayRefreshType_enum);
        const unsigned days = Weekdays(row);
        for (Stamp first = 7 * Day; cycle && first < 14 * Day; first += Day) { // any week will do
            if (!IsOn(days, first) || IsOn(days, first - Day)) continue;
            Stamp end = first;
            while (IsOn(days, end)) end += Day;
            if (cycle->AlignedStart(first) != first) check.Say(table, row.id, "adt", "its days begin on one without a refresh");
            if (end - first != row.count_down * Hour)
                check.Say(table, row.id, "count_down", fmt::format("its days last {} hours", (end - first) / Hour));
        }
    }
});

} // namespace

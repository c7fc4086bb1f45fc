// The popup table: somebody serves each row, and what it names is there.
#include "check/Check.h"
#include "config/map/MapLevelConfig.h"
#include "economy/calendar/PopupEntry.h"
#include "engine/files/Asset.h"

namespace {

// Checks that popup rows can be read, served and shown. Each row is joined with the entry that
// serves its resource name, then its columns are tested, and last the files it leads to. The
// second rule goes the other way, from the windows of days back to the popup rows. Both tables are
// tied by the row's id.
const std::string table = "Assets/Kitchen/CD/Assets/PopupDataConfig.asset", windows = "Assets/Kitchen/CD/Assets/PopupWindows.asset";

// Looks the place up in the level table of its own world. The stars must lie between 1 and 3, so
// 1-2-10 with star 4 doesn't exist even if the level does.
bool LevelExists(Check& check, MapPlace place) {
    auto& levels = check.Rows<MapLevelConfig>(fmt::format("Assets/Kitchen/GameMap/world_{}/CD/MapLevelConfig.json", place.world));
    return place.stars >= 1 && place.stars <= 3 && std::ranges::any_of(levels, [&](const MapLevelConfig& level) {
               return level.kitchen == place.kitchen && level.kitchen_level == place.level;
           });
}

void CheckColumns(Check& check, const PopupDataConfig& row) {
    auto say = [&](std::string_view column, std::string text) { check.Say(table, row.id, column, std::move(text)); };
    // The level is looked up only in a row without a fault, and an empty one sets no condition.
    if (!row.Fault().empty()) say("", row.Fault());
    else if (!row.availableLevel.empty() && !LevelExists(check, row.GetAvailableLevel()))
        say("availableLevel", fmt::format("there is no level {}", row.availableLevel));
    // A date that is written but gives no day is a mistake; an empty one is allowed.
    if ((!row.availableDate.empty() && !row.DatesBegin()) || (!row.expireDate.empty() && !row.DatesEnd()))
        say("", "dates are written like 20270301");
    if (row.priority <= 0 && (row.needAutoPopup || row.FloatPosition_enum != FloatPosition::None))
        say("priority", "without one it has neither icon nor automatic popup");

    // Type 0 means no refresh and has no cycle. Any other number without a cycle is unknown.
    const RefreshCycle* cycle = RefreshCycle::Of(row.DisplayRefreshType_enum);
    if (!cycle && int(row.DisplayRefreshType_enum)) say("DisplayRefreshType", "there is no such type");
    if (cycle && cycle->rule == RefreshCycle::Rule::Weekdays && !row.autoTime)
        say("autoTime", "this type counts whole days from its start, and would slip without it");
}

const CheckRule rows("Each row of the popup table has its entry, its popup and its icon", [](Check& check) {
    std::set<std::string> names;
    for (const PopupColumns& columns : check.Rows<PopupColumns>(table)) {
        // A list of its own, so that the entries which don't serve this row can be erased from it.
        auto entries = PopupEntry::All();
        std::erase_if(entries, [&](PopupEntry* entry) { return !entry->Serves(columns.resourceName); });
        // The columns are checked even if nobody serves the row; it then has no entry.
        PopupDataConfig row(columns, entries.empty() ? nullptr : entries[0]);
        CheckColumns(check, row);
        if (!names.insert(row.resourceName).second) check.Say(table, row.id, "resourceName", "a name can have only one row");
        // None or several entries leave it open whose paths would count, so the files are looked
        // up only for exactly one.
        if (entries.size() != 1) {
            check.Say(table, row.id, "resourceName", fmt::format("{} entries serve \"{}\"", entries.size(), row.resourceName));
            continue;
        }
        // A row without a place for its icon gives an empty key, which is skipped below.
        bool hasPanel = row.FloatPosition_enum != FloatPosition::None;
        for (const std::string& key : {row.GetPopupResourcePath(), hasPanel ? row.GetFloatResourcePath() : ""})
            if (!key.empty() && !Assets::Exists(key)) check.Say(table, row.id, "", fmt::format("there is no {}", key));
    }
});

// A window whose id is in no popup row would have no effect, and one that holds no day would never
// open.
const CheckRule days("Days of the month belong to a row, and come", [](Check& check) {
    for (const PopupWindow& window : check.Rows<PopupWindow>(windows)) {
        if (!std::ranges::count(check.Rows<PopupColumns>(table), window.id, &PopupColumns::id))
            check.Say(windows, window.id, "id", "the popup table has no such row");
        if (!window.HoldsADay()) check.Say(windows, window.id, "", "there is no such day");
    }
});

} // namespace

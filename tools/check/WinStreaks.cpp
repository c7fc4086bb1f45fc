// The three win streaks: their rows fit their pictures and pages, and no gift can be missed.
#include "activities/frame/rewards/GiftBar.h"
#include "activities/winstreak/StreakKind.h"
#include "check/Check.h"
#include "economy/calendar/PopupDataConfig.h"

namespace {

const std::string gifts = "Assets/Kitchen/CD/Assets/WinStreakConfig.asset", popups = "Assets/Kitchen/CD/Assets/PopupDataConfig.asset";

struct Step {
    // Both bounds belong to the range.
    int phase, least, most; // wins
};
// One entry for each row of the table, in the same order. {1, 4, 5} says that the row in that spot
// belongs to phase 1 and takes 4 or 5 wins.
const std::map<StreakType, std::vector<Step>> steps = {
    {StreakType::叠蛋糕, {{1, 1, 3}, {1, 4, 5}, {1, 6, 99}, {2, 1, 7}, {2, 8, 10}, {2, 11, 99}}},
    {StreakType::冰激凌挑战, {{1, 1, 1}, {1, 3, 3}, {1, 6, 6}}},
    {StreakType::音乐节, {{1, 1, 99}, {2, 1, 99}, {3, 1, 99}, {4, 1, 99}}},
};

// Holds the rows of one streak against the list above, pair by pair.
void CheckGifts(Check& check, const StreakKind& kind) {
    // A copy, because the rows of the other streaks are taken out of it and the table that the
    // check keeps must stay whole.
    std::vector<WinStreakConfig> rows = check.Rows<WinStreakConfig>(gifts);
    std::erase_if(rows, [&](auto& row) { return row.ActivityType_enum != kind.type; });
    // at() throws for a type without a list, so a new streak needs one above.
    const std::vector<Step>& wanted = steps.at(kind.type);
    // Rows and steps are matched by position, so with another number of rows every later
    // comparison would be off or out of range.
    if (rows.size() != wanted.size()) return check.Say(gifts, fmt::format("{} needs {} rows", kind.name, wanted.size()));
    for (std::size_t i = 0; i < rows.size(); ++i) {
        const WinStreakConfig& row = rows[i];
        auto say = [&](std::string_view column, std::string text) { check.Say(gifts, row.id, column, std::move(text)); };
        if (row.phase != wanted[i].phase) say("phase", fmt::format("this row belongs to phase {}", wanted[i].phase));
        if (row.level < wanted[i].least || row.level > wanted[i].most)
            say("level", fmt::format("it takes from {} to {} wins", wanted[i].least, wanted[i].most));
        // Wins must rise from row to row, across phases as well: if the third row of 叠蛋糕 takes 6,
        // the fourth may start phase 2 at 7 but not at 1.
        if (i > 0 && row.level <= rows[i - 1].level) say("level", "it would count as reached with the row before");
        auto money = [](const ActivityRewardRow::Columns& set) { return set.coin || set.diamond || set.goldenTicketScore; };
        // This kind shows its gifts on a card without boxes, so it is tested for money instead.
        // The other kinds need a picture for the box that the row names.
        if (kind.type == StreakType::冰激凌挑战) {
            if (money(row.normal) || money(row.treasurehunt)) say("", "its card shows items only");
        } else if (!Assets::Exists(GiftBar::BoxPicture(row.Box()))) {
            say("id", "its last three digits name no gift box");
        }
    }
}

// Checks the streak's row in the popup table, found by its name, and the files that its pages are
// made of.
void CheckEvent(Check& check, const StreakKind& kind) {
    auto& rows = check.Rows<PopupColumns>(popups);
    auto row = std::ranges::find(rows, kind.name, &PopupColumns::resourceName);
    // Without a row there is nothing to hold against the rules, and nothing is reported.
    if (row == rows.end()) return;
    auto say = [&](std::string_view column, std::string text) { check.Say(popups, row->id, column, std::move(text)); };
    // An empty path means that the streak has no such page.
    for (const char* path : {kind.rules, kind.warning, kind.panel, kind.stake})
        if (*path && !Assets::Exists(kind.Key(path))) say("", fmt::format("there is no {}", kind.Key(path)));
    if (row->PopupType_enum != Enum_PopupDataConfig_PopupType::BlueLevelActivity || row->priority <= 0)
        say("PopupType", "only with kind 107 and a priority does the map mark the blue level");
    // The two rules that follow, on starting again and on opening by itself, don't apply to this
    // kind.
    if (kind.type == StreakType::冰激凌挑战) return;
    if (auto* cycle = RefreshCycle::Of(row->DisplayRefreshType_enum); !cycle || !cycle->endsFinish)
        say("DisplayRefreshType", "once finished, it would stay so for ever");
    // Each of these columns other than needAutoPopup must be 0, since any other value is a limit
    // on how often the dialog opens.
    if (!row->needAutoPopup || row->displayCountPerDay || row->displayCountPerSession || row->popupInterval || row->enterFightCount)
        say("needAutoPopup", "it must open by itself without a limit: a gift that isn't offered is lost with the next loss");
}

const CheckRule rule("Win streaks have the rows that their pages show, and offer each gift", [](Check& check) {
    for (const StreakKind& kind : StreakKind::All()) {
        CheckGifts(check, kind);
        CheckEvent(check, kind);
    }
});

} // namespace
